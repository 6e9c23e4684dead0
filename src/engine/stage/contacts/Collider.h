#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Bounds.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Mesh;

ENUM(Axis, X, Y, Z)

/// The shape of an object, which fingers touch, casts meet (see Cast.h) and other colliders bump into. A disabled one
/// lets everything through.
///
/// When a Body moves a collider into another one, the hooks OnTriggerEnter, OnTriggerStay and OnTriggerExit come to
/// both objects in the fixed step; when neither of the two is a trigger, it is OnCollisionEnter and so on. A collider
/// that appears around a body is entered as well. A destroyed collider causes no exit hook.
class Collider : public Component {
    DESCRIBE(Collider, Component)
public:
    /// Reports what enters it, but doesn't hold it up.
    bool isTrigger = false;

    /// The collider's shape in its object's own space.
    struct Shape {
        enum class Kind { Box, Ball, Capsule, Mesh };
        Kind kind = Kind::Box;
        Vec3 centre{0};
        /// For a ball the radius, for a capsule the radius and the height.
        Vec3 size{0};
        /// The line along which a capsule stands.
        Axis axis = Axis::Y;
        Ref<Mesh> mesh;

        friend bool operator==(const Shape&, const Shape&) = default;
    };
    virtual Shape GetShape() const = 0;

    /// The size of its shape in the world: of a capsule the radius and the distance between the centres of its ends, of
    /// a mesh the scale.
    Vec3 GetWorldSize() const;
    /// The upright box around it in the world.
    Bounds GetBounds() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class CollisionSpace;
    /// Its key in the CollisionSpace.
    unsigned number = 0;
};

class BoxCollider : public Collider {
    DESCRIBE(BoxCollider, Collider)
public:
    /// In the object's own space.
    Vec3 centre{0};
    Vec3 size{1};

    Bounds GetLocalBounds() const { return {centre, size * 0.5f}; }
    Shape GetShape() const override { return {Shape::Kind::Box, centre, size}; }
};

class SphereCollider : public Collider {
    DESCRIBE(SphereCollider, Collider)
public:
    Vec3 centre{0};
    float radius = 0.5f;

    Shape GetShape() const override { return {Shape::Kind::Ball, centre, Vec3(radius)}; }
};

/// A rod with round ends.
class CapsuleCollider : public Collider {
    DESCRIBE(CapsuleCollider, Collider)
public:
    Vec3 centre{0};
    float radius = 0.5f;
    /// The height including the round ends.
    float height = 1;
    /// The line along which it stands.
    Axis direction = Axis::Y;

    Shape GetShape() const override { return {Shape::Kind::Capsule, centre, {radius, height, 0}, direction}; }
};

/// The surface of a mesh, for what stands still. A mesh that is edited meanwhile counts from the next enabling on.
class MeshCollider : public Collider {
    DESCRIBE(MeshCollider, Collider)
public:
    Ref<Mesh> mesh;

    Shape GetShape() const override;
};

/// The top of a tree that stands on the screen and not on the stage: only fingers touch its colliders.
class ScreenTree : public Component {
    DESCRIBE(ScreenTree, Component)
};

}  // namespace engine
