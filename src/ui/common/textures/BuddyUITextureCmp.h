#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/scene/Component.h"
#include "ui/common/textures/ReferencedTextureManager.h"

namespace engine {
class TextureWidget;
}

namespace game {

/// Shows a partner's large picture by its name, as a sprite would.
class BuddyUITextureCmp : public Component {
    DESCRIBE(BuddyUITextureCmp, Component)
public:
    Ref<TextureWidget> target;
    /// Run each time a picture has been loaded and shown.
    Handlers onLoadingOver;
    std::string m_TextureName;

    void SetSpriteName(const std::string& name);
    void SetColor(const Colour& color);
    /// Clears the widget and loads the picture of the current name.
    void UpdateTexture();
    void ReleaseTexture() { picture.Release(); }

    void OnStarted() override;
    void OnDestroyed() override { ReleaseTexture(); }

private:
    void SetTextureAction(const std::string& texName, Texture* texture, bool succeeded);

    TextureReference picture;
    bool hasStarted = false;
};

}  // namespace game
