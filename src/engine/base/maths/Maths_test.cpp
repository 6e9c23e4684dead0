/*
 * Pins down the conventions of the maths helpers with small worked cases: which way Euler angles
 * turn, how rotations are built, read back and blended, and how numbers clamp, wrap, round and
 * approach a target. Rotated directions are compared by distance, because float results carry
 * rounding errors. Exact comparison is kept for cases that must come out to the digit. The cases
 * share no state, so they can run in any order.
 */
#include "engine/base/maths/Maths.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// A macro, so that a failure is reported at the caller's line. The conversion to Vec3 also lets a
// Vec4 in. A failure evaluates the first argument again to print it, so it must have no side
// effects.
#define EXPECT_NEAR_VEC(actual, expected)                         \
    EXPECT_LT(glm::distance(Vec3(actual), Vec3(expected)), 1e-4f) \
        << (actual).x << ' ' << (actual).y << ' ' << (actual).z

TEST(Maths, YawTurnsRightAndPitchTurnsDown) {
    EXPECT_NEAR_VEC(FromEuler(0, 90, 0) * worldForward, worldRight);
    EXPECT_NEAR_VEC(FromEuler(90, 0, 0) * worldForward, -worldUp);
    EXPECT_NEAR_VEC(FromEuler(0, 0, 90) * worldRight, worldUp);
    // z first, then x, then y.
    EXPECT_NEAR_VEC(FromEuler(90, 90, 90) * worldRight, worldRight);
}

TEST(Maths, ReadsEulerAnglesBack) {
    // At a pitch of 90 or 270, yaw and roll turn about the same line and can't be told apart, so
    // those two cases have no roll.
    const Vec3 cases[] = {{0, 0, 0}, {30, 200, 350}, {330, 10, 170}, {90, 40, 0}, {270, 300, 0}, {1, 359, 2}};
    for (const Vec3& angles : cases) {
        const Vec3 read = ToEuler(FromEuler(angles));
        for (int i = 0; i < 3; i++) {
            // Compares around the circle: 359.999 counts as close to 0.
            EXPECT_NEAR(DeltaAngle(read[i], angles[i]), 0, 0.01f) << "angle " << i << " of " << angles.x;
            EXPECT_TRUE(read[i] >= 0 && read[i] < 360) << read[i];
        }
    }
    // The same turn in other words: pitch stays within a quarter turn.
    EXPECT_NEAR_VEC(ToEuler(FromEuler(120, 0, 0)), Vec3(60, 180, 180));
}

TEST(Maths, LooksAlongADirection) {
    // The third and fourth directions run along the world's up axis, where up gives no hint for
    // the roll.
    const Vec3 directions[] = {{1, 2, 3}, {0, 0, -1}, {0, 5, 0}, {0, -1, 0}, {-3, 0, 0.001f}};
    for (const Vec3& direction : directions) {
        const Quat rotation = LookRotation(direction);
        EXPECT_NEAR_VEC(rotation * worldForward, Normalize(direction));
        EXPECT_NEAR((rotation * worldRight).y, 0, 1e-5f) << "tilted";
        EXPECT_GE((rotation * worldUp).y, -1e-5f) << "upside down";
    }
    EXPECT_NEAR_VEC(LookRotation(worldForward, worldRight) * worldUp, worldRight);
    EXPECT_EQ(LookRotation(Vec3(0)), Quat());
}

TEST(Maths, TurnsOneDirectionToAnother) {
    EXPECT_NEAR_VEC(FromToRotation({0, 3, 0}, {5, 0, 0}) * worldUp, worldRight);
    // Opposite directions have no single axis between them, so the case checks just where up ends.
    EXPECT_NEAR_VEC(FromToRotation(worldUp, -worldUp) * worldUp, -worldUp);
    EXPECT_EQ(FromToRotation(Vec3(0), worldUp), Quat());
}

TEST(Maths, MeasuresSmallAndStraightAngles) {
    EXPECT_NEAR(Angle(worldUp, Vec3(0, -2, 0)), 180, 1e-4f);
    // The cosine of so small an angle rounds to 1 in a float, and an arc cosine of that would give
    // 0.
    EXPECT_NEAR(Angle(Quat(), AngleAxis(0.01f, worldUp)), 0.01f, 1e-5f);
    EXPECT_NEAR(Angle(FromEuler(0, 350, 0), FromEuler(0, 10, 0)), 20, 1e-3f);
}

