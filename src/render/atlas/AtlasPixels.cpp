/*
 * Writes pictures into an atlas by copying rows in memory. A picture that needs another size is
 * first drawn into a borrowed render texture, which then takes the same path.
 */
#include "render/atlas/AtlasPixels.h"

#include "engine/stage/cameras/RenderTexture.h"
#include "engine/ui/widgets/Atlas.h"

#include <algorithm>
#include <cstring>

namespace game {

void CopyPixels(const Texture& picture, Texture& atlas, int x, int y) {
    const int width = std::min(picture.GetWidth(), atlas.GetWidth() - x);
    const int height = std::min(picture.GetHeight(), atlas.GetHeight() - y);
    // A negative position copies nothing, instead of cutting the picture. A height of zero or less
    // needs no check, as the loop then doesn't run.
    if (x < 0 || y < 0 || width <= 0) return;
    const auto from = picture.GetPixels();
    const auto to = atlas.EditPixels();
    for (int row = 0; row < height; ++row) {
        // Textures store their bottom row first.
        const size_t source = size_t(picture.GetHeight() - 1 - row) * picture.GetWidth();
        // In an atlas 8 rows high, the top row of a picture at y = 1 goes to stored row 8 - 1 - 1
        // - 0 = 6.
        const size_t target = size_t(atlas.GetHeight() - 1 - y - row) * atlas.GetWidth() + x;
        std::copy_n(&from[source], width, &to[target]);
    }
}

void StretchPixels(const Texture& picture, Texture& atlas, const SpriteData& place) {
    RenderTexture& stretched = RenderTexture::Borrow(place.width, place.height);
    stretched.Draw(picture);
    CopyPixels(stretched, atlas, place.x, place.y);
    // Only after the copy, which still reads its pixels.
    stretched.GiveBack();
}

void ClearPixels(Texture& atlas) {
    const auto bytes = std::as_writable_bytes(atlas.EditPixels());
    // memset must not be given a null pointer, even for zero bytes.
    if (!bytes.empty()) std::memset(bytes.data(), 0, bytes.size());
}

}  // namespace game
