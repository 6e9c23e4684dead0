/*
 * Follows a Catmull-Rom curve at even speed. Equal steps of the curve's own parameter aren't
 * equally long, so Measure adds up many short chords once, and At looks up in that table which
 * parameter belongs to a part of the length. With too few points the table stays empty and At
 * gives a fixed place.
 */
#include "engine/ui/motion/Path.h"

#include <algorithm>

namespace engine {

static constexpr int kStepsPerSegment = 32;

Path::Path(std::vector<Vec3> passed) : points(std::move(passed)) {
    if (points.empty()) return;
    // The curve needs a neighbour beyond each end. Three points become five: two segments, 64
    // steps, 65 lengths.
    points.insert(points.begin(), points.front());
    points.push_back(points.back());
    Measure();
}

Path Path::WithEndControls(std::vector<Vec3> points) {
    Path path;
    path.points = std::move(points);
    path.Measure();
    return path;
}

void Path::Measure() {
    if (points.size() < 4) return;
    const size_t steps = (points.size() - 3) * kStepsPerSegment;
    lengths.assign(1, 0);
    Vec3 last = Along(0);
    for (size_t step = 1; step <= steps; ++step) {
        const Vec3 next = Along(static_cast<float>(step) / kStepsPerSegment);
        lengths.push_back(lengths.back() + glm::distance(last, next));
        last = next;
    }
}

/// A curve through four neighbours, from the second to the third.
Vec3 Path::Along(float segments) const {
    // Needs four points or more. The very end belongs to the last segment, with t = 1.
    const size_t segment = std::min(static_cast<size_t>(std::max(segments, 0.0f)), points.size() - 4);
    const float t = segments - static_cast<float>(segment);
    const Vec3 &a = points[segment], &b = points[segment + 1], &c = points[segment + 2], &d = points[segment + 3];
    return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * (t * t) +
                   (3.0f * b - a - 3.0f * c + d) * (t * t * t));
}

Vec3 Path::At(float part) const {
    if (lengths.empty()) return points.empty() ? Vec3(0) : points[points.size() / 2];
    const float wanted = part * Length();
    // With lengths 0, 1, 3 and 1.5 wanted, `next` is the 3 and `step` 0.25. The clamp keeps
    // next[-1] valid.
    const auto next = std::clamp(std::ranges::upper_bound(lengths, wanted), lengths.begin() + 1, lengths.end() - 1);
    const float step = next[0] > next[-1] ? (wanted - next[-1]) / (next[0] - next[-1]) : 0;
    return Along((static_cast<float>(next - lengths.begin() - 1) + step) / kStepsPerSegment);
}

Vec3 Path::DirectionAt(float part) const {
    constexpr float kNear = 0.001f;
    return Normalize(At(std::min(part + kNear, 1.0f)) - At(std::max(part - kNear, 0.0f)));
}

}  // namespace engine
