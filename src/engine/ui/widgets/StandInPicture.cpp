/*
 * Draws substitute pictures in code: a rounded shape first, then, for symbols, an icon glyph
 * blended into its middle. DrawShape finds how deep each pixel lies inside the outline, and Paint
 * turns that depth into a colour. The glyph has to come second, since it is mixed with the pixels
 * already there. Rows count upwards, so a greater row is higher in the picture.
 */
#include "engine/ui/widgets/StandInPicture.h"

#include "engine/base/Global.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Log.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/text/FreeTypeFont.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int kSize = 112;
const std::string kIconFolder = "/usr/share/fonts-materialdesignicons-webfont/";

class IconFont : public FreeTypeFont {
public:
    IconFont()
        : FreeTypeFont({FindFontFile(kIconFolder + "fonts/materialdesignicons-webfont.ttf")}),
          styleSheet(ReadFile(FindFontFile(kIconFolder + "css/materialdesignicons.css")).value_or("")) {}

    /// Blends a glyph into the middle of a picture.
    void Stamp(Texture& picture, const std::string& name, int size, const Colour& colour) {
        const auto drawing = Draw(FindCode(name), size, FontStyle::Normal);
        if (!drawing) return LogError("The icon font has no glyph \"" + name + "\": its picture stays empty");
        // The glyph's bitmap runs downwards while the picture runs upwards, so top is the row just
        // above the glyph. One of 60 by 50 in a picture of 112 starts at column 26 and fills rows
        // 80 down to 31.
        const int left = (picture.GetWidth() - drawing->width) / 2, top = (picture.GetHeight() + drawing->height) / 2;
        for (int row = 0; row < drawing->height; ++row) {
            for (int column = 0; column < drawing->width; ++column) {
                const float cover = float(drawing->opacity[row * drawing->width + column]) / 255;
                const int x = left + column, y = top - 1 - row;
                if (cover > 0) picture.SetPixel(x, y, Lerp(picture.GetPixel(x, y), colour, cover));
            }
        }
    }

private:
    /// The font file has no names for its glyphs; its style sheet does.
    char16_t FindCode(const std::string& name) const {
        // With ":before" in the search, "home" does not find the rule of "home-outline". The code
        // is the hexadecimal number behind the next backslash; without a rule it is 0.
        const size_t rule = styleSheet.find(".mdi-" + name + ":before");
        const size_t code = rule == styleSheet.npos ? rule : styleSheet.find('\\', rule);
        return code == styleSheet.npos ? 0 : char16_t(std::strtoul(&styleSheet[code + 1], nullptr, 16));
    }

    const std::string styleSheet;
};

/// Lighter above 0, darker below.
Colour Shade(const Colour& colour, float amount) {
    const float end = amount > 0 ? 1 : 0;
    return Lerp(colour, {end, end, end, colour.a}, std::abs(amount));
}

/// How far a point lies inside a rounded square around the origin.
float DepthInside(float x, float y, float half, float radius) {
    // Measures from the centre of the corner's arc. With half 56 and radius 28, the origin gives
    // 56, the point (56, 0) gives 0, and (50, 50) gives 28 - 31.1 = -3.1, which is outside.
    const float dx = std::abs(x) - half + radius, dy = std::abs(y) - half + radius;
    return radius - (dx > 0 && dy > 0 ? std::hypot(dx, dy) : std::max(dx, dy));
}

/// The colour at a depth inside the outline, and at a height from 0 to 1. depthBelow is that of a point a little lower.
Colour Paint(const StandInLook& look, float depth, float depthBelow, float height) {
    const Colour& colour = look.colour;
    switch (look.shape) {
        // Pixel centres at depths 0.5 and 1.5 show the edge, and from 2.5 on the inner colour is
        // full. Deeper points push the factor far past 1, so this needs a Lerp that clamps.
        case StandInShape::Panel: return Lerp(look.edge.value_or(colour), colour, depth - 1.5f);
        case StandInShape::Button:
            // Where the lower point is already outside, the dark colour stays and forms the lip
            // under the button's face.
            return Lerp(Shade(colour, -0.35f), Shade(colour, 0.2f * height - 0.06f), depthBelow + 0.5f);
        case StandInShape::Frame: {
            const Colour inside = look.edge ? colour : Colour{colour.r, colour.g, colour.b, 0.22f};
            return Lerp(look.edge.value_or(colour), inside, depth - 3.5f);
        }
        case StandInShape::Tile:
        case StandInShape::Disc: return Shade(colour, 0.4f * height - 0.28f);
        case StandInShape::Glyph: break;
    }
    // Keeps the colour at no opacity, so that the soft rim of a glyph blended over it changes in
    // alpha only.
    return {colour.r, colour.g, colour.b, 0};
}

void DrawShape(Texture& picture, const StandInLook& look) {
    constexpr float kLip = 5;
    const int size = picture.GetWidth();
    const float half = float(size) / 2;
    const float radius = look.IsSurface() ? float(look.radius) : look.shape == StandInShape::Disc ? half : half / 4;
    for (int row = 0; row < size; ++row) {
        for (int column = 0; column < size; ++column) {
            const float x = float(column) + 0.5f - half, y = float(row) + 0.5f - half;
            const float depth = DepthInside(x, y, half, radius);
            Colour colour = Paint(look, depth, DepthInside(x, y - kLip, half, radius), float(row) / float(size));
            // Smooths the outline: a pixel whose centre lies right on it gets half the opacity.
            colour.a *= Clamp01(depth + 0.5f);
            picture.SetPixel(column, row, colour);
        }
    }
}

}  // namespace

Texture& DrawStandIn(const std::string& name, const StandInLook& look) {
    static Global<IconFont> font;
    // Leaves at least two pixels between the borders for stretching: a radius of 60 has borders of
    // 62 and needs 126.
    const int size = std::max(kSize, 2 * look.GetBorder() + 2);
    Texture& picture = NewAsset<Texture>(name, size, size);
    DrawShape(picture, look);
    if (look.IsSurface() || look.glyph.empty()) return picture;
    if (look.shape == StandInShape::Glyph) font->Stamp(picture, look.glyph, size, look.colour);
    else font->Stamp(picture, look.glyph, size * 2 / 3, Shade(look.colour, 0.88f));
    return picture;
}

}  // namespace engine
