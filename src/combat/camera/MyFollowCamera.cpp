/*
 * Lets the player orbit the combat camera around a pivot, by making the camera the pivot's child
 * and turning the pivot. Fixed steps do nothing until Init has found a CombatCamera and isActive
 * is set. Each step then takes the camera, adds the first finger's movement to a target rotation,
 * and turns the pivot part of the way there. Screens reach the shared instance through two
 * delegates, which claim the current press.
 */
#include "combat/camera/MyFollowCamera.h"

#include "combat/camera/CombatCamera.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/ui/events/Input.h"

namespace game {

DESCRIBE_MEMBERS(MyFollowCamera, followCamera, minX, maxX, wheelSpeed, isActive, isOpenTouchView)

constexpr float kDegreesPerPixel = 0.25f;
/// Real seconds after a press in which a screen can still claim it.
constexpr double kClaimTime = 0.1;

namespace {
struct Shared {
    Ref<MyFollowCamera> instance;
    Delegate<void()> touchCharacter;
    Delegate<void()> touchDownInView;
};
Global<Shared> shared;
}  // namespace

MyFollowCamera* MyFollowCamera::Instance() {
    return shared->instance.Get();
}

void MyFollowCamera::SetActive(bool value) {
    if (shared->instance) shared->instance->isActive = value;
}

Delegate<void()>& MyFollowCamera::delTouchCharacter() {
    return shared->touchCharacter;
}

Delegate<void()>& MyFollowCamera::delTouchDownInView() {
    return shared->touchDownInView;
}

void MyFollowCamera::OnCreated() {
    shared->instance = this;
    delTouchCharacter().Add(this, &MyFollowCamera::OnTouchCharacter);
    delTouchDownInView().Add(this, &MyFollowCamera::OnTouchDownInView);
}

// Has to run again after OnDisabled, which clears isInitialised. Without a CombatCamera on the
// camera's object, OnFixedStep and ResetCameraView return at once.
void MyFollowCamera::Init() {
    if (!followCamera) followCamera = Camera::GetMain();
    combatCamera = followCamera ? followCamera->GetSceneObject().Get<CombatCamera>() : nullptr;
    isInitialised = bool(combatCamera);
    if (isInitialised && isActive) TakeCamera();
}

void MyFollowCamera::OnFixedStep() {
    if (!isInitialised || !isActive || !combatCamera) return;
    TakeCamera();
    if (const auto position = TrackPress()) {
        // In the step that first sees a press, both positions are equal, so the view doesn't jump
        // to the finger.
        const Vec2 delta = *position - std::exchange(press->position, *position);
        if (delta != Vec2(0) && !(isOpenTouchView && press->isClaimed)) OnSwipe(delta);
    }
    if (rotationTarget) TurnPivot();
}

/// Afterwards the camera is the pivot's child, looks at it, and shares its orientation.
void MyFollowCamera::TakeCamera() {
    combatCamera->SetState(CombatCamera::MotionState::Freedom);
    SceneObject& pivot = GetSceneObject();
    SceneObject& camera = combatCamera->GetSceneObject();
    camera.LookAt(pivot.GetPosition());
    if (camera.GetParent() == &pivot && Approximately(camera.GetRotation(), pivot.GetRotation())) return;
    // The camera is detached while the pivot turns, or it would be swung along.
    camera.SetParent(pivot.GetParent());
    pivot.SetRotation(camera.GetRotation());
    camera.SetParent(&pivot);
}

std::optional<Vec2> MyFollowCamera::TrackPress() {
    const auto touches = GetInput().GetTouches();
    if (touches.empty() || touches[0].phase >= TouchPhase::Ended) {
        press.reset();
        return std::nullopt;
    }
    if (!press) press = {touches[0].position, GetClock().RealTime()};
    return touches[0].position;
}

// A claim lasts until the press ends. One that comes later than kClaimTime is ignored, so a drag
// that is under way keeps rotating the camera.
void MyFollowCamera::ClaimPress() {
    // A screen can hear of a press before the next fixed step does.
    if (TrackPress() && GetClock().RealTime() - press->time < kClaimTime) press->isClaimed = true;
}

// Counts from an unfinished target if there is one, so quick swipes add up although the pivot lags
// behind. At a pitch of 44, a deltaPos.y of -8 gives 46, which is clamped to a maxX of 45.
void MyFollowCamera::OnSwipe(const Vec2& deltaPos) {
    // From the present view, since a motion may have turned the camera after the last swipe.
    const Vec3 angles = ToEuler(rotationTarget.value_or(GetSceneObject().GetRotation()));
    const float pitch = CheckAngle(angles.x);
    // A pitch that is outside of the range can only move towards it.
    const float newPitch =
        std::clamp(pitch - deltaPos.y * kDegreesPerPixel, std::min(minX, pitch), std::max(maxX, pitch));
    rotationTarget = FromEuler(newPitch, angles.y + deltaPos.x * kDegreesPerPixel, 0);
}

void MyFollowCamera::TurnPivot() {
    SceneObject& pivot = GetSceneObject();
    // Each step halves the remaining angle: 6 degrees become 3, 1.5, 0.75 and 0.375, and the fifth
    // step sets the target exactly.
    const bool hasArrived = Angle(pivot.GetRotation(), *rotationTarget) <= 0.5f;
    pivot.SetRotation(hasArrived ? *rotationTarget : Lerp(pivot.GetRotation(), *rotationTarget, 0.5f));
    if (hasArrived) rotationTarget.reset();
}

void MyFollowCamera::ResetCameraView() {
    if (!isInitialised || !combatCamera) return;
    // An unfinished turn would carry the view away from the origin again.
    rotationTarget.reset();
    combatCamera->ReturnToOrigin();
    isActive = true;
    TakeCamera();
}

void MyFollowCamera::OnSwipe2Finger(float distance) {
    // Zero means that no pinch is under way, so the first call only records the distance. From 200
    // to 220, the camera moves forward by 1.
    if (oldDistance != 0) Dolly((distance - oldDistance) * 0.05f);
    oldDistance = distance;
}

void MyFollowCamera::Dolly(float distance) {
    if (!followCamera) return;
    SceneObject& camera = followCamera->GetSceneObject();
    camera.Move(camera.GetForward() * distance);
}

}  // namespace game
