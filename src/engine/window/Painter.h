#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/maths/Rect.h"
#include "engine/stage/looks/Texture.h"

#include <optional>
#include <span>

namespace engine {

class Gpu;

/// Draws flat shapes on what the Gpu is drawing on. All places are in pixels from the bottom left corner.
class Painter {
public:
    Painter(Gpu& gpu, const Vec2& size) : gpu(gpu), size(size) {}

    Vec2 GetSize() const { return size; }

    /// Nothing is drawn outside of the rectangle from now on.
    void SetClip(const std::optional<Rect>& rect);

    /// Draws quads of four corners each. Their places in the texture go from (0, 0) at its bottom left to (1, 1). A
    /// grey picture loses its own colours.
    void DrawQuads(std::span<const Vec2> corners, std::span<const Colour> colours, std::span<const Vec2> places = {},
                   const Texture* texture = nullptr, bool isGrey = false);
    void FillRect(const Rect& rect, const Colour& colour);

private:
    Gpu& gpu;
    Vec2 size;
};

}  // namespace engine
