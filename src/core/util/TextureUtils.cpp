/*
 * Makes textures by writing their pixels, and encodes them as PNG or, through JPGEncoder, as JPG.
 */
#include "core/util/TextureUtils.h"

#include "core/util/JPGEncoder.h"
#include "engine/stage/looks/Texture.h"

#include <algorithm>

namespace QZ::TextureUtils {

Texture& GetFader(const Colour& color) {
    auto& fader = NewAsset<Texture>("Fader", 1, 1);
    fader.SetPixel(0, 0, color);
    return fader;
}

Texture& FromRenderTexture(const Texture& rt) {
    auto& copy = NewAsset<Texture>(rt.GetName(), rt.GetWidth(), rt.GetHeight());
    // The copy has the same width and height, so the pixels fit in one run.
    std::ranges::copy(rt.GetPixels(), copy.EditPixels().begin());
    return copy;
}

Texture& FromRenderTexture(const Texture& rt, Texture& texture) {
    // Goes by the source's size and by coordinates, because the rows of the target can have
    // another length.
    for (int y = 0; y < rt.GetHeight(); ++y) {
        for (int x = 0; x < rt.GetWidth(); ++x) texture.SetPixel(x, y, rt.GetPixel(x, y));
    }
    return texture;
}

std::string ToPNG(const Texture& texture) {
    return texture.EncodePng();
}

std::string ToJPG(const Texture& texture, int quality) {
    return JPGEncoder(texture, quality).GetBytes();
}

}  // namespace QZ::TextureUtils
