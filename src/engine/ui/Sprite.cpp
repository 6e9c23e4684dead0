/*
 * Draws a named sprite: nothing without a name, the base class's picture with a texture, and
 * otherwise a plain quad in the final colour.
 */
#include "engine/ui/Sprite.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(Sprite, atlas, spriteName)

void Sprite::OnFill(Geometry& geometry) {
    if (spriteName.empty()) return;
    if (GetTexture()) return Super::OnFill(geometry);
    const Vec4 sides = GetDrawingDimensions();
    geometry.AddQuad({sides.x, sides.y, sides.z - sides.x, sides.w - sides.y}, {}, GetFinalColour());
}

}  // namespace engine
