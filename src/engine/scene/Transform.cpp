/*
 * Stores each node's place relative to its parent and works out world values on demand. The world
 * matrix is cached, while world rotation and scale are multiplied up the chain of parents at each
 * call. World setters convert their value to the parent's space and pass it to the local setters,
 * which end in Moved to mark the matrices from here down as stale.
 */
#include "engine/scene/Transform.h"

#include "engine/scene/SceneObject.h"

#include <glm/ext/quaternion_common.hpp>
#include <glm/matrix.hpp>

namespace engine {

bool Transform::IsBelow(const Transform& other) const {
    for (const Transform* node = parent; node; node = node->parent) {
        if (node == &other) return true;
    }
    return false;
}

void Transform::SetLocalPosition(const Vec3& value) {
    position = value;
    Moved();
}

void Transform::SetLocalRotation(const Quat& value) {
    rotation = value;
    Moved();
}

void Transform::SetLocalScale(const Vec3& value) {
    scale = value;
    Moved();
}

Vec3 Transform::GetLocalAngles() const {
    return ToEuler(rotation);
}
void Transform::SetLocalAngles(const Vec3& degrees) {
    SetLocalRotation(FromEuler(degrees));
}

Vec3 Transform::GetPosition() const {
    return Vec3(GetMatrix()[3]);
}
Quat Transform::GetRotation() const {
    return parent ? parent->GetRotation() * rotation : rotation;
}
// Multiplies axis by axis and ignores rotations: a scale of 3 below a parent's 2 gives 6.
Vec3 Transform::GetScale() const {
    return parent ? parent->GetScale() * scale : scale;
}

Vec3 Transform::GetAngles() const {
    return ToEuler(GetRotation());
}

Vec3 Transform::GetForward() const {
    return GetRotation() * worldForward;
}
Vec3 Transform::GetUp() const {
    return GetRotation() * worldUp;
}
Vec3 Transform::GetRight() const {
    return GetRotation() * worldRight;
}

void Transform::SetPosition(const Vec3& value) {
    SetLocalPosition(parent ? parent->ToLocal(value) : value);
}

// World rotation is the parent's times the local one, so the parent's is taken off from the left.
// Below a parent turned by 90 degrees about y, a value of the same 90 degrees gives no local turn.
void Transform::SetRotation(const Quat& value) {
    SetLocalRotation(parent ? glm::inverse(parent->GetRotation()) * value : value);
}

void Transform::SetAngles(const Vec3& degrees) {
    SetRotation(FromEuler(degrees));
}

void Transform::Move(const Vec3& worldOffset) {
    SetPosition(GetPosition() + worldOffset);
}

void Transform::LookAt(const Vec3& worldPoint, const Vec3& up) {
    SetRotation(LookRotation(worldPoint - GetPosition(), up));
}

Vec3 Transform::ToWorld(const Vec3& localPoint) const {
    return Vec3(GetMatrix() * Vec4(localPoint, 1));
}

Vec3 Transform::ToLocal(const Vec3& worldPoint) const {
    // In something that is scaled to nothing, as windows are while they pop up, every point lies at its origin.
    if (glm::determinant(GetMatrix()) == 0) return Vec3(0);
    return Vec3(glm::inverse(GetMatrix()) * Vec4(worldPoint, 1));
}

// A fresh matrix implies fresh ones in all parents, since they are computed first. Moved relies on
// this when it stops early.
const Mat4& Transform::GetMatrix() const {
    if (!isMatrixFresh) {
        matrix = ToMatrix(position, rotation, scale);
        if (parent) matrix = parent->GetMatrix() * matrix;
        isMatrixFresh = true;
    }
    return matrix;
}

void Transform::Moved() const {
    // The matrix wasn't read since the last move, so no child can have computed its own from it.
    if (!isMatrixFresh) return;
    isMatrixFresh = false;
    // Several moves between two reads count once: three setters in a row raise the version by 1.
    ++version;
    for (const SceneObject* child : children) child->Moved();
}

}  // namespace engine
