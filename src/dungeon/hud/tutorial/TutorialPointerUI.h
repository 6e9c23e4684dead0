#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// A pointer to a part of the UI, from the direction of the screen's centre.
class TutorialPointerUI : public Component {
    DESCRIBE(TutorialPointerUI, Component)
public:
    /// The animator's parameter that chooses the motion, and the difference between two motions.
    static constexpr const char* kMotion = "Pixie_Motion";
    static constexpr float kMotionStep = 0.2f;

    Ref<SceneObject> upDownPointer;
    Ref<SceneObject> leftRightPointer;

    /// The distance from the target's middle, in world units.
    void SetTarget(SceneObject* target, float distanceFromTarget);
    void UpdatePosition();

    void OnFrame() override;

private:
    void ChooseMotion() const;

    Ref<SceneObject> _target;
    Vec3 _previousPosition{0};
    float _distanceFromTarget = 0;
};

}  // namespace game
