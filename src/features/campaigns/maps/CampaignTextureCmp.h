#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "ui/common/textures/ReferencedTextureManager.h"

#include <string>

namespace engine {
class Texture;
class TextureWidget;
}  // namespace engine

namespace game {

/// Shows a large picture by its name, and holds a reference on it meanwhile.
class CampaignTextureCmp : public Component {
    DESCRIBE(CampaignTextureCmp, Component)
public:
    /// The widget on the same object if the template names none.
    Ref<TextureWidget> target;
    std::string m_TextureName;
    /// Run after each successful load.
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
