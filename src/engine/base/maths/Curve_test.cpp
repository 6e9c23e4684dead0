/*
 * Checks the shape of the curve between keys, then how it goes on outside them.
 */
#include "engine/base/maths/Curve.h"

#include <cmath>
#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Curve, FollowsItsKeysAndSlopes) {
    const Curve ease{{1, 1, 0, 0}, {0, 0, 0, 0}};  // keys in any order
    const Curve steep{{0, 0, 0, 2}, {2, 0, 0, 0}};
    // The endless slope holds 3 right up to the key at time 1, where the value becomes 5.
    const Curve step{{0, 3, 0, INFINITY}, {1, 5, 0, 0}};
    const struct {
        const Curve& curve;
        float time;
        float value;
    } cases[] = {
        {ease, 0, 0},     {ease, 0.25f, 0.15625f}, {ease, 0.5f, 0.5f}, {ease, 1, 1},    {ease, -1, 0},    {ease, 9, 1},
        {steep, 1, 0.5f}, {step, 0.99f, 3},        {step, 1, 5},       {Curve(), 1, 0}, {{{4, 7}}, 1, 7},
    };
    for (const auto& [curve, time, value] : cases) EXPECT_NEAR(curve.Evaluate(time), value, 1e-6f) << time;

    EXPECT_NEAR(Curve::Linear(1, 10, 3, 20).Evaluate(1.5f), 12.5f, 1e-5f);
}

TEST(Curve, RepeatsBeyondItsKeys) {
    Curve curve = Curve::Linear(1, 0, 3, 2);
    curve.before = Curve::Wrap::PingPong;
    curve.after = Curve::Wrap::Loop;
    // The keys span 1 to 3. Before them, -2 is 3 before the start and swings back to time 2, value
    // 1. After them, 8 is 7 past the start, which leaves 1 after whole rounds of 2. Time 3 itself
    // isn't wrapped.
    const float cases[][2] = {{0.5f, 0.5f}, {-2, 1}, {3, 2}, {3.5f, 0.5f}, {8, 1}};
    for (const auto& [time, value] : cases) EXPECT_NEAR(curve.Evaluate(time), value, 1e-5f) << time;

    // A single key has no length to repeat, so any time must give its value.
    Curve point{{2, 5, 0, 0}};
    point.before = point.after = Curve::Wrap::Loop;
    EXPECT_EQ(point.Evaluate(100), 5);
}

}  // namespace
}  // namespace engine
