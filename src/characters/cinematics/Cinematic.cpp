/*
 * Plays a timeline of waypoints and computes a camera pose for each frame, which others read
 * through the static getters. Play makes a cinematic the single active one, OnFrame advances it,
 * and Stop ends it when the time is up, the camera is gone or the component is disabled. Time
 * isn't accumulated: it is the clock minus a start time, so seeking and resuming work by shifting
 * that start. Events go out at the start and the end, after the shared state has been updated.
 */
#include "characters/cinematics/Cinematic.h"

#include "characters/cameras/CameraBase.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "shell/events/EventManager.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(CameraWayPoint, isExpanded, wayPointObject, wayPointTarget, lerpInTime, holdTime, lerpOutTime)
DESCRIBE_MEMBERS(Cinematic, switches, cameraLerpSmoothing, animationCurve, cameraSpace, cameraWayPoints, Stop)

static Global<Ref<Cinematic>> activeCinematic;
static Global<Cinematic::ProgressPointDelegate> onProgressPoint;
static Global<bool> isPlayFunctionBlocked;

namespace {

/// Refuses nested starts within a scope, even if a listener throws.
struct PlayBlock {
    PlayBlock() { *isPlayFunctionBlocked = true; }
    ~PlayBlock() { *isPlayFunctionBlocked = false; }
};

}  // namespace

// Starts from the game camera's pose and replaces what the waypoint defines. The position must be
// set before the rotation, which is aimed from it.
CameraPose CameraWayPoint::CalculateTransform(const CameraBase& cameraComponent) const {
    CameraPose pose = cameraComponent.GetGameCameraTransform();
    if (wayPointObject) pose.position = wayPointObject->GetPosition();
    if (wayPointTarget) pose.rotation = LookRotation(Normalize(wayPointTarget->GetPosition() - pose.position));
    return pose;
}

// Maps 0 to 0 and 1 to 1 in the sine-based modes. For 0.25, slowFastSlow gives about 0.15 and
// fastSlow about 0.38. Custom smoothing without a curve is linear.
float Cinematic::Smooth(float value, LerpSmoothing smoothing, const Curve* curve) {
    constexpr float kQuarterTurn = 1.5707964f;
    value = Clamp01(value);
    switch (smoothing) {
        case LerpSmoothing::slowFastSlow: return (std::sin((2 * value - 1) * kQuarterTurn) + 1) / 2;
        case LerpSmoothing::fastSlow: return std::cos((value - 1) * kQuarterTurn);
        case LerpSmoothing::custom: return curve ? curve->Evaluate(value) : value;
        default: return value;
    }
}

Cinematic* Cinematic::GetActiveCinematic() {
    return activeCinematic->Get();
}

std::optional<CameraPose> Cinematic::GetCurrentCinematicTransform() {
    return IsCinematicActive() ? std::optional(GetActiveCinematic()->currentCameraTransform) : std::nullopt;
}

const Cinematic::Switches* Cinematic::GetCurrentCinematicSwitches() {
    return IsCinematicActive() ? &GetActiveCinematic()->switches : nullptr;
}

void Cinematic::PauseSpecifiedCinematic(Cinematic* cinematic) {
    if (cinematic && cinematic->HasCinematicStarted()) cinematic->Pause();
}

void Cinematic::UnpauseSpecifiedCinematic(Cinematic* cinematic) {
    if (cinematic && cinematic->HasCinematicStarted()) cinematic->Unpause();
}

void Cinematic::SearchActiveCinematic(float time) {
    if (IsCinematicActive()) GetActiveCinematic()->Search(time);
}

void Cinematic::AddProgressPointCallback(const ProgressPointDelegate& callback) {
    // Removing it first keeps a callback that is added twice from running twice.
    onProgressPoint->Remove(callback);
    onProgressPoint->Add(callback);
}

void Cinematic::RemoveProgressPointCallback(const ProgressPointDelegate& callback) {
    onProgressPoint->Remove(callback);
}

bool Cinematic::Play(Cinematic* cinematicComp, const SceneObject* localTo) {
    if (!cinematicComp || *isPlayFunctionBlocked) return false;
    // An inactive component is refused since its end is detected in OnFrame.
    if (!cinematicComp->IsActiveAndEnabled()) {
        LogError("The cinematic " + cinematicComp->GetName() + " doesn't play: it is inactive, and would never end");
        return false;
    }
    cinematicComp->CacheCamera();
    if (!cinematicComp->cameraComponent) {
        LogError("The cinematic " + cinematicComp->GetName() + " doesn't play: the main camera has no CameraBase");
        return false;
    }
    // Covers both the stop of the old cinematic and the start of the new one. Both raise events,
    // and a listener that calls Play from there gets false instead of replacing the cinematic
    // halfway.
    const PlayBlock block;
    if (IsCinematicActive()) GetActiveCinematic()->Stop();
    *activeCinematic = cinematicComp;
    cinematicComp->Start(localTo);
    return true;
}

