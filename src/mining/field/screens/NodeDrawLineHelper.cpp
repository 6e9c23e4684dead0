/*
 * Rasterises a chart's polyline on the CPU. Each segment is scaled to pixels and merged into a
 * coverage buffer, which then blends the line colour over the background in a texture that is
 * created once and reused. The callback receives that texture after the last pixel is set.
 */
#include "mining/field/screens/NodeDrawLineHelper.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(NodeDrawLineHelper, lineColor, backgroundColor)

namespace {

constexpr int kSize = NodeDrawLineHelper::kPictureSize;

// Measures to the nearest point of the segment, not of the endless line. From (0,0) to (10,0), the
// point (13,4) projects to 1.3, which is clamped to 1, so the distance is 5. A segment without
// length counts as its start.
float GetDistance(const Vec2& point, const Vec2& start, const Vec2& end) {
    const Vec2 way = end - start;
    const float lengthSquared = glm::dot(way, way);
    const float along = lengthSquared > 0 ? Clamp01(glm::dot(point - start, way) / lengthSquared) : 0;
    return glm::distance(point, start + way * along);
}

/// Adds a line to the coverage of each pixel, which is from 0 to 1. All lengths are in pixels.
void Cover(std::vector<float>& coverage, const Vec2& start, const Vec2& end, float radius) {
    // Converting NaN or infinity to the integer bounds below would be undefined.
    if (!std::isfinite(glm::length(start) + glm::length(end))) return;
    const glm::ivec2 low(glm::clamp(glm::min(start, end) - (radius + 1), 0.0f, float(kSize)));
    const glm::ivec2 high(glm::clamp(glm::max(start, end) + (radius + 1), 0.0f, float(kSize)));
    for (int y = low.y; y < high.y; ++y) {
        for (int x = low.x; x < high.x; ++x) {
            float& covered = coverage[y * kSize + x];
            // Measured from the pixel's centre, which gives a soft edge: with a radius of 2,
            // coverage is 1 up to 1.5 pixels, 0.5 at 2 and 0 from 2.5. Taking the maximum keeps
            // joints from getting denser where segments overlap.
            covered = std::max(covered, Clamp01(radius + 0.5f - GetDistance(Vec2(x, y) + 0.5f, start, end)));
        }
    }
}

}  // namespace

void NodeDrawLineHelper::Set(float width, float height, float midDistance, const std::vector<Vec2>& nodeArray,
                             const Delegate<void(Texture*)>& callback) {
    const Vec2 toPixels(kSize / width, kSize / height);
    std::vector<float> coverage(kSize * kSize);
    // Fewer than two nodes draw no line, only the background.
    for (size_t i = 1; i < nodeArray.size(); ++i)
        Cover(coverage, nodeArray[i - 1] * toPixels, nodeArray[i] * toPixels, midDistance * 0.5f * toPixels.y);

    if (!picture) picture = &NewAsset<Texture>("Chart");
    picture->Resize(kSize, kSize);
    picture->Fill(backgroundColor);
    for (int i = 0; i < std::ssize(coverage); ++i) {
        if (coverage[i] > 0) picture->SetPixel(i % kSize, i / kSize, Lerp(backgroundColor, lineColor, coverage[i]));
    }
    callback(picture.Get());
}

void NodeDrawLineHelper::OnDestroyed() {
    Destroy(picture.Get());
}

}  // namespace game
