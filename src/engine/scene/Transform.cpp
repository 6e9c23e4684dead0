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

Quat Transform::GetRotation() const {
    return parent ? parent->GetRotation() * rotation : rotation;
}
Vec3 Transform::GetScale() const {
    return parent ? parent->GetScale() * scale : scale;
}

void Transform::SetPosition(const Vec3& value) {
    SetLocalPosition(parent ? parent->ToLocal(value) : value);
}

void Transform::SetRotation(const Quat& value) {
    SetLocalRotation(parent ? glm::inverse(parent->GetRotation()) * value : value);
}

void Transform::LookAt(const Vec3& worldPoint, const Vec3& up) {
    SetRotation(LookRotation(worldPoint - GetPosition(), up));
}

Vec3 Transform::ToLocal(const Vec3& worldPoint) const {
    // In something that is scaled to nothing, as windows are while they pop up, every point lies at its origin.
    if (glm::determinant(GetMatrix()) == 0) return Vec3(0);
    return Vec3(glm::inverse(GetMatrix()) * Vec4(worldPoint, 1));
}

const Mat4& Transform::GetMatrix() const {
    if (!isMatrixFresh) {
        matrix = ToMatrix(position, rotation, scale);
        if (parent) matrix = parent->GetMatrix() * matrix;
        isMatrixFresh = true;
    }
    return matrix;
}

void Transform::Moved() const {
    // Nobody has read the place since the last move, so nobody below can have read his own.
    if (!isMatrixFresh) return;
    isMatrixFresh = false;
    ++version;
    for (const SceneObject* child : children) child->Moved();
}

}  // namespace engine
