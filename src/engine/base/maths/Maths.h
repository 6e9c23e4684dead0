#pragma once

#include <cmath>
#include <glm/ext/quaternion_float.hpp>
#include <glm/geometric.hpp>
#include <glm/mat4x4.hpp>
#include <string>

/// Directions and turns of the game's world: x points right, y up, z forward. Angles are in degrees. A positive yaw
/// (about y) turns forward to the right, a positive pitch (about x) turns it down.
namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

inline constexpr Vec3 worldRight{1, 0, 0};
inline constexpr Vec3 worldUp{0, 1, 0};
inline constexpr Vec3 worldForward{0, 0, 1};

inline float Clamp01(float value) {
    return value > 0 ? (value < 1 ? value : 1) : 0;
}

/// From a to b as t goes from 0 to 1; t is clamped.
inline float Lerp(float a, float b, float t) {
    return a + (b - a) * Clamp01(t);
}

template <int Size>
glm::vec<Size, float> Lerp(const glm::vec<Size, float>& a, const glm::vec<Size, float>& b, float t) {
    return a + (b - a) * Clamp01(t);
}

/// Where value lies between a and b: 0 at a or before it, 1 at b or beyond. 0 when a and b are the same.
float InverseLerp(float a, float b, float value);

/// The direction with length 1, or zero when there is none.
template <int Size>
glm::vec<Size, float> Normalize(const glm::vec<Size, float>& vector) {
    const float length = glm::length(vector);
    return length > 1e-5f ? vector / length : glm::vec<Size, float>(0);
}

/// The nearest whole number, halves going to the even neighbour.
inline float RoundToEven(float value) {
    return std::nearbyint(value);
}
inline double RoundToEven(double value) {
    return std::nearbyint(value);
}

/// Equal but for the last digits.
bool Approximately(float a, float b);
bool Approximately(const Vec3& a, const Vec3& b);
bool Approximately(const Quat& a, const Quat& b);

/// As game servers and level files write places: "(1.0, -2.5, 0.0)".
std::string ToText(const Vec3& vector);

/// Goes towards the target by at most a step and never beyond it.
float MoveTowards(float current, float target, float step);
Vec3 MoveTowards(const Vec3& current, const Vec3& target, float step);

/// Follows the target like a spring without swinging, reaching it in about smoothTime. The caller keeps the velocity.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime);

/// value wrapped into [0, length).
float Repeat(float value, float length);

/// value going up to length and back to 0, again and again.
float PingPong(float value, float length);

/// The shortest way from one angle to another, in (-180, 180].
float DeltaAngle(float from, float to);

/// Takes the shortest way round; t is clamped.
float LerpAngle(float a, float b, float t);

/// The angle between two directions or rotations, 0 to 180.
float Angle(const Vec3& a, const Vec3& b);
float Angle(const Quat& a, const Quat& b);

/// Turns about z, then x, then y.
Quat FromEuler(const Vec3& degrees);
inline Quat FromEuler(float x, float y, float z) {
    return FromEuler(Vec3(x, y, z));
}

/// The angles that FromEuler takes, each in [0, 360).
Vec3 ToEuler(const Quat& rotation);

Quat AngleAxis(float degrees, const Vec3& axis);

/// The shortest turn that takes one direction to the other.
Quat FromToRotation(const Vec3& from, const Vec3& to);

/// Turns worldForward to forward and keeps worldUp as near to up as possible. No turn when forward is zero.
Quat LookRotation(const Vec3& forward, const Vec3& up = worldUp);

/// Between two rotations by the shorter way; t is clamped. Lerp is quicker, Slerp turns at an even speed.
Quat Lerp(const Quat& a, const Quat& b, float t);
Quat Slerp(const Quat& a, const Quat& b, float t);

/// Turns the direction and changes the length evenly; t is clamped.
Vec3 Slerp(const Vec3& a, const Vec3& b, float t);

/// Scales, then turns, then moves.
Mat4 ToMatrix(const Vec3& position, const Quat& rotation, const Vec3& scale);

}  // namespace engine
