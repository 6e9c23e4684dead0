#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Maths.h"
#include "engine/base/Rect.h"
#include "engine/stage/Texture.h"

#include <map>
#include <optional>
#include <span>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

/// Draws on a window or into a picture. All places are in pixels from the bottom left corner.
class Painter {
public:
    explicit Painter(SDL_Renderer& renderer);
    ~Painter();
    Painter(const Painter&) = delete;

    Vec2 GetSize() const;
    /// Begins a new picture.
    void Clear(const Colour& colour);

    /// Nothing is drawn outside of the rectangle from now on.
    void SetClip(const std::optional<Rect>& rect);

    /// Draws quads of four corners each. Their places in the texture go from (0, 0) at its bottom left to (1, 1). A
    /// grey picture loses its own colours.
    void DrawQuads(std::span<const Vec2> corners, std::span<const Colour> colours, std::span<const Vec2> places = {},
                   const Texture* texture = nullptr, bool isGrey = false);
    void FillRect(const Rect& rect, const Colour& colour);

private:
    /// A copy of a texture in the renderer's own memory, coloured or grey.
    struct Copy {
        SDL_Texture* texture = nullptr;
        int version = -1;
    };
    SDL_Texture* CopyOf(const Texture& texture, bool isGrey);

    SDL_Renderer& renderer;
    /// Without a graphics card, SDL cuts off parts of pixels: neighbours would leave a gap.
    bool needsWholePixels = false;
    std::map<std::pair<Life, bool>, Copy> copies;
};

}  // namespace engine
