/*
 * Moves the battle's camera between an idle path along waypoints and motions that blend towards
 * targets. In Idle, UpdateIdle leads the camera back to the nearest waypoint and then runs passes
 * to and fro. In Lerping, the running behaviours set the pose until none is left, and OnIdleCamera
 * goes back to Idle. Battle events enter or leave named views, which are looked up by motion name
 * in the global camera data. Lerps and parameters made for one motion are kept in ownAssets until
 * the camera idles, is disabled or is destroyed.
 */
#include "combat/camera/CombatCamera.h"

#include "characters/cameras/GlobalCameraData.h"
#include "characters/cinematics/Cinematic.h"
#include "characters/props/MeshClick.h"
#include "combat/camera/MyFollowCamera.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/events/ShowQtePanelEvent.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/CameraShake.h"
#include "engine/ui/motion/Path.h"
#include "render/settings/RenderSettingsManager.h"
#include "shell/boot/GameEngine.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CombatCamera, m_lookat_locator, m_skill_select_lookat_locator, m_qte_lookat_locator,
                 m_teams_spawn_lookat_locator, m_teams_victory_lookat_locator, waypointObjects, m_camera_idle_lerp_time,
                 m_cameraLerpBackTime, m_cameraLerpBackSmooting, m_cameraLerpBackAnimationCurve, m_showSkillCameraData,
                 m_showQteCameraData, m_battleResultCameraData, m_teamsSpawnCameraData, battleOverRenderSettings,
                 m_bossBattleViewPos, m_bossScale, m_bossCameraInTestMode, m_enablePlayerOrChallengerMotion,
                 m_enableOpponentMotion)

static const CameraMotion* FindMotion(const std::string& name) {
    const auto* motions = GlobalCameraMotionData::Instance();
    return motions ? motions->GetCameraMotion(name) : nullptr;
}

static CameraLerp& CopyEasing(const CameraLerp* original) {
    // dialogueCameraLerpTime and hangonTime aren't copied; the caller sets them. Without an
    // original the copy keeps the values from Create.
    CameraLerp& copy = CameraLerp::Create();
    if (!original) return copy;
    copy.lerpStyle = original->lerpStyle;
    copy.dialogueCameraLerpSmoothing = original->dialogueCameraLerpSmoothing;
    copy.pitchLerpSmoothing = original->pitchLerpSmoothing;
    copy.yawLerpSmoothing = original->yawLerpSmoothing;
    copy.animationCurve = original->animationCurve;
    copy.curvePitchLerp = original->curvePitchLerp;
    copy.curveYawLerp = original->curveYawLerp;
    return copy;
}

CombatCamera* CombatCamera::GetMain() {
    const Camera* camera = Camera::GetMain();
    return camera ? camera->GetSceneObject().Get<CombatCamera>() : nullptr;
}

bool& CombatCamera::isBoss() {
    static Global<bool> isRequested(Lifetime::Account);
    return *isRequested;
}

void CombatCamera::OnCreated() {
    std::erase(waypointObjects, nullptr);
    // Comes before the scaling below, so a position set for a boss is scaled too.
    SetBossCameraView();
    // The path is laid out for 16:9; a narrower screen needs more distance.
    const auto* camera = GetSceneObject().Get<Camera>();
    // At 16:9 the factor is 1, and at 1.6 it is about 1.11. A still narrower screen, or no camera,
    // also gets 1.11, while an aspect of 2 brings the waypoints closer with about 0.89.
    const float widening = 16.f / 9 / std::max(1.6f, camera ? camera->GetAspect() : 0);
    for (const Ref<SceneObject>& waypoint : waypointObjects)
        waypoint->SetLocalPosition(waypoint->GetLocalPosition() * widening);
    GetSceneObject().GetOrAdd<CameraShake>();
}

void CombatCamera::SetBossCameraView() {
    const bool isTest = m_bossCameraInTestMode && !GameEngine::IsAvailable();
    // The request is used up here, even if test mode alone would do, so it holds for one camera
    // only.
    if (!std::exchange(isBoss(), false) && !isTest) return;
    for (const Ref<SceneObject>& waypoint : waypointObjects) {
        if (m_bossBattleViewPos) waypoint->SetPosition(m_bossBattleViewPos->GetPosition());
    }
    // Climbs from the camera's parent and scales the first Geometry it finds, which belongs to the
    // nearest ancestor that has one.
    for (const SceneObject* above = GetSceneObject().GetParent(); above; above = above->GetParent()) {
        if (SceneObject* geometry = above->FindPath("Geometry")) return geometry->SetLocalScale(m_bossScale);
    }
    Debug::LogError("m_geometry == null");
}

