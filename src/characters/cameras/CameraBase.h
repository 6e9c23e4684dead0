#pragma once

#include "characters/cameras/BlendedCameraBehavior.h"
#include "characters/cameras/ObstacleFader.h"
#include "ui/framework/widgets/ParallaxGyroMonitor.h"

namespace game {

struct CinematicEvent;
struct TwoFingerTouchStartEvent;
struct TwoFingerTouchUpdateEvent;

/// Base of the game's cameras, on the same object as the engine's Camera. It blends a stack of behaviours into one
/// pose, which derived cameras apply in UpdateGameCamera; a cinematic or the still camera then overrides that.
class CameraBase : public Component {
    DESCRIBE(CameraBase, Component)
public:
    using BlendedCameraBehavior = game::BlendedCameraBehavior;
    using Entry = std::shared_ptr<BlendedCameraBehavior>;

    /// Fades what hides the player.
    bool useTransparency = true;

    /// The zoom of the last pinch, on any camera.
    static std::optional<float>& zoomDistanceMemory();
    /// From 0 (closest) to 1.
    float GetZoomDistance() const { return zoomDistance; }
    void SetZoomDistance(float distance) { zoomDistance = distance; }
    /// Takes the pinch's sensitivity from the current camera data.
    void SetZoonSpeed();
    void StartPinch() { pinchStartDistance = zoomDistance; }
    /// The ratio of the fingers' distance to that at the start of the pinch.
    void UpdatePinch(float pinchRatio);

    /// Null if the newest behaviour frames the same already. An immediate lerp replaces the whole stack.
    Entry AddNewBehavior(std::shared_ptr<GameCameraBehavior> behavior, CameraLerp* lerp);
    virtual Entry EnterInteractionCamera(const CameraTargets& targets, GameCameraParams* params, CameraLerp* lerp);
    void EnterFixedOffsetGameCamera(CameraLerp* lerp);
    void RemoveThisBehavior(const Entry& entry) { std::erase(runningBehaviors, entry); }
    bool IsCameraTransitioning() const { return runningBehaviors.size() > 1; }
    /// -1 while the stack is empty.
    int GetNewestRunningBehaviorIndex() const { return int(runningBehaviors.size()) - 1; }
    int GetOldestRunningBehaviorIndex() const { return 0; }
    /// Freezes the camera at its current pose permanently.
    void EnterStillCamera();

    /// The blended pose of this frame, whether or not a cinematic overrides it.
    const CameraPose& GetGameCameraTransform() const { return gameCameraPose; }
    const Quat& GetGameCameraOrientation() const { return gameCameraPose.rotation; }
    /// The goal of the blend; empty while the stack is empty.
    std::optional<CameraPose> GetNewestGameCameraBehaviorTransform() const;
    /// The horizontal direction from the target to the camera. False if there is none.
    bool CalculateObjectToCameraXZDir(const SceneObject* target, Vec3& direction) const;
    void TiltCamera(float tiltDeg);

    /// Each call needs a matching EndShake. Until then, only a stronger shake replaces this one.
    void StartShake(const Vec3& intensity, float duration);
    void EndShake();

    /// Blends the stack, oldest first, into the game camera's pose, and removes behaviours that no longer contribute.
    void UpdateCameraBehaviors();
    void UpdateObstacleVisibility(const Vec3& targetPosition);
    /// Adds the phone's tilt to the rotation. Call this once a frame.
    Quat ApplyGyros(const Quat& rotation);

    virtual void SetFieldOfView();
    virtual void SetInitialCameraPosition() {}

    void OnStarted() final;
    void OnEnabled() final { OnComponentEnable(); }
    void OnDisabled() final { OnComponentDisable(); }
    void OnFrame() override;

protected:
    /// Overrides of these three call the base's.
    virtual void OnComponentStart() {}
    virtual void OnComponentEnable();
    virtual void OnComponentDisable();
    virtual void UpdateGameCamera() {}
    /// Removes the behaviours below one that is fully blended in.
    virtual void RemoveRunningBehaviors();
    /// True if the entry blends in over time, and whether that is eased. The oldest has nothing to blend from.
    virtual bool NeedCalculateLerp(int index) const { return index != 0; }
    virtual bool NeedSmoothRunningBehavior(int index) const { return index != 0 && IsBlendingIn(index); }

    bool IsBlendingIn(int index) const;
    CameraPose GetPose() const { return {GetSceneObject().GetPosition(), GetSceneObject().GetRotation()}; }
    void SetPose(const CameraPose& pose);
    /// Puts the camera into the blended pose, with the phone's tilt.
    void ApplyGameCameraPose() { SetPose({gameCameraPose.position, ApplyGyros(gameCameraPose.rotation)}); }
    /// Clicks the MeshClick that lies behind a point of the screen, if any.
    void ClickMeshAt(const Vec3& screenPosition) const;

    /// The fixed-offset view. The concrete camera moves it.
    const std::shared_ptr<GameCameraBehavior> gameCamera = std::make_shared<GameCameraBehavior>();
    /// Ordered from the oldest to the newest.
    std::vector<Entry> runningBehaviors;
    CameraFraming blendedResult;
    CameraPose gameCameraPose;
    float zoomSpeed = 0.5f;
    float zoomDistance = 1;
    bool shaking = false;
    bool isCinematicActive = false;

private:
    void BlendIn(int index);
    void OnCinematicEvent(const CinematicEvent& event);
    void OnTwoFingerTouchStartEvent(const TwoFingerTouchStartEvent& event);
    void OnTwoFingerTouchUpdateEvent(const TwoFingerTouchUpdateEvent& event);

    float pinchStartDistance = 0;
    /// The fingers' distance when the pinch began, in pixels.
    float initialPinch = 0;
    float lastShakeSqrMagnitude = 0;
    std::string activeShakeName;
    std::optional<CameraPose> stillCameraPose;
    Ref<Camera> mainCamera;
    ObstacleFader obstacleFader;
    ParallaxGyroMonitor parallaxMonitor;
};

}  // namespace game
