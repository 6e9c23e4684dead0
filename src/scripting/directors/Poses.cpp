/*
 * Copies the pose of a scene object or the view of a camera into a plain value, blends two such
 * values, and writes one back. A pose is read and written in the space that the caller names,
 * while a camera's view is in world space. Whole projection matrices are blended, so cameras with
 * different lenses can be mixed. The tracks in Tracks.cpp use the poses to move objects and to
 * save their state, and the camera views to drive the director's camera.
 */
#include "scripting/directors/Poses.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"

#include <glm/ext/matrix_clip_space.hpp>

namespace QZ {

DESCRIBE_MEMBERS(Director::QuatPos, quat, pos)

}  // namespace QZ

namespace QZ::Director {

QuatPos QuatPos::FromTransform(const SceneObject& object, SpaceType space) {
    return space == SpaceType::Local ? FromTransformLocal(object) : FromTransformGlobal(object);
}

QuatPos QuatPos::FromTransformGlobal(const SceneObject& object) {
    return {object.GetRotation(), object.GetPosition()};
}

QuatPos QuatPos::FromTransformLocal(const SceneObject& object) {
    return {object.GetLocalRotation(), object.GetLocalPosition()};
}

// LocalToWorld matches neither branch, so nothing is written for it. A track of that kind has to
// change to another space before its key frames can move anything.
void QuatPos::Apply(SceneObject& object, SpaceType space) const {
    if (space == SpaceType::World) {
        object.SetPosition(pos);
        object.SetRotation(quat);
    } else if (space == SpaceType::Local) {
        object.SetLocalPosition(pos);
        object.SetLocalRotation(quat);
    }
}

QuatPos QuatPos::Lerp(const QuatPos& from, const QuatPos& to, float t) {
    return {engine::Lerp(from.quat, to.quat, t), engine::Lerp(from.pos, to.pos, t)};
}

std::string QuatPos::ToString() const {
    return Format("quat: ({0:F1}, {1:F1}, {2:F1}, {3:F1}) pos: {4}", quat.x, quat.y, quat.z, quat.w, ToText(pos));
}

// A perspective matrix is built afresh from the lens fields, so a changed field of view shows at
// once. An orthographic camera's matrix is taken as the camera gives it.
CameraData::CameraData(const Camera& camera)
    : position(camera.GetSceneObject().GetPosition()),
      rotation(camera.GetSceneObject().GetRotation()),
      orthographic(camera.isOrthographic),
      orthographicSize(camera.orthographicSize) {
    // An earlier blend may have left its projection in the camera.
    projection = orthographic ? camera.GetProjection()
                              : glm::perspectiveRH_NO(glm::radians(camera.fieldOfView), camera.GetAspect(),
                                                      camera.nearPlane, camera.farPlane);
}

CameraData CameraData::Lerp(const CameraData& from, const CameraData& to, float t) {
    CameraData blended = to;
    // Each element is blended on its own: one that goes from 2 to 4 is 2.5 at t = 0.25.
    blended.projection = from.projection + (to.projection - from.projection) * Clamp01(t);
    blended.position = engine::Lerp(from.position, to.position, t);
    blended.rotation = engine::Lerp(from.rotation, to.rotation, t);
    blended.orthographicSize = engine::Lerp(from.orthographicSize, to.orthographicSize, t);
    return blended;
}

void CameraData::Apply(Camera& camera) const {
    camera.isOrthographic = orthographic;
    camera.orthographicSize = orthographicSize;
    // This overrides the camera's projection until it is reset, as ResetView does in Tracks.cpp.
    camera.projection = projection;
    camera.GetSceneObject().SetPosition(position);
    camera.GetSceneObject().SetRotation(rotation);
}

}  // namespace QZ::Director