void CombatCamera::OnComponentStart() {
    Super::OnComponentStart();
    if (waypointObjects.empty()) Debug::LogError("[CombatCamera]No waypoint objects defined!");
    const Vec3 start = waypointObjects.empty() ? GetPose().position : waypointObjects[0]->GetPosition();
    origin = gameCameraPose = {start, LookFrom(start)};
    ReturnToOrigin();
    if (m_lookat_locator) gameCamera->SetGameCameraPositionAndRotation(m_lookat_locator->GetPosition(), *this);
    SetState(MotionState::Idle);
    DisableBlurEffect();
    // Until this is set, enabling doesn't start the idle path and disabling doesn't return to
    // origin, which gets its value above.
    hasStarted = true;
}

void CombatCamera::OnComponentEnable() {
    Super::OnComponentEnable();
    EventManager::AddListener(this, &CombatCamera::OnTapEvent);
    EventManager::AddListener(this, &CombatCamera::OnTeamsSpawnListener);
    EventManager::AddListener(this, &CombatCamera::OnTeamsVictoryListener);
    if (hasStarted) SetState(MotionState::Idle);
}

void CombatCamera::OnComponentDisable() {
    Super::OnComponentDisable();
    EventManager::RemoveListener(this, &CombatCamera::OnTapEvent);
    EventManager::RemoveListener(this, &CombatCamera::OnTeamsSpawnListener);
    EventManager::RemoveListener(this, &CombatCamera::OnTeamsVictoryListener);
    if (hasStarted) ReturnToOrigin();
    SetState(MotionState::Invalid);
    DestroyOwnAssets();
    DisableBlurEffect();
}

void CombatCamera::OnDestroyed() {
    DestroyOwnAssets();
}

void CombatCamera::DestroyOwnAssets() {
    // The list is emptied before the loop, so a destruction that follows disabling finds nothing
    // to destroy twice.
    for (const Ref<Object>& asset : std::exchange(ownAssets, {})) Destroy(asset.Get());
}

void CombatCamera::SetFieldOfView() {
    if (auto* camera = GetSceneObject().Get<Camera>()) camera->fieldOfView = 55;
}

void CombatCamera::SetState(MotionState value) {
    // Setting Idle again while idle keeps the pass going. Leaving it drops the pass and the
    // return, so that the next idling starts from wherever the camera is then.
    const bool leavesIdle = state == MotionState::Idle && value != MotionState::Idle;
    state = value;
    if (!leavesIdle) return;
    idlePass.Stop();
    returning.reset();
}

void CombatCamera::UpdateGameCamera() {
    if (state == MotionState::Idle) return UpdateIdle();
    if (state != MotionState::Lerping) return;
    if (runningBehaviors.empty()) return OnIdleCamera();
    UpdateCameraBehaviors();
    if (!isCinematicActive) ApplyGameCameraPose();
}

// The idle path

void CombatCamera::UpdateIdle() {
    if (waypointObjects.empty()) return;
    // One of three stages runs each frame: a running pass only needs the view turned to the
    // look-at point, a return is carried on, and with neither of them a return begins from the
    // present pose.
    if (idlePass.IsRunning()) {
        GetSceneObject().SetRotation(LookFrom(GetPose().position));
        MyFollowCamera::SetActive(true);
    } else if (returning) {
        ContinueReturn();
    } else {
        returning = {GetClock().RealTime(), FindNearestWaypoint(), GetPose()};
    }
}

void CombatCamera::ContinueReturn() {
    const Return way = *returning;
    const auto elapsed = float(GetClock().RealTime() - way.startTime);
    // A return time of zero arrives at once, which also avoids dividing by it.
    const bool hasArrived = elapsed >= m_cameraLerpBackTime;
    const float share = hasArrived ? 1
                                   : Cinematic::Smooth(elapsed / m_cameraLerpBackTime, m_cameraLerpBackSmooting,
                                                       &m_cameraLerpBackAnimationCurve);
    const Vec3 goal = waypointObjects[way.waypoint]->GetPosition();
    SetPose({Lerp(way.from.position, goal, share), Lerp(way.from.rotation, LookFrom(goal), share)});
    if (!hasArrived) return;
    returning.reset();
    // With four waypoints, arriving at the last, number 3, starts a backward pass over all four.
    // Arriving at number 1 starts a forward pass that skips one and covers 1, 2 and 3 in three
    // quarters of m_camera_idle_lerp_time.
    const bool isAtTheEnd = way.waypoint > 0 && way.waypoint + 1 == waypointObjects.size();
    if (isAtTheEnd) StartPass(false);
    else StartPass(true, way.waypoint);
}

