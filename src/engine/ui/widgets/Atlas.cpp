/*
 * Finds pictures by name and turns their pixels into texture coordinates.
 */
#include "engine/ui/widgets/Atlas.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Texture.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(Edges, left, bottom, right, top)
DESCRIBE_MEMBERS(SpriteData, name, x, y, width, height, border, padding)
DESCRIBE_MEMBERS(Atlas, texture, pixelSize, sprites)

Rect SpriteData::GetUV(const Texture& texture) const {
    const float fullWidth = float(texture.GetWidth()), fullHeight = float(texture.GetHeight());
    // Pixel rows count from the top, coordinates from the bottom: y 10 and height 20 in a texture
    // 100 high put the lower edge at 0.7.
    return {float(x) / fullWidth, 1 - float(y + height) / fullHeight, float(width) / fullWidth,
            float(height) / fullHeight};
}

const SpriteData* Atlas::Find(std::string_view name) const {
    // Of several sprites with one name, the first wins.
    auto sprite = std::ranges::find(sprites, name, &SpriteData::name);
    return sprite == sprites.end() ? nullptr : &*sprite;
}

}  // namespace engine
