/*
 * Lends out textures and draws pictures into them. Borrow takes the first returned texture of the
 * exact size or makes a new one, and GiveBack puts it in the list that Borrow searches. A picture
 * drawn into a given place is sampled anew for each pixel that it covers.
 */
#include "engine/stage/cameras/RenderTexture.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <deque>

namespace engine {

DESCRIBE_MEMBERS(RenderTexture)

/// Textures that were given back, the latest at the end.
static Global<std::deque<Ref<RenderTexture>>> unused;

RenderTexture& RenderTexture::Borrow(int width, int height) {
    const auto fits = [&](auto& texture) {
        return texture && texture->GetWidth() == width && texture->GetHeight() == height;
    };
    const auto found = std::ranges::find_if(*unused, fits);
    if (found == unused->end()) return NewAsset<RenderTexture>("Borrowed", width, height);
    RenderTexture& texture = **found;
    unused->erase(found);
    return texture;
}

void RenderTexture::GiveBack() {
    constexpr size_t kMostUnused = 16;
    // A texture that stood in the list twice could be lent to two users at once.
    if (std::ranges::find(*unused, this) != unused->end()) return;
    unused->push_back(this);
    if (unused->size() <= kMostUnused) return;
    // The seventeenth pushes out the one that has waited longest.
    Destroy(unused->front().Get());
    unused->pop_front();
}

void RenderTexture::Draw(const Texture& picture) {
    if (ShareShots(picture)) return;
    if (picture.GetWidth() == GetWidth() && picture.GetHeight() == GetHeight()) {
        std::ranges::copy(picture.GetPixels(), EditPixels().begin());
        return;
    }
    Draw(picture, {0, 0, float(GetWidth()), float(GetHeight())});
}

void RenderTexture::Draw(const Texture& picture, const Rect& place) {
    const Vec2 low = glm::max(glm::round(place.Min()), Vec2(0));
    const Vec2 high = glm::min(glm::round(place.Max()), Vec2(GetWidth(), GetHeight()));
    for (int y = int(low.y); y < int(high.y); ++y) {
        for (int x = int(low.x); x < int(high.x); ++x) {
            // Taken from the middle of the pixel and from the uncut place, so a picture over the
            // edge keeps its scale: at x = 3 in a place from 3 to 5, (3.5 - 3) / 2 = 0.25.
            const Vec2 part = (Vec2(x, y) + 0.5f - place.Min()) / place.Size();
            SetPixel(x, y, picture.Sample(part.x, part.y));
        }
    }
}

}  // namespace engine
