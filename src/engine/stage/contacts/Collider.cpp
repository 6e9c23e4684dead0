/*
 * Derives a collider's size and upright box in the world from the shape that its kind reports and
 * from its object's place, afresh at each call. Enabling and disabling are passed on to the
 * CollisionSpace, which lists colliders but merely counts bodies.
 */
#include "engine/stage/contacts/Collider.h"

#include "engine/base/Describe.h"
#include "engine/stage/contacts/Body.h"
#include "engine/stage/contacts/CollisionSpace.h"
#include "engine/stage/looks/Mesh.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(Collider, isTrigger)
DESCRIBE_MEMBERS(BoxCollider, centre, size)
DESCRIBE_MEMBERS(SphereCollider, centre, radius)
DESCRIBE_MEMBERS(CapsuleCollider, centre, radius, height, direction)
DESCRIBE_MEMBERS(MeshCollider, mesh)
DESCRIBE_MEMBERS(ScreenTree)
DESCRIBE_MEMBERS(Body, constraints)

Collider::Shape MeshCollider::GetShape() const {
    return {.kind = Shape::Kind::Mesh, .mesh = mesh};
}

Vec3 Collider::GetWorldSize() const {
    const Shape shape = GetShape();
    // A mirrored object has a negative scale, but sizes must not be negative.
    Vec3 scale = glm::abs(GetSceneObject().GetScale());
    switch (shape.kind) {
        case Shape::Kind::Box: return glm::abs(shape.size) * scale;
        // A ball stays round under an uneven scale and takes the largest: radius 0.5 with {2, 1,
        // 1} gives 1.
        case Shape::Kind::Ball: return shape.size * std::max({scale.x, scale.y, scale.z});
        case Shape::Kind::Mesh: return scale;
        case Shape::Kind::Capsule: break;
    }
    // Takes the scale along the capsule's line and leaves 0 there, so that the radius follows the
    // other two alone.
    const float height = shape.size.y * std::exchange(scale[int(shape.axis)], 0.0f);
    const float radius = shape.size.x * std::max({scale.x, scale.y, scale.z});
    // A capsule shorter than its two round ends becomes a ball.
    return {radius, std::max(height - radius * 2, 0.0f), 0};
}

Bounds Collider::GetBounds() const {
    const SceneObject& object = GetSceneObject();
    const Shape shape = GetShape();
    const Vec3 size = GetWorldSize();
    const Vec3 centre = object.ToWorld(shape.centre);
    switch (shape.kind) {
        case Shape::Kind::Box: return Bounds{shape.centre, shape.size * 0.5f}.Transform(object.GetMatrix());
        case Shape::Kind::Ball: return {centre, size};
        case Shape::Kind::Mesh: return (shape.mesh ? shape.mesh->GetBounds() : Bounds{}).Transform(object.GetMatrix());
        case Shape::Kind::Capsule: break;
    }
    Vec3 line(0);
    line[int(shape.axis)] = size.y / 2;
    // The turned half line reaches from the centre to one end; its absolute value covers both
    // ends, and the radius is added on every side.
    return {centre, glm::abs(object.GetRotation() * line) + size.x};
}

void Collider::OnEnabled() {
    CollisionSpace::Get().Add(*this);
}

void Collider::OnDisabled() {
    CollisionSpace::Get().Remove(*this);
}

void Body::OnEnabled() {
    CollisionSpace::Get().CountBody(1);
}

void Body::OnDisabled() {
    CollisionSpace::Get().CountBody(-1);
}

}  // namespace engine
