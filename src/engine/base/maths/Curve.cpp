/*
 * Evaluates a value over time from keys with slopes. Construction sorts the keys by time, and the
 * search in Evaluate relies on that order. Evaluate first brings the time into the range of the
 * keys, then finds the two keys around it and blends them with a cubic.
 */
#include "engine/base/maths/Curve.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// With a single key the length is 0; Repeat then gives 0, so looping lands on the start.
float WrapTime(float time, float start, float end, Curve::Wrap wrap) {
    switch (wrap) {
        case Curve::Wrap::Loop: return start + Repeat(time - start, end - start);
        case Curve::Wrap::PingPong: return start + PingPong(time - start, end - start);
        case Curve::Wrap::Clamp: break;
    }
    return std::clamp(time, start, end);
}

float Interpolate(const Curve::Key& from, const Curve::Key& to, float time) {
    // An endless slope can't enter the formula, so the earlier value holds until the later key.
    if (!std::isfinite(from.outTangent) || !std::isfinite(to.inTangent)) return from.value;
    const float length = to.time - from.time;
    const float t = (time - from.time) / length;
    const float rest = 1 - t;
    // A cubic Hermite blend. Slopes are per unit of time, hence the factor length. Halfway between
    // flat keys of 0 and 1 it gives 0.25 * 0 + 0.25 * 2 = 0.5.
    return rest * rest * ((1 + 2 * t) * from.value + t * length * from.outTangent) +
           t * t * ((1 + 2 * rest) * to.value - rest * length * to.inTangent);
}

}  // namespace

Curve::Curve(std::vector<Key> unordered) : keys(std::move(unordered)) {
    // Stable, so keys at the same time keep their given order, and the last of them counts from
    // that time on.
    std::ranges::stable_sort(keys, {}, &Key::time);
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    const float slope = startTime == endTime ? 0 : (endValue - startValue) / (endTime - startTime);
    return {{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}};
}

std::optional<Curve> Curve::FromValue(const Value& value) {
    std::vector<Key> keys;
    if (std::vector<Vec4> whole; TypeOf<std::vector<Vec4>>().set(&whole, value)) {
        for (const Vec4& key : whole) keys.push_back({key.x, key.y, key.z, key.w});
        return Curve(std::move(keys));
    }
    std::vector<Vec2> points;
    if (!TypeOf<std::vector<Vec2>>().set(&points, value)) return std::nullopt;
    // Must come before the slopes are worked out, since these join neighbours in time.
    std::ranges::stable_sort(points, {}, &Vec2::x);
    for (const Vec2& point : points) {
        keys.push_back({point.x, point.y});
        if (keys.size() == 1) continue;
        Key& before = keys[keys.size() - 2];
        // Both ends of the segment get its slope, which makes the cubic a straight line. Two
        // points at the same time get slope 0.
        before.outTangent = keys.back().inTangent =
            Linear(before.time, before.value, point.x, point.y).keys[0].inTangent;
    }
    return Curve(std::move(keys));
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    const Key& first = keys.front();
    const Key& last = keys.back();
    if (time < first.time) time = WrapTime(time, first.time, last.time, before);
    if (time > last.time) time = WrapTime(time, first.time, last.time, after);

    // Finds the first key later than the time, so the pair passed to Interpolate is never at the
    // same time and its length isn't 0.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return first.value;
    if (next == keys.end()) return last.value;
    return Interpolate(next[-1], *next, time);
}

}  // namespace engine
