#pragma once

#include "engine/base/maths/Rect.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

/// Shows a picture that has a texture of its own. One that isn't there leaves a place without a texture.
class TextureWidget : public Widget {
    DESCRIBE(TextureWidget, Widget)
public:
    Texture* GetTexture() const override { return texture.Get(); }
    virtual void SetTexture(Texture* value);
    Material* GetMaterial() const override { return material.Get(); }
    void SetMaterial(Material* value);

    /// The part that is shown, from (0, 0) at the bottom left to (1, 1).
    const Rect& GetUVRect() const { return uvRect; }
    void SetUVRect(const Rect& value) { Change(uvRect, value); }

    /// Takes the texture's size.
    void MakePixelPerfect() override;
    bool IsGrey() const override;

protected:
    void OnFill(Geometry& geometry) override;

private:
    Ref<Texture> texture;
    Ref<Material> material;
    Rect uvRect{0, 0, 1, 1};
};

}  // namespace engine
