/*
 * Keeps the camera's stack of behaviours and folds it into gameCameraPose, which derived cameras
 * use when OnFrame calls UpdateGameCamera. Entries are added at the back, blended from the front,
 * and dropped from the front once a newer one covers them. Pinches, shakes and cinematic events
 * arrive separately: they change the zoom, run a motion on the object, or make OnFrame replace the
 * pose.
 */
#include "characters/cameras/CameraBase.h"

#include "characters/cameras/GlobalCameraData.h"
#include "characters/cinematics/Cinematic.h"
#include "characters/props/MeshClick.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Motion.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/TouchEvents.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(CameraBase, useTransparency, zoomSpeed, zoomDistance)

void CameraBase::OnStarted() {
    OnComponentStart();
    SetFieldOfView();
    SetZoonSpeed();
    mainCamera = Camera::GetMain();
}

void CameraBase::OnComponentEnable() {
    // The blend and the fixed-offset view both start from where the object stands now, so
    // gameCameraPose is valid even before a behaviour is added.
    gameCameraPose = GetPose();
    gameCamera->SetPosition(gameCameraPose.position);
    gameCamera->SetRotation(gameCameraPose.rotation);
    EventManager::AddListener(this, &CameraBase::OnCinematicEvent);
    EventManager::AddListener(this, &CameraBase::OnTwoFingerTouchStartEvent);
    EventManager::AddListener(this, &CameraBase::OnTwoFingerTouchUpdateEvent);
    // A cinematic may have ended while the camera didn't listen.
    isCinematicActive &= Cinematic::IsCinematicActive();
}

void CameraBase::OnComponentDisable() {
    EventManager::RemoveListener(this, &CameraBase::OnCinematicEvent);
    EventManager::RemoveListener(this, &CameraBase::OnTwoFingerTouchStartEvent);
    EventManager::RemoveListener(this, &CameraBase::OnTwoFingerTouchUpdateEvent);
    // Entries don't survive disabling; behaviours must be entered again afterwards.
    runningBehaviors.clear();
}

void CameraBase::OnFrame() {
    // The order sets the priority: each later step overwrites the pose of the one before, so the
    // still camera wins over a cinematic. The game camera is updated even while it is overridden.
    UpdateGameCamera();
    if (isCinematicActive) SetPose(Cinematic::GetCurrentCinematicTransform().value_or(CameraPose()));
    if (stillCameraPose) SetPose(*stillCameraPose);
}

void CameraBase::SetFieldOfView() {
    if (auto* camera = GetSceneObject().Get<Camera>())
        camera->fieldOfView = GlobalCameraData::InstanceOrDefaults().gameCameraFieldsOfView;
}

void CameraBase::SetPose(const CameraPose& pose) {
    GetSceneObject().SetPosition(pose.position);
    GetSceneObject().SetRotation(pose.rotation);
}

void CameraBase::TiltCamera(float tiltDeg) {
    // Multiplying on the right turns the camera about its own right axis, and repeated calls add
    // up until the pose is set anew.
    GetSceneObject().SetRotation(GetSceneObject().GetRotation() * AngleAxis(tiltDeg, worldRight));
}

bool CameraBase::CalculateObjectToCameraXZDir(const SceneObject* target, Vec3& direction) const {
    if (!target) return false;
    // The caller's direction is overwritten even if the normalization then fails; only a null
    // target leaves it untouched.
    direction = GetSceneObject().GetPosition() - target->GetPosition();
    return GameUtils::NormalizeXZ(direction);
}

Quat CameraBase::ApplyGyros(const Quat& rotation) {
    parallaxMonitor.Update();
    return rotation * FromEuler(parallaxMonitor.RotationValue());
}

void CameraBase::UpdateObstacleVisibility(const Vec3& targetPosition) {
    if (!useTransparency || GetGameState() == eGameState::Overworld || !mainCamera) return;
    obstacleFader.Update(*mainCamera, targetPosition);
}

