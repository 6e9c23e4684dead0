#pragma once

#include "core/Names.h"

namespace engine {
class Texture;
struct SpriteData;
}  // namespace engine

namespace game {

/// Copies a picture into a larger one; x and y count from the top left corner, as sprite records do. What reaches over
/// the edge is cut off.
void CopyPixels(const Texture& picture, Texture& atlas, int x, int y);

/// Draws a picture of any size over a sprite's rectangle.
void StretchPixels(const Texture& picture, Texture& atlas, const SpriteData& place);

/// Makes all of a texture transparent, keeping its memory.
void ClearPixels(Texture& atlas);

}  // namespace game
