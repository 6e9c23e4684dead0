/*
 * Moves the city's camera by a small state machine. While idle, it pans with the finger; the touch
 * handlers only record positions, and UpdateGameCamera applies the difference. Entering a building
 * adds a behaviour and blends from the present view into it; once that is done the camera holds
 * still until the flight back, which ends in the idle state again. A finished behaviour is
 * removed, so each motion starts with its own entry.
 */
#include "characters/cameras/CityCamera.h"

#include "characters/cameras/GlobalCameraData.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"

namespace game {

DESCRIBE_MEMBERS(CityCamera, cameraRect, cameraCenterPos, cameraRadius)

void CityCamera::OnComponentEnable() {
    Super::OnComponentEnable();
    EventManager::AddListener(this, &CityCamera::OnTap);
    EventManager::AddListener(this, &CityCamera::OnTouchStart);
    EventManager::AddListener(this, &CityCamera::OnTouchUpdate);
    motionState = MotionState::Idle;
}

void CityCamera::OnComponentDisable() {
    Super::OnComponentDisable();
    EventManager::RemoveListener(this, &CityCamera::OnTap);
    EventManager::RemoveListener(this, &CityCamera::OnTouchStart);
    EventManager::RemoveListener(this, &CityCamera::OnTouchUpdate);
    // Neither Enter method starts from this state, and UpdateGameCamera does nothing in it.
    motionState = MotionState::Invalid;
}

void CityCamera::EnterBuildingCameraMotion(SceneObject* buildingObj) {
    if (motionState != MotionState::Idle) return;
    // The view to return to.
    gameCamera->SetRotation(GetPose().rotation);
    gameCamera->SetPosition(GetPose().position);
    curBuilding = buildingObj;
    EnterMotion("BuildingMotion", buildingObj, MotionState::Lerping);
}

void CityCamera::EnterDefaultCameraMotion() {
    if (motionState != MotionState::HangOn) return;
    // The way back aims at the parent of the object that the way in aimed at. Without one the
    // target is null, and the starting look-at point is the origin.
    EnterMotion("BuildingDefaultMotion", curBuilding ? curBuilding->GetParent() : nullptr, MotionState::LerpingBack);
}

void CityCamera::EnterMotion(std::string_view name, SceneObject* target, MotionState state) {
    const GlobalCameraMotionData* motions = GlobalCameraMotionData::Instance();
    const CameraMotion* motion = motions ? motions->GetCameraMotion(name) : nullptr;
    if (!motion) {
        LogError(Format("There is no camera motion \"{0}\"; {1} stays where it is", std::string(name), GetName()));
        // Going idle lets the player drag again; staying in HangOn would leave the camera stuck.
        return OnIdleCamera();
    }
    CameraLerp* lerp = motion->cameraLerpOverride.Get();
    // A motion without camera parameters stands for the view that was stored when the building was
    // entered.
    if (motion->camera) EnterInteractionCamera({target}, motion->GetGameCameraParams(), lerp);
    else EnterFormerView(lerp);
    motionState = state;
}

void CityCamera::EnterFormerView(CameraLerp* lerp) {
    curCameraMotion = AddNewBehavior(gameCamera, lerp);
    gameCameraPose = GetPose();
    // The start of the blend: a look-at point 1 ahead at a distance of 1 makes CalculatePosition
    // return the present position.
    blendedResult = {gameCameraPose.position + gameCameraPose.rotation * worldForward, gameCameraPose.rotation, 1};
}

CameraBase::Entry CityCamera::EnterInteractionCamera(const CameraTargets& targets, GameCameraParams* gameCamParams,
                                                     CameraLerp* lerp) {
    Super::EnterInteractionCamera(targets, gameCamParams, lerp);
    curCameraMotion = runningBehaviors.back();
    gameCameraPose = GetPose();
    const Vec3 lookAt = !targets.empty() && targets[0] ? targets[0]->GetPosition() : Vec3(0);
    const Vec3 sight = lookAt - gameCameraPose.position;
    // Keeps the present position as the start of the blend but turns the view to the target. From
    // (0, 10, 0) to a target at the origin, the distance is 10.
    blendedResult = {lookAt, LookRotation(Normalize(sight)), glm::length(sight)};
    return nullptr;
}

void CityCamera::UpdateGameCamera() {
    // In HangOn and Invalid the camera stays where it is.
    if (motionState == MotionState::Idle) UpdateDrag();
    else if (motionState == MotionState::Lerping || motionState == MotionState::LerpingBack) UpdateMotion();
}

void CityCamera::UpdateMotion() {
    if (runningBehaviors.empty()) return;
    UpdateCameraBehaviors();
    ApplyGameCameraPose();
    if (!curCameraMotion->IsFullyBlendedIn()) return;
    motionState = motionState == MotionState::Lerping ? MotionState::HangOn : MotionState::Idle;
    // The pose has been applied, so the behaviour can go in both directions of flight. The
    // exchange clears the member, so that no finished entry is kept.
    RemoveThisBehavior(std::exchange(curCameraMotion, nullptr));
}

/// The intersection of the ray through a screen position with the plane y = 0; empty if the ray is horizontal.
static std::optional<Vec3> FindGroundPoint(const Camera& camera, const Vec2& pixels) {
    const Ray ray = camera.GetScreenRay(pixels);
    // Also keeps the division below away from 0.
    if (std::abs(ray.direction.y) < 1e-4f) return {};
    // From a height of 10 straight down, the direction's y is -1 and the ray reaches the ground
    // after 10. The product sets y to exactly 0.
    return ray.GetPoint(-ray.origin.y / ray.direction.y) * Vec3(1, 0, 1);
}

void CityCamera::UpdateDrag() {
    // The old position minus the new one, so the camera moves against the finger and the ground
    // follows it: from x = 100 to 120 gives -20. The exchange makes the present position the start
    // of the next step, and a resting finger gives 0.
    const Vec2 delta = std::exchange(m_initial_touch, m_next_touch) - m_next_touch;
    SceneObject& object = GetSceneObject();
    const auto* camera = object.Get<Camera>();
    if (delta == Vec2(0) || !camera) return;
    // Both points are measured from pixel (0, 0), so the step depends on how far the finger moved
    // and not on where it is.
    const auto from = FindGroundPoint(*camera, Vec2(0));
    const auto to = FindGroundPoint(*camera, delta);
    if (!from || !to) return;

    object.Move(*to - *from);
    const Vec3 local = object.GetLocalPosition();
    // The move is in world space but the limits are local, so the clamp follows the move. The
    // height is kept.
    const Vec2 inside = glm::clamp(Vec2(local.x, local.z), cameraRect.Min(), cameraRect.Max());
    object.SetLocalPosition({inside.x, local.y, inside.y});
}

void CityCamera::OnTap(const TapEvent& event) {
    ClickMeshAt(event.screenPosition);
}

void CityCamera::OnTouchStart(const TouchStartEvent& event) {
    m_initial_touch = Vec2(event.screenPosition);
    // Both are set, or the jump from the last touch to this one would count as a drag.
    m_next_touch = m_initial_touch;
}

void CityCamera::OnTouchUpdate(const TouchUpdateEvent& event) {
    // Several updates between two drag steps merge into one, from the last step to the newest
    // position.
    m_next_touch = Vec2(event.screenPosition);
}

}  // namespace game
