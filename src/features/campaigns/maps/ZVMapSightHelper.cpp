/*
 * Paints fog over the map and cuts a soft hole for each stored circle. InitMapSight has to come
 * first, as it borrows the texture and sets the capacity; circles are then added, and
 * UpdateTexture repaints everything and assigns the result to the widget. The borrowed texture is
 * given back on a new start and on destruction.
 */
#include "features/campaigns/maps/ZVMapSightHelper.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/TextureWidget.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {

DESCRIBE_MEMBERS(ZVMapSightHelper, target, Mat)

constexpr int kFogWidth = 2048;
constexpr int kFogHeight = 1024;
constexpr Texture::Pixel kFog{12, 15, 30, 240};
/// The outer part of a circle's radius in which the fog gradually increases.
constexpr float kSoftEdge = 0.35f;

void ZVMapSightHelper::InitMapSight(size_t nodeNum) {
    GiveBackTexture();
    rtTempB = &RenderTexture::Borrow(kFogWidth, kFogHeight);
    rtTempB->isSmooth = true;
    RangeArray.assign(nodeNum, Vec4(0));
    curRrangeNum = 0;
    isInited = true;
}

void ZVMapSightHelper::InitPastMapSight(const std::vector<Vec4>& ranges) {
    for (const Vec4& range : ranges) AddRangeWithoutUpdate(range);
    UpdateTexture();
}

void ZVMapSightHelper::AddRange(const Vec4& range) {
    AddRangeWithoutUpdate(range);
    UpdateTexture();
}

void ZVMapSightHelper::AddRangeWithoutUpdate(const Vec4& range) {
    // Without a capacity there is no element to write to.
    if (RangeArray.empty()) return;
    for (size_t i = 0; i < curRrangeNum; ++i) {
        // Compares the centre and radius only, so revisiting a node doesn't use up another place.
        if (Approximately(Vec3(RangeArray[i]), Vec3(range))) return;
    }
    RangeArray[curRrangeNum] = range;
    if (curRrangeNum + 1 < RangeArray.size()) ++curRrangeNum;
}

void ZVMapSightHelper::UpdateTexture() {
    if (!isInited) return;
    MixTex();
    target->SetTexture(rtTempB.Get());
}

// Edits the pixels directly, because the engine doesn't support custom shaders.
void ZVMapSightHelper::MixTex() {
    if (Mat) {
        for (size_t i = 0; i < RangeArray.size(); ++i) Mat->Set(Format("_SightRangeArray[{0}]", i), RangeArray[i]);
        Mat->Set("_SightRangeArrayNum", float(curRrangeNum));
    }
    // Starts from full fog each time, because Uncover can only lower the alpha.
    std::ranges::fill(rtTempB->EditPixels(), kFog);
    for (size_t i = 0; i < curRrangeNum; ++i) Uncover(RangeArray[i]);
}

void ZVMapSightHelper::Uncover(const Vec4& range) {
    // For a widget of 6046 by 5114 and a radius of 0.1, the hole is about 173 pixels wide and 102
    // high from its centre, which is about 511 map units both ways. The minimum of 1 prevents a
    // division by zero.
    const Vec2 size(kFogWidth, kFogHeight), mapSize = glm::max(target->GetSize(), Vec2(1));
    const Vec2 centre = Vec2(range) * size;
    // The circle must be round on the map, whose aspect ratio differs from that of the texture.
    const Vec2 radius = Vec2(mapSize.y / mapSize.x, 1) * range.z * size;
    // Limits the writes to the texture. A radius of 0 leaves the loops empty, so nothing is
    // divided by it.
    const glm::ivec2 first = glm::clamp(centre - radius, Vec2(0), size);
    const glm::ivec2 last = glm::clamp(centre + radius, Vec2(0), size);

    Texture::Pixel* pixels = rtTempB->EditPixels().data();
    for (int y = first.y; y < last.y; ++y) {
        const float dy = (float(y) - centre.y) / radius.y;
        for (int x = first.x; x < last.x; ++x) {
            const float dx = (float(x) - centre.x) / radius.x;
            // Up to 0.65 of the radius the result is 0, at 0.825 it is 0.5, and from 1 on the fog
            // is unchanged.
            const float cover = Clamp01((std::sqrt(dx * dx + dy * dy) - 1 + kSoftEdge) / kSoftEdge);
            uint8_t& alpha = pixels[y * kFogWidth + x].alpha;
            // Multiplying lets circles overlap: fog of 240 halved by one circle is 120, and a
            // second circle can only thin it further.
            alpha = uint8_t(alpha * cover);
        }
    }
}

void ZVMapSightHelper::GiveBackTexture() {
    // Clears the field first, so a repeated call does nothing.
    if (const Ref former = std::exchange(rtTempB, nullptr)) former->GiveBack();
}

}  // namespace game