void CameraBase::ClickMeshAt(const Vec3& screenPosition) const {
    const auto* camera = GetSceneObject().Get<Camera>();
    const auto hit = camera ? Cast{.ray = camera->GetScreenRay(Vec2(screenPosition))}.FindFirst() : std::nullopt;
    // Only the first hit counts: if that object has no MeshClick, nothing behind it is clicked.
    if (!hit) return;
    SceneObject& object = hit->collider->GetSceneObject();
    if (auto* click = object.Get<MeshClick>()) click->OnMeshClick(object);
}

// The stack of behaviours

CameraBase::Entry CameraBase::AddNewBehavior(std::shared_ptr<GameCameraBehavior> behavior, CameraLerp* lerp) {
    const GameCameraBehavior* newest = runningBehaviors.empty() ? nullptr : runningBehaviors.back()->behavior.get();
    // Compared with the newest entry only, and before the stack is cleared, so a refused behaviour
    // leaves the stack as it was.
    if (GameCameraBehavior::AreInputParametersEqual(newest, behavior.get())) return nullptr;
    if (BlendedCameraBehavior::IsTransitionImmediate(lerp)) runningBehaviors.clear();
    return runningBehaviors.emplace_back(std::make_shared<BlendedCameraBehavior>(lerp, std::move(behavior)));
}

CameraBase::Entry CameraBase::EnterInteractionCamera(const CameraTargets& targets, GameCameraParams* params,
                                                     CameraLerp* lerp) {
    return AddNewBehavior(std::make_shared<GameCameraBehavior>(targets, params, *this), lerp);
}

void CameraBase::EnterFixedOffsetGameCamera(CameraLerp* lerp) {
    // Cleared before AddNewBehavior compares, so an immediate switch takes effect even if
    // gameCamera is the newest entry already.
    if (BlendedCameraBehavior::IsTransitionImmediate(lerp)) runningBehaviors.clear();
    AddNewBehavior(gameCamera, lerp);
}

std::optional<CameraPose> CameraBase::GetNewestGameCameraBehaviorTransform() const {
    if (runningBehaviors.empty()) return {};
    return runningBehaviors.back()->behavior->GetFraming().CalculatePose();
}

bool CameraBase::IsBlendingIn(int index) const {
    return index >= 0 && index <= GetNewestRunningBehaviorIndex() && !runningBehaviors[index]->IsFullyBlendedIn();
}

void CameraBase::UpdateCameraBehaviors() {
    // The order matters, as each entry blends from the result of those below it. Entries are
    // removed only after all have been blended.
    for (int index = 0; index <= GetNewestRunningBehaviorIndex(); ++index) BlendIn(index);
    RemoveRunningBehaviors();
}

void CameraBase::BlendIn(int index) {
    BlendedCameraBehavior& entry = *runningBehaviors[index];
    // The fixed-offset view is left out, because the concrete camera moves it.
    if (entry.behavior != gameCamera) entry.behavior->Update(*this);
    // The style is chosen once, from this entry and the one below it, and then kept for the rest
    // of the blend.
    if (!entry.HasLerpStyleBeenSet()) {
        const GameCameraBehavior* older = index > 0 ? runningBehaviors[index - 1]->behavior.get() : nullptr;
        entry.lerpStyle = CameraLerp::DetermineBestLerpStyle(older, entry.behavior.get());
    }

    // Full weights are the default, so an entry that isn't blending replaces the result entirely.
    // For the oldest entry this discards the previous frame's blend.
    float position = 1;
    float pitch = 1;
    float yaw = 1;
    if (entry.lerp && NeedSmoothRunningBehavior(index)) {
        const CameraLerp& lerp = *entry.lerp;
        const float progress = NeedCalculateLerp(index) ? entry.CalculateLerpValue() : 1;
        position = Cinematic::Smooth(progress, lerp.dialogueCameraLerpSmoothing, &lerp.animationCurve);
        pitch = Cinematic::Smooth(progress, lerp.pitchLerpSmoothing, &lerp.curvePitchLerp);
        yaw = Cinematic::Smooth(progress, lerp.yawLerpSmoothing, &lerp.curveYawLerp);
    }
    // With A at the bottom, B at 0.5 and C at 0.25, the position goes halfway from A to B, then a
    // quarter of the way from there to C.
    blendedResult =
        CameraFraming::Lerp(blendedResult, entry.behavior->GetFraming(), entry.lerpStyle, position, pitch, yaw);
    // Overwritten by each entry in turn, so the newest one leaves the final pose.
    gameCameraPose = blendedResult.CalculatePose();
}