/// Always to the end of the path: turning round halfway would be a leap.
void CombatCamera::StartPass(bool isForward, size_t skippedWaypoints) {
    std::vector<Vec3> points;
    for (const Ref<SceneObject>& waypoint : waypointObjects) points.push_back(waypoint->GetPosition());
    if (!isForward) std::ranges::reverse(points);
    points.erase(points.begin(), points.begin() + skippedWaypoints);
    const float seconds = m_camera_idle_lerp_time * float(points.size()) / float(waypointObjects.size());
    // Happens with a single waypoint; the doubled point gives the path a start and an end.
    if (points.size() == 1) points.push_back(points[0]);
    // Each pass starts the next one in the other direction, without skipping waypoints, until it
    // is stopped.
    const auto turnRound = [this, isForward] { StartPass(!isForward); };
    idlePass =
        MoveAlong(GetSceneObject(), Path(std::move(points)), {.seconds = seconds, .onFinished = {this, turnRound}});
}

size_t CombatCamera::FindNearestWaypoint() const {
    const auto distance = [&](const Ref<SceneObject>& waypoint) {
        return glm::distance(waypoint->GetPosition(), GetPose().position);
    };
    return std::ranges::min_element(waypointObjects, {}, distance) - waypointObjects.begin();
}

Quat CombatCamera::LookFrom(const Vec3& position) const {
    return m_lookat_locator ? LookRotation(Normalize(m_lookat_locator->GetPosition() - position)) : GetPose().rotation;
}

// Motions

CameraBase::Entry CombatCamera::EnterInteractionCamera(const CameraTargets& targets, GameCameraParams* params,
                                                       CameraLerp* lerp) {
    Super::EnterInteractionCamera(targets, params, lerp);
    // The blend starts from the present view: the pose is taken over, and blendedResult describes
    // it as look-at point, rotation and distance. Otherwise the motion would start from values
    // left by an earlier one.
    gameCameraPose = GetPose();
    if (m_lookat_locator) {
        const Vec3 lookAt = m_lookat_locator->GetPosition();
        blendedResult = {lookAt, LookFrom(gameCameraPose.position), glm::distance(gameCameraPose.position, lookAt)};
    }
    SetState(MotionState::Lerping);
    return nullptr;
}

void CombatCamera::PlayMotion(const CameraTargets& targets, GameCameraParams* params, CameraLerp* lerp) {
    MyFollowCamera::SetActive(false);
    EnterInteractionCamera(targets, params, lerp);
}

void CombatCamera::BlendCurrentCamera(const CameraTargets& targets, float distOffset, float pitchOffset,
                                      float yawOffset, float heightOffset, CameraLerp* lerp) {
    // Taken over before the check, so that the lerp is destroyed later even if there are no
    // targets.
    ownAssets.push_back(lerp);
    if (targets.empty()) return;
    GameCameraParams& params = GameCameraParams::Create();
    ownAssets.push_back(&params);
    // The offset is relative to the present distance: 6 from the targets' centre with a distOffset
    // of -1 gives 5. Pitch, yaw and height are passed on as they are.
    params.distance =
        glm::distance(GetPose().position, GameUtils::CalculateBoundsWithOffset(targets).centre) + distOffset;
    params.pitch = pitchOffset;
    params.yawOffset = yawOffset;
    params.heightOffset = heightOffset;
    EnterInteractionCamera(targets, &params, lerp);
}

void CombatCamera::RemoveRunningBehaviors() {
    // If 3 is the newest index, 3 and 2 are still blending and 1 is fully in, then 0 and 1 are
    // erased. With none fully in, finished ends at -1 and nothing is erased.
    int finished = GetNewestRunningBehaviorIndex();
    while (finished >= 0 && !runningBehaviors[finished]->IsFullyBlendedIn()) --finished;
    runningBehaviors.erase(runningBehaviors.begin(), runningBehaviors.begin() + (finished + 1));
}

void CombatCamera::OnIdleCamera() {
    SetState(MotionState::Idle);
    // The behaviours go before the lerps and parameters that they were started with.
    runningBehaviors.clear();
    DestroyOwnAssets();
}

void CombatCamera::CheckUnregisterTarget(const SceneObject* target) {
    // If this takes the last behaviour of a motion, the next update goes back to idle.
    std::erase_if(runningBehaviors, [&](const Entry& entry) { return entry->behavior->IsFocusingTarget(target); });
}

// Named views

