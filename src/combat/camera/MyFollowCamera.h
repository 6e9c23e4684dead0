#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/stage/cameras/Camera.h"

#include <optional>

namespace game {

class CombatCamera;

/// Lets the player rotate the camera around the stage. A component of the pivot, whose child the camera becomes.
class MyFollowCamera : public Component {
    DESCRIBE(MyFollowCamera, Component)
public:
    /// The main camera unless the scene names one.
    Ref<Camera> followCamera;
    /// The range of the pitch, in degrees.
    float minX = 10;
    float maxX = 45;
    float wheelSpeed = 5;
    /// While it is set, the combat camera is held in its state Freedom.
    bool isActive = false;
    /// If on, presses that a screen has claimed don't rotate the camera.
    bool isOpenTouchView = true;

    /// Null when the scene has none.
    static MyFollowCamera* Instance();
    /// Sets isActive, if there is a follow camera.
    static void SetActive(bool value);
    /// Screens call these to claim the current press: because it selects a fighter, or because it is on one of their
    /// widgets.
    static Delegate<void()>& delTouchCharacter();
    static Delegate<void()>& delTouchDownInView();

    void Init();
    void ResetCameraView();
    void OnTouchCharacter() { ClaimPress(); }
    void OnTouchDownInView() { ClaimPress(); }
    /// In pixels. Four pixels rotate the camera by one degree.
    void OnSwipe(const Vec2& deltaPos);
    void OnSwipe2Finger(float distance);
    void OnSwipeEnd2Finger() { oldDistance = 0; }
    void OnMouseScrollWheel(float wheel) { Dolly(wheel * wheelSpeed); }
    /// Wraps an angle from [0, 360) to (-180, 180].
    static float CheckAngle(float value) { return value > 180 ? value - 360 : value; }

    void OnCreated() override;
    void OnFixedStep() override;
    void OnDisabled() override { isInitialised = false; }

private:
    struct Press {
        Vec2 position;
        double time;
        bool isClaimed = false;
    };

    void TakeCamera();
    /// Detects the start and end of a press, and returns the finger's position.
    std::optional<Vec2> TrackPress();
    void ClaimPress();
    void TurnPivot();
    void Dolly(float distance);

    Ref<CombatCamera> combatCamera;
    bool isInitialised = false;
    /// The rotation that the pivot is turning to; empty while it doesn't turn.
    std::optional<Quat> rotationTarget;
    std::optional<Press> press;
    float oldDistance = 0;
};

}  // namespace game
