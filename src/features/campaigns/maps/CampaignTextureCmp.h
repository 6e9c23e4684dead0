#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "engine/ui/controls/Button.h"
#include "ui/common/textures/ReferencedTextureManager.h"

#include <string>

namespace engine {
class Texture;
class TextureWidget;
}  // namespace engine

namespace game {

/// Loads and shows a large picture by name, and releases it when it is no longer needed.
class CampaignTextureCmp : public Component {
    DESCRIBE(CampaignTextureCmp, Component)
public:
    /// If null, the widget on the same object is used.
    Ref<TextureWidget> target;
    std::string m_TextureName;
    /// Called after each successful load.
    Handlers onLoadingOver;

    const std::string& spriteName() const { return m_TextureName; }
    void SetSpriteName(const std::string& name);
    void UpdateTexture();
    void ReleaseTexture() { picture.Release(); }

    void OnStarted() override { UpdateTexture(); }
    void OnDestroyed() override { ReleaseTexture(); }

private:
    void SetTextureAction(const std::string& name, Texture* texture, bool success);

    TextureReference picture;
};

}  // namespace game
