#pragma once

#include "engine/scene/Component.h"
#include "ui/common/textures/ReferencedTextureManager.h"

namespace engine {
class Material;
class RenderTexture;
class TextureWidget;
}  // namespace engine

namespace game {

/// Shows a picture by its name. The material would mask or tint it, but the picture is drawn without one, since shaders
/// are art.
class ZVIconMaskHelper : public Component {
    DESCRIBE(ZVIconMaskHelper, Component)
public:
    /// Run each time a picture has been mixed and shown.
    Handlers onLoadingOver;
    std::string textureName;
    Ref<TextureWidget> target;
    /// Optional.
    Ref<Material> Mat;

    const std::string& TextureName() const { return textureName; }
    void SetTextureName(const std::string& name);
    /// True if setting the same name again reloads the picture.
    virtual bool EnableUpdate() const { return false; }
    virtual void UpdateTexture();
    virtual void ReleaseTexture() { picture.Release(); }
    /// Draws the source into a borrowed texture. The callback takes that over.
    virtual void MixTex(Texture& source, const Delegate<void(RenderTexture&)>& callback);

    void OnStarted() override;
    void OnDestroyed() override;

private:
    void SetTextureAction(const std::string& name, Texture* texture, bool success);
    void ShowMixed(RenderTexture& texture);
    void GiveBackMixed();

    TextureReference picture;
    Ref<RenderTexture> mixed;
    bool hasStarted = false;
};

}  // namespace game
