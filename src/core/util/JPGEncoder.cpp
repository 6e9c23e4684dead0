/*
 * Turns a texture into the bytes of a JPEG file, all within the constructor. Both sides are
 * computed and checked first, then the texture is encoded directly or, at another scale, by way of
 * a resampled copy.
 */
#include "core/util/JPGEncoder.h"

#include "engine/base/maths/Maths.h"
#include "engine/base/text/Numbers.h"
#include "engine/stage/looks/Texture.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <turbojpeg.h>

namespace QZ {

// Rounds halves to the even number: 720 * 0.28125 is 202.5 and gives 202. The range is tested
// while the number is still a float, because converting one that doesn't fit an int is undefined.
// NaN fails both comparisons and so throws too.
static int ScaleSide(int side, float scale) {
    constexpr int kLargestSide = 65535;
    const float scaled = RoundToEven(side * scale);
    if (scaled >= 1 && scaled <= kLargestSide) return int(scaled);
    throw std::invalid_argument("a JPEG picture can't have " + ToText(scaled) + " pixels on a side");
}

static void Resample(const Texture& texture, Texture& scaled) {
    const Vec2 size(scaled.GetWidth(), scaled.GetHeight());
    for (int y = 0; y < scaled.GetHeight(); ++y) {
        for (int x = 0; x < scaled.GetWidth(); ++x) {
            // The half steps sample at pixel centres; without them the picture would shift towards
            // one corner.
            scaled.SetPixel(x, y, texture.Sample((x + 0.5f) / size.x, (y + 0.5f) / size.y));
        }
    }
}

static std::string Encode(const Texture& texture, int quality) {
    const std::unique_ptr<void, decltype(&tjDestroy)> encoder(tjInitCompress(), tjDestroy);
    auto* pixels = reinterpret_cast<const unsigned char*>(texture.GetPixels().data());
    unsigned char* file = nullptr;
    unsigned long size = 0;
    const int error = tjCompress2(encoder.get(), pixels, texture.GetWidth(), 0, texture.GetHeight(), TJPF_RGBA, &file,
                                  &size, TJSAMP_444, std::clamp(quality, 1, 100), TJFLAG_BOTTOMUP);
    // Takes over the buffer before the error check, so that it is freed on a throw as well.
    const std::unique_ptr<unsigned char, decltype(&tjFree)> release(file, tjFree);
    if (error) throw std::runtime_error(std::string("a JPEG picture can't be made: ") + tjGetErrorStr2(encoder.get()));
    return std::string(file, file + size);
}

JPGEncoder::JPGEncoder(const Texture& texture, int quality, float scale) {
    const int width = ScaleSide(texture.GetWidth(), scale);
    const int height = ScaleSide(texture.GetHeight(), scale);
    if (scale == 1) {
        bytes = Encode(texture, quality);
    } else {
        Texture scaled(width, height);
        Resample(texture, scaled);
        bytes = Encode(scaled, quality);
    }
}

}  // namespace QZ
