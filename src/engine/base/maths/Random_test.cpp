/*
 * Checks that draws stay in their range and spread evenly over it, and that a seed fixes the
 * sequence. The seeds are constants, so the statistical bounds give the same verdict on each run.
 */
#include "engine/base/maths/Random.h"

#include <algorithm>
#include <array>
#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Random, DrawsEveryIntegerBelowTheEndAlike) {
    Random random(1);
    std::array<int, 5> drawn{};
    // Shifts -2 to 2 onto the indexes 0 to 4; at() throws if a draw leaves the range.
    for (int i = 0; i < 50000; i++) drawn.at(random.Range(-2, 3) + 2)++;
    for (const int count : drawn) EXPECT_NEAR(count, 10000, 500);

    EXPECT_EQ(random.Range(4, 4), 4);
    // The widest range there is: its size, 2^32 - 1, doesn't fit an int.
    for (int i = 0; i < 1000; i++) EXPECT_LT(random.Range(INT32_MIN, INT32_MAX), INT32_MAX);
}

TEST(Random, FloatsFillTheirRange) {
    Random random(2);
    float lowest = 1e9f;
    float highest = -1e9f;
    for (int i = 0; i < 100000; i++) {
        const float value = random.Range(-1.0f, 3.0f);
        lowest = std::min(lowest, value);
        highest = std::max(highest, value);
    }
    EXPECT_TRUE(lowest >= -1 && lowest < -0.999f) << lowest;
    EXPECT_TRUE(highest <= 3 && highest > 2.999f) << highest;
}

TEST(Random, FillsTheUnitCircleEvenly) {
    Random random(3);
    int inner = 0;
    for (int i = 0; i < 10000; i++) {
        const float radius = glm::length(random.InsideUnitCircle());
        EXPECT_LE(radius, 1.00001f);
        inner += radius < 0.5f;
    }
    // The disc of half the radius has a quarter of the area, hence a quarter of 10000 points.
    EXPECT_NEAR(inner, 2500, 200);
}

TEST(Random, TheSameSeedGivesTheSameNumbers) {
    Random a(77);
    Random b(77);
    Random other(78);
    EXPECT_EQ(a(), b());
    EXPECT_NE(a(), other());

    std::array<int, 20> cards{};
    std::ranges::generate(cards, [next = 0]() mutable { return next++; });
    const auto sorted = cards;
    std::ranges::shuffle(cards, a);
    EXPECT_NE(cards, sorted);
    EXPECT_TRUE(std::ranges::is_permutation(cards, sorted));
}

}  // namespace
}  // namespace engine
