/*
 * Evaluates a curve through keys sorted by time. Evaluate brings a time outside the keys back into
 * their range by the wrap mode of that side, finds the keys around it and blends them along a
 * cubic.
 */
#include "engine/base/Curve.h"

#include "engine/base/Maths.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

float WrapTime(float time, float start, float end, Curve::Wrap wrap) {
    switch (wrap) {
        case Curve::Wrap::Loop: return start + Repeat(time - start, end - start);
        case Curve::Wrap::PingPong: return start + PingPong(time - start, end - start);
        case Curve::Wrap::Clamp: break;
    }
    return std::clamp(time, start, end);
}

float Interpolate(const Curve::Key& from, const Curve::Key& to, float time) {
    // An infinite tangent makes a step: the earlier value holds until the next key.
    if (!std::isfinite(from.outTangent) || !std::isfinite(to.inTangent)) return from.value;
    const float length = to.time - from.time;
    const float t = (time - from.time) / length;
    const float rest = 1 - t;
    // Tangents are slopes per unit of time, so `length` scales them to t. From 0 to 10 with slopes
    // of 10, t = 0.25 gives 1.40625 + 1.09375 = 2.5, a straight line.
    return rest * rest * ((1 + 2 * t) * from.value + t * length * from.outTangent) +
           t * t * ((1 + 2 * rest) * to.value - rest * length * to.inTangent);
}

}  // namespace

Curve::Curve(std::vector<Key> unordered) : keys(std::move(unordered)) {
    std::ranges::stable_sort(keys, {}, &Key::time);
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    const float slope = startTime == endTime ? 0 : (endValue - startValue) / (endTime - startTime);
    return {{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}};
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    const Key& first = keys.front();
    const Key& last = keys.back();
    if (time < first.time) time = WrapTime(time, first.time, last.time, before);
    if (time > last.time) time = WrapTime(time, first.time, last.time, after);

    // Finds the first key strictly later than the time, so Interpolate never divides by a length
    // of 0.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return first.value;
    if (next == keys.end()) return last.value;
    return Interpolate(next[-1], *next, time);
}

}  // namespace engine
