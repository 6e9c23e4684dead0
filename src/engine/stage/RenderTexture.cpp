/*
 * Lends out textures by size from a shared pool, so that they needn't be made anew each time, and
 * draws pictures into them.
 */
#include "engine/stage/RenderTexture.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <deque>

namespace engine {

DESCRIBE_MEMBERS(RenderTexture)

/// Those given back, the last one at the end.
static Global<std::deque<Ref<RenderTexture>>> unused;

RenderTexture& RenderTexture::Borrow(int width, int height) {
    const auto fits = [&](auto& texture) {
        return texture && texture->GetWidth() == width && texture->GetHeight() == height;
    };
    // The search begins with the one unused longest. Its old pixels stay, so a borrower has to
    // draw over all of them.
    const auto found = std::ranges::find_if(*unused, fits);
    if (found == unused->end()) return NewAsset<RenderTexture>("Borrowed", width, height);
    RenderTexture& texture = **found;
    unused->erase(found);
    return texture;
}

void RenderTexture::GiveBack() {
    constexpr size_t kMostUnused = 16;
    // A second entry would let two borrowers get the same texture.
    if (std::ranges::find(*unused, this) != unused->end()) return;
    unused->push_back(this);
    if (unused->size() <= kMostUnused) return;
    // The 17th unused texture pushes out the one given back longest ago.
    Destroy(unused->front().Get());
    unused->pop_front();
}

void RenderTexture::Draw(const Texture& picture) {
    if (picture.IsPlain()) return Fill(picture.GetPixel(0, 0));
    const std::span<Pixel> pixels = EditPixels();
    if (picture.GetWidth() == GetWidth() && picture.GetHeight() == GetHeight()) {
        std::ranges::copy(picture.GetPixels(), pixels.begin());
        return;
    }
    for (int y = 0; y < GetHeight(); ++y) {
        for (int x = 0; x < GetWidth(); ++x) {
            // Samples at pixel centres: at a width of 4, x runs from 0.125 to 0.875.
            SetPixel(x, y, picture.Sample((x + 0.5f) / GetWidth(), (y + 0.5f) / GetHeight()));
        }
    }
}

}  // namespace engine
