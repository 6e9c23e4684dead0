#pragma once

#include "engine/assets/Asset.h"
#include "engine/base/maths/Colour.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Shot;

/// A picture. Its rows count from the bottom, and so do all coordinates into it.
class Texture : public Asset {
    DESCRIBE(Texture, Asset)
public:
    /// One pixel as it is stored.
    struct Pixel {
        uint8_t red = 0;
        uint8_t green = 0;
        uint8_t blue = 0;
        uint8_t alpha = 0;

        friend bool operator==(const Pixel&, const Pixel&) = default;
    };

    Texture() = default;
    /// A clear picture.
    Texture(int width, int height) { Resize(width, height); }

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }
    /// Changes the size and clears the picture.
    void Resize(int newWidth, int newHeight);
    /// One colour for all of it. That costs nothing until somebody looks at the pixels.
    void Fill(const Colour& colour);
    bool IsPlain() const { return isPlain && shots.empty(); }

    /// The pixel at a place; beyond the edges the picture goes on as `repeats` says. An empty picture is clear.
    Colour GetPixel(int x, int y) const;
    /// Places beyond the edges are left out.
    void SetPixel(int x, int y, const Colour& colour);

    /// All pixels, row by row from the bottom left.
    std::span<const Pixel> GetPixels() const;
    /// The same for editing. Finish before the next frame is drawn.
    std::span<Pixel> EditPixels();
    /// Changes with every edit: whoever keeps a copy sees that it is old.
    int GetVersion() const { return version; }

    /// The colour at a place from (0, 0), the bottom left corner, to (1, 1), blended from the nearest four pixels.
    Colour Sample(float u, float v) const;

    /// Takes over a PNG or JPEG picture with its size. False, and no change, when the bytes are no such picture.
    bool Decode(std::string_view bytes);
    std::string EncodePng() const;

    /// Beyond its edges the picture starts anew; otherwise the edge's pixels go on.
    bool repeats = false;
    /// Blends neighbouring pixels when the picture is drawn larger.
    bool isSmooth = true;
    /// The mipmap bias: below 0 the texture is sharper from afar.
    float detailBias = 0;

protected:
    /// Lays what a camera saw over the picture. It is drawn only when the picture is shown or its pixels are read.
    void AddShot(std::shared_ptr<const Shot> shot);
    /// Copies a plain-coloured picture with its undrawn shots, whatever their sizes. False, and no change, for other
    /// pictures.
    bool ShareShots(const Texture& picture);

private:
    friend class Gpu;
    /// Draws the shots into the pixels.
    void Develop() const;
    /// Without the shots.
    std::span<const Pixel> GetStoredPixels() const;
    Colour GetStoredPixel(int x, int y) const;

    int width = 0;
    int height = 0;
    int version = 0;
    /// All pixels have this colour, and may not be stored yet.
    mutable bool isPlain = true;
    Pixel plain;
    mutable std::vector<Pixel> pixels;
    mutable std::vector<std::shared_ptr<const Shot>> shots;
};

}  // namespace engine