void Cinematic::Start(const SceneObject* localTo) {
    UIHierarchyHelper* ui = switches.ShowSkipButton ? UIHierarchyHelper::Instance() : nullptr;
    if (ui) skipButton = ui->LoadAndPlace("UI/GlobalUI_Elements/UI_SkipButton", eUIType::Dynamic, ScreenSide::Bottom);
    pauseTime.reset();
    // The rig has to be moved before the first pose is calculated, so that waypoints attached to
    // it are read at their new places.
    if (localTo && cameraSpace != Space::worldSpace) GetSceneObject().SetPosition(localTo->GetPosition());
    if (localTo && cameraSpace == Space::objectPositionOrientationSpace)
        GetSceneObject().SetRotation(localTo->GetRotation());
    cinematicStartTime = GetTime();
    // Needs the start time set above. Done before the event, so listeners already get the first
    // pose and not one left from an earlier run.
    CalculateCameraTransform();
    EventManager::Raise(CinematicEvent{.type = CinematicEvent::eType::starting, .switches = switches});
}

void Cinematic::Stop() {
    // Also makes nested calls harmless: the active cinematic is cleared before the event, so a
    // listener that calls Stop again returns here.
    if (!HasCinematicStarted()) return;
    Destroy(std::exchange(skipButton, nullptr).Get());
    *activeCinematic = nullptr;
    pauseTime.reset();
    EventManager::Raise(CinematicEvent{.type = CinematicEvent::eType::ending, .switches = switches});
    (*onProgressPoint)();
}

void Cinematic::Pause() {
    // A second pause keeps the time of the first.
    if (!IsPaused()) pauseTime = GetCinematicCurrentTime();
}

void Cinematic::Unpause() {
    // Moves the start time forward by the length of the pause. If it started at 100 and was paused
    // at 103, unpausing at 110 sets the start to 107, and the timeline goes on at 3.
    if (IsPaused()) Search(*pauseTime);
    pauseTime.reset();
}

void Cinematic::Search(float time) {
    // The range is tested in this negated form so that NaN is rejected too.
    if (!HasCinematicStarted() || !(time >= 0 && time <= CalculateCinematicLength())) return;
    // Both values must change, as the current time is the smaller of the two. Seeking from 3 to 5
    // while paused would otherwise still give 3.
    if (IsPaused()) pauseTime = time;
    cinematicStartTime = GetTime() - time;
}

double Cinematic::GetTime() {
    return GetClock().time;
}

float Cinematic::GetCinematicCurrentTime() const {
    const float elapsed = float(GetTime() - cinematicStartTime);
    return std::min(elapsed, pauseTime.value_or(elapsed));
}

// Only the last waypoint's blend out counts. Two waypoints with 1 second in, 2 seconds of hold and
// 1 second out last 1 + 2 + 1 + 2 + 1 = 7 seconds.
float Cinematic::CalculateCinematicLength() const {
    float length = 0;
    for (const CameraWayPoint& wayPoint : cameraWayPoints) length += wayPoint.lerpInTime + wayPoint.holdTime;
    return cameraWayPoints.empty() ? 0 : length + cameraWayPoints.back().lerpOutTime;
}

void Cinematic::OnFrame() {
    // Runs for inactive cinematics too; for them Stop returns at once.
    if (IsCinematicPlaying() && cameraComponent) CalculateCameraTransform();
    else Stop();
}

void Cinematic::CacheCamera() {
    const Camera* camera = Camera::GetMain();
    // A camera found once is kept while it exists, even if another becomes the main camera.
    if (!cameraComponent && camera) cameraComponent = camera->GetSceneObject().Get<CameraBase>();
}

// Walks the timeline until the current time falls into a blend or a hold. Take A with 1 second in
// and 2 of hold, then B with 1 in, no hold and 1 out. Time 0.5 gives game camera to A, 2 gives A
// to A, 3.5 gives A to B from 3 to 4, and 4.5 gives B to game camera. A hold of zero length is
// never returned.
Cinematic::Segment Cinematic::CalculateFromAndToWayPoint() const {
    const float time = GetCinematicCurrentTime();
    const CameraWayPoint* previous = nullptr;
    float departure = 0;
    for (const CameraWayPoint& wayPoint : cameraWayPoints) {
        const float arrival = departure + wayPoint.lerpInTime;
        if (time < arrival) return {previous, &wayPoint, departure, arrival};
        departure = arrival + wayPoint.holdTime;
        if (time < departure) return {&wayPoint, &wayPoint, arrival, departure};
        previous = &wayPoint;
    }
    // Without waypoints both ends are null, which yields the game camera's own pose.
    return previous ? Segment{previous, nullptr, departure, departure + previous->lerpOutTime} : Segment();
}

void Cinematic::CalculateCameraTransform() {
    const auto poseOf = [this](const CameraWayPoint* wayPoint) {
        // Poses are read anew each time, so a blend back ends at where the game camera is now, not
        // where it was at the start.
        return wayPoint ? wayPoint->CalculateTransform(*cameraComponent) : cameraComponent->GetGameCameraTransform();
    };
    const Segment segment = CalculateFromAndToWayPoint();
    const float length = segment.toTime - segment.fromTime;
    // Segments of almost no length stay at their first pose, which avoids a division by zero. In a
    // segment from 3 to 4, time 3.5 gives 0.5.
    const float progress = length > 0.0001f ? (GetCinematicCurrentTime() - segment.fromTime) / length : 0;
    const float factor = Smooth(progress, cameraLerpSmoothing, &animationCurve);
    const CameraPose from = poseOf(segment.from);
    const CameraPose to = poseOf(segment.to);
    currentCameraTransform = {Lerp(from.position, to.position, factor), Slerp(from.rotation, to.rotation, factor)};
}

}  // namespace game