void CombatCamera::EnterView(const std::string& motionName, const Ref<SceneObject>& target) {
    const CameraMotion* motion = FindMotion(motionName);
    if (motion && target)
        EnterInteractionCamera({target}, motion->GetGameCameraParams(), motion->cameraLerpOverride.Get());
}

void CombatCamera::LeaveView(const std::string& motionName) {
    const CameraMotion* motion = FindMotion(motionName);
    // EnterView passes the motion's own lerp, so that pointer tells which entries belong to the
    // view.
    if (motion)
        std::erase_if(runningBehaviors, [&](const Entry& entry) { return entry->lerp == motion->cameraLerpOverride; });
}

void CombatCamera::ClearMotions() {
    // Only the camera's own: whatever else moves, such as the HUD's portraits, has to arrive.
    StopMotions(GetSceneObject());
    runningBehaviors.clear();
}

void CombatCamera::OnTeamsSpawnListener(const CombatTeamsSpawnEvent& event) {
    if (!m_teams_spawn_lookat_locator || !FindMotion(m_teamsSpawnCameraData)) return;
    // Without Spawned the event begins the entrance view; with it, the view is left.
    if (event.Spawned) return LeaveView(m_teamsSpawnCameraData);
    ClearMotions();
    EnterView(m_teamsSpawnCameraData, m_teams_spawn_lookat_locator);
}

void CombatCamera::OnTeamsVictoryListener(const CombatTeamsVictoryEvent&) {
    const CameraMotion* motion = FindMotion(m_teamsSpawnCameraData);
    if (!m_teams_victory_lookat_locator || !motion) return;
    SceneObject& locator = *m_teams_victory_lookat_locator;
    locator.SetLocalPosition({locator.GetLocalPosition().x, -0.8f, locator.GetLocalPosition().z});
    ClearMotions();

    if (!motion->GetGameCameraParams()) Debug::LogError("OnTeamsVictoryListener gameCameraParams is null");
    if (!motion->cameraLerpOverride) Debug::LogError("OnTeamsVictoryListener motion_lerp is null");
    // A copy, since the entrances of later battles share the motion's own lerp.
    CameraLerp& lerp = CopyEasing(motion->cameraLerpOverride.Get());
    ownAssets.push_back(&lerp);
    lerp.dialogueCameraLerpTime = 5;
    lerp.hangonTime = 2147483648.f;
    // LeaveView can't end this view, since it looks for the motion's own lerp and this entry has
    // the copy.
    EnterInteractionCamera({&locator}, motion->GetGameCameraParams(), &lerp);
}

void CombatCamera::OnShowSkillPanelListner(const CombatShowSkillPanelEvent& evt) {
    Debug::Log("[CombatCamera]OnShowSkillPanelListner");
    if (!evt.IsSkillPanelShown) return LeaveView(m_showSkillCameraData);
    // Without the motion nothing would replace the running behaviours, so they stay.
    if (FindMotion(m_showSkillCameraData)) runningBehaviors.clear();
    EnterView(m_showSkillCameraData, m_skill_select_lookat_locator);
}

void CombatCamera::OnShowQtePanelListner(const ShowQtePanelEvent& evt) {
    constexpr int32_t kLastSkill = 4;
    Debug::Log("[CombatCamera]OnShowQtePanelListner");
    // Closing the panel after an earlier skill keeps the view: with SkillIndex 2 the camera stays,
    // and with 4 it leaves.
    if (evt.IsQtePanelShown) EnterView(m_showQteCameraData, m_qte_lookat_locator);
    else if (evt.SkillIndex == kLastSkill) LeaveView(m_showQteCameraData);
}

void CombatCamera::SwitchToBattleResultCamera() {
    Debug::Log("[CombatCamera]SwitchToBattleResultCamera");
    // The blur is switched off only if there is a motion for the result view.
    if (FindMotion(m_battleResultCameraData)) DisableBlurEffect();
    EnterView(m_battleResultCameraData, m_skill_select_lookat_locator);
}

void CombatCamera::EnableBlurEffect() {
    auto* looks = RenderSettingsManager::Instance();
    if (looks && !battleOverRenderSettings.empty()) looks->SetActiveRenderSettings(battleOverRenderSettings);
}

void CombatCamera::DisableBlurEffect() {
    auto* looks = RenderSettingsManager::Instance();
    if (looks && !looks->defaultSettings.empty()) looks->SetActiveRenderSettings(looks->defaultSettings);
}

void CombatCamera::OnTapEvent(const TapEvent& event) {
    // The target itself must have the MeshClick; its parents aren't searched.
    if (auto* click = event.target ? event.target->Get<MeshClick>() : nullptr) click->OnMeshClick(*event.target);
}

}  // namespace game
