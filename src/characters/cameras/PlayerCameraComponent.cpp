/*
 * Drives the game camera from a normal target and, in side views, from a second target placed
 * relative to it. Setting a target or the initial position snaps the camera there, while the
 * per-frame update eases towards the followed point. Dialogue framings are entered on top of this,
 * and the latest entry is kept so that a reset can remove it.
 */
#include "characters/cameras/PlayerCameraComponent.h"

#include "characters/cameras/GlobalCameraData.h"
#include "engine/base/Describe.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"

namespace game {

DESCRIBE_MEMBERS(PlayerCameraComponent)

bool& PlayerCameraComponent::IsUseCameraEffect() {
    static Global<bool> isOn;
    return *isOn;
}

void PlayerCameraComponent::OnComponentStart() {
    Super::OnComponentStart();
    SetViewMode(eViewMode::Normal);
}

void PlayerCameraComponent::SetTargetNormal(SceneObject* target) {
    // Otherwise the old character would stay the current target, and be treated as a side view.
    if (currentTarget == targetNormal) currentTarget = target;
    targetNormal = target;
    if (target) PlaceOn(*target);
}

// A side target may be null: the next update then follows the normal target instead, but the zoom
// stays at 0.
void PlayerCameraComponent::SetViewMode(eViewMode mode) {
    viewMode = mode;
    if (mode == eViewMode::Left || mode == eViewMode::Right) {
        currentTarget = mode == eViewMode::Left ? TargetLeft : TargetRight;
        zoomDistance = 0;
    } else {
        currentTarget = targetNormal;
        // The remembered zoom wins; the tuning's start distance only serves until there is one.
        zoomDistance =
            zoomDistanceMemory().value_or(GlobalCameraData::InstanceOrDefaults().gameCameraStartZoomDistance);
    }
}

void PlayerCameraComponent::SetInitialCameraPosition() {
    currentTarget = targetNormal;
    if (currentTarget) PlaceOn(*currentTarget);
}

// Sets the framing without blending and copies its pose to both the stored game camera pose and
// the camera itself, so the two agree before the next update.
void PlayerCameraComponent::PlaceOn(SceneObject& target) {
    gameCamera->SetTargets({&target});
    gameCamera->SetGameCameraPositionAndRotation(target.GetPosition(), *this);
    gameCameraPose = gameCamera->GetFraming().CalculatePose();
    SetPose(gameCameraPose);
    EnterFixedOffsetGameCamera(nullptr);
}

void PlayerCameraComponent::UpdateGameCamera() {
    if (!currentTarget) currentTarget = targetNormal;
    if (!currentTarget || !targetNormal || shaking) return;

    Vec3 followed = targetNormal->GetPosition();
    // A side target's local position is an offset from the normal target. With the normal target
    // at (10, 0, 5) and an offset of (2, 0, 0), the camera follows (12, 0, 5) plus worldForward.
    if (currentTarget != targetNormal) followed += currentTarget->GetLocalPosition() + worldForward;
    gameCamera->LerpGameCameraToPositionAndRotation(followed, *this);
    UpdateCameraBehaviors();
    // During a cinematic the framing and the behaviors are still updated, but the pose is not
    // applied here, and obstacles are not faded.
    if (isCinematicActive) return;
    ApplyGameCameraPose();
    UpdateObstacleVisibility(targetNormal->GetPosition());
}

void PlayerCameraComponent::EnterNpcCameraMotion(SceneObject* target) {
    if (!IsUseCameraEffect()) return;
    const GlobalCameraData& data = GlobalCameraData::InstanceOrDefaults();
    EnterInteractionCamera({target}, data.FindGameCameraParamsByName("NpcDialogueData"),
                           data.FindGameCameraLerpByName("dialogue lerp"));
    HideMainMenu();
}

CameraBase::Entry PlayerCameraComponent::EnterInteractionCamera(const CameraTargets& targets,
                                                                GameCameraParams* gameCamParams, CameraLerp* lerp) {
    // The entry is kept here rather than handed to the caller, so ResetCameraState can remove it.
    // If the base class adds none, the earlier entry stays.
    if (Entry added = Super::EnterInteractionCamera(targets, gameCamParams, lerp)) curCameraMotion = std::move(added);
    return nullptr;
}

void PlayerCameraComponent::ResetCameraState() {
    ShowMainMenu();
    // Empties the member before the removal, so a repeated reset has no old entry to remove again.
    RemoveThisBehavior(std::exchange(curCameraMotion, nullptr));
}

void PlayerCameraComponent::HideMainMenu() {
    EventManager::Raise(game::HideMainMenu());
}

void PlayerCameraComponent::ShowMainMenu() {
    EventManager::Raise(game::ShowMainMenu());
}

}  // namespace game
