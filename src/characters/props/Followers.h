#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Starts at ground level, and doesn't turn with its parent.
class TrackAtBase : public Component {
    DESCRIBE(TrackAtBase, Component)
public:
    /// In degrees. Unless all are 0, the yaw counts from the main camera's.
    float xRot = 0;
    float yRot = 0;
    float zRot = 0;

    void OnCreated() override;
    void OnLateFrame() override;
};

/// Stays with another object without being its child.
class TrackParentPosition : public Component {
    DESCRIBE(TrackParentPosition, Component)
public:
    Ref<SceneObject> parent;
    Vec3 offset{0};

    void OnFrame() override;
};

}  // namespace game
