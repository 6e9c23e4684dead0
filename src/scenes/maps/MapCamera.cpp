/*
 * Moves the camera over a map by touch and passes taps on to the meshes. At the start the camera
 * is aimed at the point where the middle of the view meets the bounds object. After that, touch
 * updates set a velocity, which UpdateGameCamera applies in each update and a flick resets to
 * zero.
 */
#include "scenes/maps/MapCamera.h"

#include "characters/props/MeshClick.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/contacts/Cast.h"
#include "scenes/streaming/SceneLoadManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MapCamera, m_camera_bounds)

constexpr float kPanSpeed = 0.8f;

void MapCamera::OnComponentStart() {
    Super::OnComponentStart();
    const auto* camera = GetSceneObject().Get<Camera>();
    // Without a camera, a bounds object or a hit, the pose set up by the base class stays.
    if (!camera || !m_camera_bounds) return;
    const auto hit = Cast{.ray = camera->GetViewportRay(Vec2(0.5f)), .only = m_camera_bounds}.FindFirst();
    if (!hit) return;
    gameCamera->SetGameCameraPositionAndRotation(hit->point, *this);
    // The pose is read back only after the game camera has been placed, so that the stored pose
    // and the one applied here agree.
    gameCameraPose = {gameCamera->GetPosition(), gameCamera->GetRotation()};
    SetPose(gameCameraPose);
}

void MapCamera::OnComponentEnable() {
    Super::OnComponentEnable();
    EventManager::AddListener(this, &MapCamera::OnTap);
    EventManager::AddListener(this, &MapCamera::OnTouchStart);
    EventManager::AddListener(this, &MapCamera::OnTouchUpdate);
    EventManager::AddListener(this, &MapCamera::OnFlick);
    auto* camera = GetSceneObject().Get<Camera>();
    const SceneLoadConfig* config = SceneLoadManager::GetSceneLoadConfig(SceneLoadManager::CurrentStateName());
    // The mask is combined with AND, so layers can only be removed from what the camera draws, not
    // added.
    if (camera && config) camera->cullingMask &= config->GetHideLayerMask();
}

void MapCamera::OnComponentDisable() {
    Super::OnComponentDisable();
    EventManager::RemoveListener(this, &MapCamera::OnTap);
    EventManager::RemoveListener(this, &MapCamera::OnTouchStart);
    EventManager::RemoveListener(this, &MapCamera::OnTouchUpdate);
    EventManager::RemoveListener(this, &MapCamera::OnFlick);
}

void MapCamera::UpdateGameCamera() {
    // The velocity isn't used up here: it acts in each update until a handler changes it. A
    // velocity of 10 at a delta of 0.05 gives a step of 0.4.
    const Vec3 step = Vec3(m_camera_velocity.x, 0, m_camera_velocity.y) * (GetClock().delta * kPanSpeed);
    if (step != Vec3(0)) GetSceneObject().SetLocalPosition(GetSceneObject().GetLocalPosition() + step);
}

void MapCamera::OnTouchUpdate(const TouchUpdateEvent& event) {
    // This is the way since the last event, not divided by time, and points against the finger. An
    // update with an unmoved finger therefore stops the camera.
    m_camera_velocity = m_initial_touch - event.screenPosition;
    m_initial_touch = event.screenPosition;
}

void MapCamera::OnFlick(const FlickEvent&) {
    Debug::Log("FLICK");
    m_camera_velocity = Vec3(0);
}

void MapCamera::OnTap(const TapEvent& event) {
    // The TouchLogic of the map's scene only reports the tap's position.
    if (!event.target) return ClickMeshAt(event.screenPosition);
    // A target that is already known is clicked directly, without a search by screen position. One
    // without a MeshClick ignores the tap.
    if (auto* click = event.target->Get<MeshClick>()) click->OnMeshClick(*event.target);
}

}  // namespace game
