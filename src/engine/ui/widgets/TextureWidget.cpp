/*
 * Shows a texture, or the part of it that uvRect selects, as a single tinted quad.
 */
#include "engine/ui/widgets/TextureWidget.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"

namespace engine {

DESCRIBE_MEMBERS(TextureWidget, texture, material, uvRect)

void TextureWidget::SetTexture(Texture* value) {
    Change(texture, value);
}

void TextureWidget::SetMaterial(Material* value) {
    Change(material, value);
}

void TextureWidget::MakePixelPerfect() {
    Super::MakePixelPerfect();
    // Takes the size of the whole texture, even if uvRect shows just a part; without a texture the
    // size stays.
    if (const Texture* shown = GetTexture()) SetSize(shown->GetWidth(), shown->GetHeight());
}

bool TextureWidget::IsGrey() const {
    // Materials can take the colours away, too.
    const bool hasGreyMaterial = material && material->shaderName.find("Desaturation") != std::string::npos;
    return hasGreyMaterial || IsGreyLook(GetColour());
}

void TextureWidget::OnFill(Geometry& geometry) {
    const int start = geometry.Size();
    const Vec4 sides = GetDrawingDimensions();
    // The sides are left, bottom, right and top, but the quad takes a width and height: (-50, -20,
    // 50, 20) becomes (-50, -20, 100, 40).
    geometry.AddQuad({sides.x, sides.y, sides.z - sides.x, sides.w - sides.y}, uvRect, GetFinalColour());
    onPostFill(*this, start, geometry);
}

}  // namespace engine
