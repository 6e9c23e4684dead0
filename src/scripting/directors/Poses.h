#pragma once

#include "core/Names.h"
#include "engine/stage/Camera.h"

namespace QZ::Director {

/// The space that a track reads and writes poses in. Tracks of the last kind only say where a camera starts.
ENUM(SpaceType, World = 0, Local, LocalToWorld)

/// Where an object is and how it is turned.
struct QuatPos {
    DESCRIBE_RECORD(QuatPos)

    Quat quat;
    Vec3 pos{0};

    static QuatPos FromTransform(const SceneObject& object, SpaceType space);
    void Apply(SceneObject& object, SpaceType space) const;
    static QuatPos Lerp(const QuatPos& from, const QuatPos& to, float t);
};

/// What a camera sees: enough to blend from one to another.
struct CameraData {
    Mat4 projection{1};
    Vec3 position{0};
    Quat rotation;
    bool orthographic = false;
    float orthographicSize = 0;

    CameraData() = default;
    explicit CameraData(const Camera& camera);
    /// It is as orthographic as the second one.
    static CameraData Lerp(const CameraData& from, const CameraData& to, float t);
    void Apply(Camera& camera) const;
};

}  // namespace QZ::Director
