#pragma once

#include "engine/base/maths/Rect.h"
#include "engine/stage/looks/Texture.h"

namespace engine {

/// A picture that cameras draw, and that other pictures are drawn into.
class RenderTexture : public Texture {
    DESCRIBE(RenderTexture, Texture)
public:
    using Texture::AddShot;
    using Texture::Texture;

    /// A texture for a short while, until GiveBack(). It still shows what its last user has drawn.
    static RenderTexture& Borrow(int width, int height);
    void GiveBack();

    /// Draws a picture over all of this one, whatever its size. Special shaders are art, so a pass through a
    /// material shows the same.
    void Draw(const Texture& picture);
    /// Draws a picture into a part of this one, counted in pixels from the bottom left.
    void Draw(const Texture& picture, const Rect& place);
};

}  // namespace engine
