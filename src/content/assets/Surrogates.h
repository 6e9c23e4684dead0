#pragma once

#include "core/Names.h"

namespace engine {
class ObjectTemplate;
class Texture;
}  // namespace engine

/// Placeholders for missing assets, in colours that get noticed. Each is made once and shared.
namespace QZ::Assets {

/// Green and magenta checks.
Texture& MissingTexture();
/// A small cube with that texture, which nothing collides with.
ObjectTemplate& MissingObject();

}  // namespace QZ::Assets
