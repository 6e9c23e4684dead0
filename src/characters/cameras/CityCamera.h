#pragma once

#include "characters/cameras/CameraBase.h"
#include "engine/base/maths/Rect.h"

namespace game {

struct TapEvent;
struct TouchStartEvent;
struct TouchUpdateEvent;

/// The camera of the city. The player drags it and taps buildings, and it flies to the building that is opened.
class CityCamera : public CameraBase {
    DESCRIBE(CityCamera, CameraBase)
public:
    enum class MotionState { Invalid = 0, Idle, Lerping, HangOn, LerpingBack };

    /// The limits of its local x and z.
    Rect cameraRect;
    /// The sphere that IsCameraPosLegal tests.
    Vec3 cameraCenterPos{0};
    float cameraRadius = 0;

    /// Flies to a building's camera target. Only while idle.
    void EnterBuildingCameraMotion(SceneObject* buildingObj);
    /// Flies back to the previous view, or to that of "BuildingDefaultMotion" if there is one. Only while it looks at a
    /// building.
    void EnterDefaultCameraMotion();
    /// Always returns null.
    Entry EnterInteractionCamera(const CameraTargets& targets, GameCameraParams* gameCamParams,
                                 CameraLerp* lerp) override;
    void OnIdleCamera() { motionState = MotionState::Idle; }
    MotionState GetMotionState() const { return motionState; }
    bool IsCameraPosLegal(const Vec3& position) const {
        return glm::distance(position, cameraCenterPos) < cameraRadius;
    }

protected:
    void OnComponentEnable() override;
    void OnComponentDisable() override;
    void UpdateGameCamera() override;
    /// A motion is the only entry of the stack, and blends from where the camera is.
    bool NeedCalculateLerp(int) const override { return true; }
    bool NeedSmoothRunningBehavior(int index) const override { return IsBlendingIn(index); }

private:
    void EnterMotion(std::string_view name, SceneObject* target, MotionState state);
    void EnterFormerView(CameraLerp* lerp);
    void UpdateMotion();
    void UpdateDrag();
    void OnTap(const TapEvent& event);
    void OnTouchStart(const TouchStartEvent& event);
    void OnTouchUpdate(const TouchUpdateEvent& event);

    MotionState motionState = MotionState::Invalid;
    Entry curCameraMotion;
    Ref<SceneObject> curBuilding;
    /// The finger's position at the last drag step, and now.
    Vec2 m_initial_touch{0};
    Vec2 m_next_touch{0};
};

}  // namespace game
