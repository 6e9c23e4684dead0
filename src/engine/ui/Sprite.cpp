#include "engine/ui/Sprite.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(Sprite, atlas, spriteName)

void Sprite::SetAtlas(Atlas* value) {
    if (atlas == value) return;
    atlas = value;
    MarkAsChanged();
}

void Sprite::SetSpriteName(std::string value) {
    if (spriteName == value) return;
    spriteName = std::move(value);
    MarkAsChanged();
}

void Sprite::OnFill(Geometry& geometry) {
    if (spriteName.empty()) return;
    if (GetTexture()) return Super::OnFill(geometry);
    const Vec4 sides = GetDrawingDimensions();
    geometry.AddQuad({sides.x, sides.y, sides.z - sides.x, sides.w - sides.y}, {}, GetFinalColour());
}

}  // namespace engine
