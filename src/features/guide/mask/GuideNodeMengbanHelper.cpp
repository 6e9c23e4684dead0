/*
 * Computes the mask's picture pixel by pixel. Set stores the clear rectangle as fractions of the
 * screen, and Mix turns each pixel's distance from it into an alpha value, so Set has to come
 * before Mix.
 */
#include "features/guide/mask/GuideNodeMengbanHelper.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/events/Input.h"

namespace game {

DESCRIBE_MEMBERS(GuideNodeMengbanHelper)

static constexpr int kSize = 512;
/// The width of the soft edge, as a fraction of the screen's width.
static constexpr float kRadius = 0.02f;
static constexpr float kAlphaMax = 0.6f;

void GuideNodeMengbanHelper::Set(float uirootW, float uirootH, float left, float top, float width, float height) {
    // In a root of 1000 by 500, left 100, top 50, width 200 and height 100 give x 0.1, y 0.9, w
    // 0.2 and h 0.2. The rows then run from 0.7 to 0.9. Both root sizes must be above 0.
    x = left / uirootW;
    y = 1 - top / uirootH;
    w = width / uirootW;
    h = height / uirootH;
}

/// The distance of a pixel row or column from a range; 0 inside.
static float DistanceOutside(int pixel, float low, float high) {
    const float place = (pixel + 0.5f) / kSize;
    return std::max({low - place, place - high, 0.f});
}

void GuideNodeMengbanHelper::Mix(const Delegate<void(Texture&)>& callback) {
    if (!picture) picture = &NewAsset<Texture>("GuideMask", kSize, kSize);
    const float heightByWidth = float(GetInput().GetScreenHeight()) / std::max(GetInput().GetScreenWidth(), 1);
    const bool hasHole = w > 0 && h > 0;
    const auto pixels = picture->EditPixels();
    for (int row = 0; row < kSize; ++row) {
        // Scaled to the screen's width like the horizontal distance, or the soft edge would differ
        // in thickness between the sides on a screen that isn't square.
        const float down = DistanceOutside(row, y - h, y) * heightByWidth;
        for (int column = 0; column < kSize; ++column) {
            const float across = DistanceOutside(column, x, x + w);
            // Half the radius away, the cover is 0.5 and the alpha 76; from the full radius on it
            // is 153. Without a hole all pixels get 153.
            const float cover = hasHole ? std::min(std::sqrt(across * across + down * down) / kRadius, 1.f) : 1;
            pixels[row * kSize + column] = {.alpha = uint8_t(cover * kAlphaMax * 255)};
        }
    }
    callback(*picture);
}

void GuideNodeMengbanHelper::OnDestroyed() {
    Destroy(picture.Get());
}

}  // namespace game
