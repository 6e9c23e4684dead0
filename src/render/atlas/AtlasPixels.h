#pragma once

#include "core/Names.h"

namespace engine {
class Texture;
}

namespace game {

/// Copies a picture into a larger one; x and y count from the top left corner, as sprite records do. What reaches over
/// the edge is cut off.
void CopyPixels(const Texture& picture, Texture& atlas, int x, int y);

/// Makes all of a texture transparent, keeping its memory.
void ClearPixels(Texture& atlas);

}  // namespace game
