#pragma once

#include "engine/base/maths/Maths.h"
#include "engine/scene/ObjectList.h"

namespace engine {

/// A scene object's parent and children, and its position, rotation and scale. Local values are relative to the parent.
class Transform {
public:
    SceneObject* GetParent() const { return parent; }
    /// The children in their order; those being destroyed don't count any more.
    ObjectList GetChildren() const { return children; }
    bool IsBelow(const Transform& other) const;

    const Vec3& GetLocalPosition() const { return position; }
    const Quat& GetLocalRotation() const { return rotation; }
    const Vec3& GetLocalScale() const { return scale; }
    Vec3 GetLocalAngles() const;
    void SetLocalPosition(const Vec3& value);
    void SetLocalRotation(const Quat& value);
    void SetLocalScale(const Vec3& value);
    void SetLocalAngles(const Vec3& degrees);

    Vec3 GetPosition() const;
    Quat GetRotation() const;
    Vec3 GetAngles() const;
    /// The scale in the world; not exact below turned parents with uneven scales.
    Vec3 GetScale() const;
    void SetPosition(const Vec3& value);
    void SetRotation(const Quat& value);
    void SetAngles(const Vec3& degrees);

    Vec3 GetForward() const;
    Vec3 GetUp() const;
    Vec3 GetRight() const;

    /// From local to world space.
    const Mat4& GetMatrix() const;
    Vec3 ToWorld(const Vec3& localPoint) const;
    Vec3 ToLocal(const Vec3& worldPoint) const;

    void Move(const Vec3& worldOffset);
    void LookAt(const Vec3& worldPoint, const Vec3& up = worldUp);

    /// Grows whenever the matrix may have changed since it was last read.
    unsigned GetPlaceVersion() const { return version; }

protected:
    ~Transform() = default;
    void Moved() const;

    SceneObject* parent = nullptr;
    ObjectList children;

private:
    Vec3 position{0};
    Quat rotation{1, 0, 0, 0};
    Vec3 scale{1};

    mutable Mat4 matrix{1};
    mutable bool isMatrixFresh = false;
    mutable unsigned version = 0;
};

}  // namespace engine
