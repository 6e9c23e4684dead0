#pragma once

#include "core/Names.h"

namespace engine {
class Texture;
}

namespace game {

/// A white disc that fades towards its edge, for shadows and flares that come without a texture.
Texture& GetSoftDisc();

}  // namespace game
