/*
 * Works out blends, wrapped angles and rotations. Repeat is the base of the wrapping functions,
 * and AngleAxis of the Euler angles. Rotations are expected to have length 1, so the functions
 * that build or blend them by hand normalise their result.
 */
#include "engine/base/maths/Maths.h"

#include "engine/base/text/Format.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>
#include <limits>

namespace engine {

namespace {

float Wrap360(float degrees) {
    // One turn is enough for the angles of ToEuler, which start at -180. A tiny negative angle
    // plus 360 can round to 360 itself, which the next line makes 0.
    const float wrapped = degrees < 0 ? degrees + 360 : degrees;
    return wrapped < 360 ? wrapped : 0;
}

}  // namespace

float InverseLerp(float a, float b, float value) {
    return a == b ? 0 : Clamp01((value - a) / (b - a));
}

bool Approximately(float a, float b) {
    const float tolerance = 1e-6f * std::max(std::abs(a), std::abs(b));
    // The fixed minimum lets 0 equal 0, where the relative tolerance is 0 and the strict
    // comparison would fail.
    return std::abs(a - b) < std::max(tolerance, 8 * std::numeric_limits<float>::denorm_min());
}

bool Approximately(const Vec3& a, const Vec3& b) {
    return glm::distance(a, b) < 1e-5f;
}

bool Approximately(const Quat& a, const Quat& b) {
    // A rotation and its negation turn alike but have a dot product of -1, so they don't count as
    // equal here.
    return glm::dot(a, b) > 1 - 1e-6f;
}

std::string ToText(const Vec3& vector) {
    return Format("({0:F1}, {1:F1}, {2:F1})", vector.x, vector.y, vector.z);
}

float MoveTowards(float current, float target, float step) {
    const float way = target - current;
    return std::abs(way) <= step ? target : current + std::copysign(step, way);
}

Vec3 MoveTowards(const Vec3& current, const Vec3& target, float step) {
    const Vec3 way = target - current;
    const float distance = glm::length(way);
    return distance <= step || distance == 0 ? target : current + way / distance * step;
}

// Solves the critically damped spring exactly for the time step. From 0 to 10 with no velocity,
// smoothTime 1 and deltaTime 0.5: pull is 2, way and drift are both -10, decay is 0.368, so the
// result is 10 - 20 * 0.368 = 2.64.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime) {
    if (deltaTime <= 0) return current;
    const float pull = 2 / std::max(smoothTime, 1e-4f);
    const float way = current - target;
    const float drift = (velocity + pull * way) * deltaTime;
    const float decay = std::exp(-pull * deltaTime);
    const float next = target + (way + drift) * decay;
    // The result has reached or passed the target, so it stops there instead of swinging back.
    if ((next - target) * way <= 0) {
        velocity = 0;
        return target;
    }
    velocity = (velocity - pull * drift) * decay;
    return next;
}

float Repeat(float value, float length) {
    // Rounding down makes negative values wrap upwards: -90 with length 360 gives 270. A result
    // that rounds to length, or is NaN because length is 0, becomes 0.
    const float wrapped = value - std::floor(value / length) * length;
    return wrapped >= 0 && wrapped < length ? wrapped : 0;
}

float PingPong(float value, float length) {
    // With length 2, a value of 3 gives 2 - |3 - 2| = 1, on the way back.
    return length - std::abs(Repeat(value, length * 2) - length);
}

float DeltaAngle(float from, float to) {
    // From 10 to 350 is 340, which becomes -20; from 350 to 10 is -340, which wraps to 20.
    const float delta = Repeat(to - from, 360);
    return delta > 180 ? delta - 360 : delta;
}

float LerpAngle(float a, float b, float t) {
    // The result isn't wrapped: from 350 to 10 it ends at 370.
    return a + DeltaAngle(a, b) * Clamp01(t);
}

float Angle(const Vec3& a, const Vec3& b) {
    // Both arguments carry the same factor of the two lengths, so the vectors needn't be
    // normalised. Small angles stay exact, unlike with an arc cosine.
    return glm::degrees(std::atan2(glm::length(glm::cross(a, b)), glm::dot(a, b)));
}

float Angle(const Quat& a, const Quat& b) {
    const Quat turn = glm::conjugate(a) * b;
    // The absolute value treats a rotation and its negation as the same turn and keeps the angle
    // within 180.
    return glm::degrees(2 * std::atan2(glm::length(Vec3(turn.x, turn.y, turn.z)), std::abs(turn.w)));
}

Quat FromEuler(const Vec3& degrees) {
    // In a product of rotations the rightmost applies first.
    return AngleAxis(degrees.y, worldUp) * AngleAxis(degrees.x, worldRight) * AngleAxis(degrees.z, worldForward);
}

Vec3 ToEuler(const Quat& rotation) {
    const Vec3 right = rotation * worldRight;
    const Vec3 up = rotation * worldUp;
    const Vec3 forward = rotation * worldForward;

    const float level = std::hypot(forward.x, forward.z);
    const float pitch = std::atan2(-forward.y, level);
    // Looking straight up or down, yaw and roll turn about the same line: all of it counts as yaw.
    const bool steep = level < 1e-4f;
    const float yaw = steep ? std::atan2(-right.z, right.x) : std::atan2(forward.x, forward.z);
    // Pitch shortens both heights by the same factor, which cancels out.
    const float roll = steep ? 0 : std::atan2(right.y, up.y);
    return {Wrap360(glm::degrees(pitch)), Wrap360(glm::degrees(yaw)), Wrap360(glm::degrees(roll))};
}

Quat AngleAxis(float degrees, const Vec3& axis) {
    return glm::angleAxis(glm::radians(degrees), Normalize(axis));
}

Quat FromToRotation(const Vec3& from, const Vec3& to) {
    return glm::normalize(Quat(Normalize(from), Normalize(to)));
}

Quat LookRotation(const Vec3& forward, const Vec3& up) {
    const Vec3 z = Normalize(forward);
    const Vec3 x = Normalize(glm::cross(up, z));
    // There is no sideways direction when forward runs along up, so the shortest turn is used
    // instead.
    if (x == Vec3(0)) return FromToRotation(worldForward, z);
    return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

Quat Lerp(const Quat& a, const Quat& b, float t) {
    // Negating a rotation leaves its turn the same but picks the shorter way to it.
    const Quat near = glm::dot(a, b) < 0 ? -b : b;
    return glm::normalize(a + (near - a) * Clamp01(t));
}

Quat Slerp(const Quat& a, const Quat& b, float t) {
    return glm::slerp(a, b, Clamp01(t));
}

Vec3 Slerp(const Vec3& a, const Vec3& b, float t) {
    const Vec3 from = Normalize(a);
    const Vec3 to = Normalize(b);
    // A vector without a direction can't be turned, so the blend goes in a straight line.
    if (from == Vec3(0) || to == Vec3(0)) return Lerp(a, b, t);
    const Quat turn = Slerp(Quat(), FromToRotation(from, to), t);
    return turn * from * Lerp(glm::length(a), glm::length(b), t);
}

Mat4 ToMatrix(const Vec3& position, const Quat& rotation, const Vec3& scale) {
    const glm::mat3 turn = glm::mat3_cast(rotation);
    // Scaling the columns applies the scale before the turn: with a yaw of 90 and a scale of 2 in
    // x, the x axis becomes (0, 0, -2).
    return {Vec4(turn[0] * scale.x, 0), Vec4(turn[1] * scale.y, 0), Vec4(turn[2] * scale.z, 0), Vec4(position, 1)};
}

}  // namespace engine
