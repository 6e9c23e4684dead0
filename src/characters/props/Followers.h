#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Places its object at ground level once, and keeps it from rotating with its parent.
class TrackAtBase : public Component {
    DESCRIBE(TrackAtBase, Component)
public:
    /// In degrees. Unless all are 0, the yaw is relative to the main camera's.
    float xRot = 0;
    float yRot = 0;
    float zRot = 0;

    void OnCreated() override;
    void OnLateFrame() override;
};

/// Keeps its object at the position of another one, without being its child.
class TrackParentPosition : public Component {
    DESCRIBE(TrackParentPosition, Component)
public:
    Ref<SceneObject> parent;
    Vec3 offset{0};

    void OnFrame() override;
};

}  // namespace game
