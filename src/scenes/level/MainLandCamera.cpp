/*
 * Pans the camera against the finger's movement, so that the ground seems to follow the finger.
 * The touch handlers only store positions, and UpdateGameCamera turns their difference into a
 * step, so several touch events between two updates add up to one drag.
 */
#include "scenes/level/MainLandCamera.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"

namespace game {

DESCRIBE_MEMBERS(MainLandCamera)

constexpr float kPanSpeed = 0.8f;

void MainLandCamera::OnComponentEnable() {
    CameraBase::OnComponentEnable();
    EventManager::AddListener(this, &MainLandCamera::OnTap);
    EventManager::AddListener(this, &MainLandCamera::OnTouchStart);
    EventManager::AddListener(this, &MainLandCamera::OnTouchUpdate);
}

void MainLandCamera::OnComponentDisable() {
    CameraBase::OnComponentDisable();
    EventManager::RemoveListener(this, &MainLandCamera::OnTap);
    EventManager::RemoveListener(this, &MainLandCamera::OnTouchStart);
    EventManager::RemoveListener(this, &MainLandCamera::OnTouchUpdate);
}

void MainLandCamera::OnTap(const TapEvent& event) {
    ClickMeshAt(event.screenPosition);
}

void MainLandCamera::OnTouchStart(const TouchStartEvent& event) {
    // Both positions start at the finger, or the first update would jump by the distance from the
    // previous touch.
    m_initial_touch = event.screenPosition;
    m_next_touch = event.screenPosition;
}

void MainLandCamera::OnTouchUpdate(const TouchUpdateEvent& event) {
    m_next_touch = event.screenPosition;
}

void MainLandCamera::UpdateGameCamera() {
    // The exchange uses up the drag, so a resting finger gives no step. From x = 100 to 90 the
    // drag is 10, which at a delta of 0.05 moves the camera by 0.4.
    const Vec3 drag = std::exchange(m_initial_touch, m_next_touch) - m_next_touch;
    SceneObject& object = GetSceneObject();
    object.SetLocalPosition(object.GetLocalPosition() + Vec3(drag.x, 0, drag.y) * (GetClock().delta * kPanSpeed));
}

}  // namespace game