void CameraBase::RemoveRunningBehaviors() {
    int index = GetNewestRunningBehaviorIndex();
    while (index > 0 && !runningBehaviors[index]->IsFullyBlendedIn()) --index;
    // If entry 2 of 0 to 3 is the newest that is fully blended in, 0 and 1 go and it becomes the
    // oldest. The last remaining entry is never removed here.
    if (index > 0) runningBehaviors.erase(runningBehaviors.begin(), runningBehaviors.begin() + index);
}

// Zoom

std::optional<float>& CameraBase::zoomDistanceMemory() {
    static Global<std::optional<float>> memory;
    return *memory;
}

void CameraBase::SetZoonSpeed() {
    // Without camera data the current zoomSpeed stays in use.
    if (const GlobalCameraData* data = GlobalCameraData::Instance()) zoomSpeed = data->gameCameraZoomSpeed;
}

static float SpanOf(const TwoFingerTouchEvent& event) {
    return glm::distance(event.finger1.screenPosition, event.finger2.screenPosition);
}

void CameraBase::OnTwoFingerTouchStartEvent(const TwoFingerTouchStartEvent& event) {
    initialPinch = SpanOf(event);
    StartPinch();
}

void CameraBase::OnTwoFingerTouchUpdateEvent(const TwoFingerTouchUpdateEvent& event) {
    // Skips the division when the fingers started at the same point or no start was seen.
    if (initialPinch > 0) UpdatePinch(SpanOf(event) / initialPinch);
}

void CameraBase::UpdatePinch(float pinchRatio) {
    // Counted from the zoom at the pinch's start, so updates don't accumulate. From 0.5 with a
    // speed of 0.5, spreading the fingers to a ratio of 1.5 gives 0.25, which is closer.
    zoomDistance = Clamp01(pinchStartDistance + (1 - pinchRatio) * zoomSpeed);
    zoomDistanceMemory() = zoomDistance;
}

// Shakes and cinematics

void CameraBase::StartShake(const Vec3& intensity, float duration) {
    const float sqrMagnitude = glm::dot(intensity, intensity);
    // Strength is compared by squared length, and a tie keeps the running shake: after (0.3, 0.4,
    // 0), a shake of (0, 0.5, 0) is dropped, even if it would last longer.
    if (shaking && sqrMagnitude <= lastShakeSqrMagnitude) return;
    // The old motion has to stop before activeShakeName changes, since it is found by that name.
    EndShake();
    shaking = true;
    lastShakeSqrMagnitude = sqrMagnitude;
    activeShakeName = "cameraShake" + Value(GetClock().time).ToText();
    Shake(GetSceneObject(), intensity, {.seconds = duration, .local = true, .name = activeShakeName});
}

void CameraBase::EndShake() {
    // The exchange clears the flag at once, so a further call does nothing.
    if (std::exchange(shaking, false)) StopMotions(GetSceneObject(), activeShakeName);
}

void CameraBase::OnCinematicEvent(const CinematicEvent& event) {
    // Any event type other than starting counts as the end of the cinematic.
    isCinematicActive = event.type == CinematicEvent::eType::starting;
    if (!isCinematicActive && event.switches.IsTransitionToStillCameraRequired()) EnterStillCamera();
}

void CameraBase::EnterStillCamera() {
    // Takes the object's actual pose, which may come from the cinematic, and not the blended
    // gameCameraPose.
    stillCameraPose = GetPose();
}

}  // namespace game