TEST(Maths, BlendsRotationsTheShortWay) {
    const Quat a = FromEuler(0, 350, 0);
    const Quat b = FromEuler(0, 30, 0);
    EXPECT_NEAR(ToEuler(Slerp(a, b, 0.25f)).y, 0, 1e-2f);
    // -b is the same rotation as b with all signs turned. The blend still has to take the short
    // way: half of 40 degrees from 350 is 10.
    EXPECT_NEAR(ToEuler(Lerp(a, -b, 0.5f)).y, 10, 1e-2f);
    EXPECT_NEAR(ToEuler(Slerp(a, b, 7)).y, 30, 1e-2f);
    EXPECT_NEAR(LerpAngle(350, 30, 0.5f), 370, 1e-3f);
    EXPECT_NEAR_VEC(Slerp(Vec3(1, 0, 0), Vec3(0, 0, 3), 0.5f), Vec3(std::sqrt(2.0f), 0, std::sqrt(2.0f)));
}

TEST(Maths, ComparesButForTheLastDigits) {
    EXPECT_TRUE(Approximately(FromEuler(0, 90, 0), FromEuler(0, 90.01f, 0)));
    EXPECT_FALSE(Approximately(FromEuler(0, 90, 0), FromEuler(0, 91, 0)));
}

TEST(Maths, WritesPositionsWithOneDecimal) {
    // The float nearest to 2.55 lies slightly below it, so printing the stored value to one
    // decimal would give -2.5.
    EXPECT_EQ(ToText(Vec3(1, -2.55f, 0.04f)), "(1.0, -2.6, 0.0)");
}

TEST(Maths, ClampsAndWraps) {
    EXPECT_EQ(Lerp(10.0f, 20.0f, 1.5f), 20);
    EXPECT_EQ(Lerp(Vec3(1), Vec3(3), 0.5f), Vec3(2));
    EXPECT_EQ(Clamp01(NAN), 0);
    EXPECT_EQ(InverseLerp(5, 5, 9), 0);
    // A range may run backwards: (12.5 - 20) / (10 - 20) = 0.75.
    EXPECT_EQ(InverseLerp(20, 10, 12.5f), 0.75f);
    EXPECT_EQ(Normalize(Vec3(0)), Vec3(0));

    // -1e-9 + 5 rounds to 5 in a float, which is outside the range, so the result has to be 0.
    const float repeated[][2] = {{7, 2}, {-1, 4}, {5, 0}, {-1e-9f, 0}};
    for (const auto& [value, wrapped] : repeated) EXPECT_EQ(Repeat(value, 5), wrapped) << value;
    const float returned[][2] = {{3, 3}, {5, 5}, {7, 3}, {10, 0}, {-2, 2}};
    for (const auto& [value, wrapped] : returned) EXPECT_EQ(PingPong(value, 5), wrapped) << value;
    const float deltas[][3] = {{350, 10, 20}, {10, 350, -20}, {0, 180, 180}, {720, -90, -90}};
    for (const auto& [from, to, delta] : deltas) EXPECT_EQ(DeltaAngle(from, to), delta);
}

TEST(Maths, RoundsHalvesToTheEvenNeighbour) {
    const double cases[][2] = {{0.5, 0}, {1.5, 2}, {2.5, 2}, {-2.5, -2}, {2.51, 3}};
    for (const auto& [value, rounded] : cases) EXPECT_EQ(RoundToEven(value), rounded) << value;
}

TEST(Maths, MovesTowardsATargetWithoutPassingIt) {
    EXPECT_EQ(MoveTowards(1, 4, 2), 3);
    EXPECT_EQ(MoveTowards(4, 1, 5), 1);
    EXPECT_EQ(MoveTowards(Vec3(0), Vec3(0, 0, 4), 1), Vec3(0, 0, 1));
    EXPECT_EQ(MoveTowards(Vec3(2), Vec3(2), 0), Vec3(2));

    // The way may not depend on the frame rate.
    for (const int framesPerSecond : {20, 60, 240}) {
        float value = 0;
        float velocity = 0;
        // Half a second in steps of different length. The velocity carries over from one frame to
        // the next.
        for (int frame = 0; frame < framesPerSecond / 2; frame++) {
            value = SmoothDamp(value, 10, velocity, 0.5f, 1.0f / framesPerSecond);
        }
        EXPECT_NEAR(value, 5.94f, 0.01f) << framesPerSecond;
    }
}

TEST(Maths, MatrixScalesTurnsAndMoves) {
    // The point (0, 0, 1) is scaled to (0, 0, 2), turned to (2, 0, 0) and moved to (3, 2, 3).
    const Mat4 matrix = ToMatrix({1, 2, 3}, FromEuler(0, 90, 0), {1, 1, 2});
    EXPECT_NEAR_VEC(matrix * Vec4(0, 0, 1, 1), Vec3(3, 2, 3));
}

}  // namespace
}  // namespace engine
