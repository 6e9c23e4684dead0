#pragma once

#include "core/Names.h"

#include <string>

namespace engine {
class Texture;
}

namespace QZ {

/// A picture as a JPEG file: JPGEncoder(screenshot, 25, 0.5f).GetBytes().
class JPGEncoder {
public:
    /// The quality goes from 1 to 100, and the scale makes the picture smaller or larger. Throws std::invalid_argument
    /// when that leaves no picture, or one that is too large for the format.
    JPGEncoder(const Texture& texture, int quality, float scale = 1);

    const std::string& GetBytes() const { return bytes; }

private:
    std::string bytes;
};

}  // namespace QZ
