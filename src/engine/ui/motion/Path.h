#pragma once

#include "engine/base/maths/Maths.h"

#include <vector>

namespace engine {

/// A smooth curve through points, which is followed at constant speed.
class Path {
public:
    /// Through all points; two make a straight line.
    explicit Path(std::vector<Vec3> points);

    /// From the second point to the last but one: the outer two only bend the ends.
    static Path WithEndControls(std::vector<Vec3> points);

    float Length() const { return lengths.empty() ? 0 : lengths.back(); }

    /// The place when a part of the length, 0 to 1, lies behind.
    Vec3 At(float part) const;

    /// The direction of travel there.
    Vec3 DirectionAt(float part) const;

private:
    Path() = default;
    void Measure();
    Vec3 Along(float segments) const;

    /// One more at each end than the way passes.
    std::vector<Vec3> points;
    /// The way's length up to each of its many even steps.
    std::vector<float> lengths;
};

}  // namespace engine
