#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"

#include <string>

namespace engine {
class Texture;
}

/// Makes textures, and encodes them as files. Nothing uses it yet.
namespace QZ::TextureUtils {

/// A new texture of one pixel, for faders.
Texture& GetFader(const Colour& color);
/// A new texture with what a camera has drawn into another one, which changes with the next frame.
Texture& FromRenderTexture(const Texture& rt);
/// The same into a texture that exists, at its bottom left corner.
Texture& FromRenderTexture(const Texture& rt, Texture& texture);

std::string ToPNG(const Texture& texture);
std::string ToJPG(const Texture& texture, int quality);

}  // namespace QZ::TextureUtils
