#pragma once

#include "core/Names.h"
#include "engine/stage/cameras/Camera.h"

#include <string>

namespace QZ::Director {

/// The space that a track reads and writes poses in. Tracks of the last kind only say where a camera starts.
ENUM(SpaceType, World = 0, Local, LocalToWorld)

/// A position and a rotation.
struct QuatPos {
    DESCRIBE_RECORD(QuatPos)

    Quat quat;
    Vec3 pos{0};

    static QuatPos FromTransform(const SceneObject& object, SpaceType space);
    static QuatPos FromTransformGlobal(const SceneObject& object);
    static QuatPos FromTransformLocal(const SceneObject& object);
    void Apply(SceneObject& object, SpaceType space) const;
    static QuatPos Lerp(const QuatPos& from, const QuatPos& to, float t);
    /// For log lines.
    std::string ToString() const;
};

/// The pose and lens of a camera, for blending between cameras.
struct CameraData {
    Mat4 projection{1};
    Vec3 position{0};
    Quat rotation;
    bool orthographic = false;
    float orthographicSize = 0;

    CameraData() = default;
    CameraData(const Camera& camera);
    /// The result is orthographic if the second one is.
    static CameraData Lerp(const CameraData& from, const CameraData& to, float t);
    void Apply(Camera& camera) const;
};

}  // namespace QZ::Director
