#pragma once

#include "engine/scene/Component.h"
#include "ui/common/textures/ReferencedTextureManager.h"

namespace engine {
class TextureWidget;
}

namespace game {

/// A fixed picture, such as a screen's background, that is only kept in memory while the object is shown.
class AsyncTexture2DComp : public Component {
    DESCRIBE(AsyncTexture2DComp, Component)
public:
    std::string textureName;
    /// The widget on the same object when a template names none.
    Ref<TextureWidget> target;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { picture.Release(); }

private:
    void SetTextureAction(const std::string& name, Texture* texture, bool success);

    TextureReference picture;
};

}  // namespace game
