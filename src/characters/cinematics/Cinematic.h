#pragma once

#include "characters/cameras/CameraFraming.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/StoryEvents.h"

namespace game {

class CameraBase;

/// What a cinematic's rig copies from the object at which it is played.
ENUM(CinematicSpace, worldSpace = 0, objectPositionSpace, objectPositionOrientationSpace)

/// A stop on a cinematic's flight. Times are in seconds.
struct CameraWayPoint {
    DESCRIBE_RECORD(CameraWayPoint)

    bool isExpanded = false;
    /// The position of the camera; if null, that of the game camera.
    Ref<SceneObject> wayPointObject;
    /// The target that the camera looks at; if null, the camera has the game camera's rotation.
    Ref<SceneObject> wayPointTarget;
    float lerpInTime = 1;
    float holdTime = 0;
    /// The duration of the blend back to the game camera; only used for the last waypoint.
    float lerpOutTime = 1;

    CameraPose CalculateTransform(const CameraBase& cameraComponent) const;
};

/// Takes the main camera from the game camera, flies it through waypoints and hands it back. One is active at a time;
/// it raises a CinematicEvent when it starts and when it ends.
class Cinematic : public Component {
    DESCRIBE(Cinematic, Component)
public:
    using Switches = CinematicSwitches;
    using Space = CinematicSpace;
    using CameraWayPoint = game::CameraWayPoint;
    using PosAndQuat = CameraPose;
    using ProgressPointDelegate = Delegate<void()>;

    Switches switches;
    LerpSmoothing cameraLerpSmoothing = LerpSmoothing::slowFastSlow;
    /// For `custom` smoothing.
    Curve animationCurve = Curve::Linear(0, 0, 1, 1);
    Space cameraSpace = Space::worldSpace;
    std::vector<CameraWayPoint> cameraWayPoints;

    /// Stops the active cinematic and starts this one. False if it is null, if another start is in progress, or if the
    /// main camera has no CameraBase.
    static bool Play(Cinematic* cinematicComp, const SceneObject* localTo = nullptr);
    /// Null while none plays.
    static Cinematic* GetActiveCinematic();
    static bool IsCinematicActive() { return GetActiveCinematic() != nullptr; }
    static std::optional<CameraPose> GetCurrentCinematicTransform();
    static const Switches* GetCurrentCinematicSwitches();
    static void PauseActiveCinematic() { PauseSpecifiedCinematic(GetActiveCinematic()); }
    static void UnpauseActiveCinematic() { UnpauseSpecifiedCinematic(GetActiveCinematic()); }
    /// Only if it is the active one.
    static void PauseSpecifiedCinematic(Cinematic* cinematic);
    static void UnpauseSpecifiedCinematic(Cinematic* cinematic);
    static void SearchActiveCinematic(float time);
    static bool IsActiveCinematicPaused() { return IsCinematicActive() && GetActiveCinematic()->IsPaused(); }
    /// The callbacks run whenever the active cinematic stops. Adding one twice has no effect.
    static void AddProgressPointCallback(const ProgressPointDelegate& callback);
    static void RemoveProgressPointCallback(const ProgressPointDelegate& callback);

    /// Eases a value from 0 to 1, which is clamped first.
    static float Smooth(float value, LerpSmoothing smoothing, const Curve* curve = nullptr);

    /// Does nothing unless this is the active cinematic.
    void Stop();
    void Pause();
    void Unpause();
    bool IsPaused() const { return pauseTime.has_value(); }
    /// Jumps to a time of the timeline; one outside of it is ignored.
    void Search(float time);

    const CameraPose& GetTransform() const { return currentCameraTransform; }
    float CalculateCinematicLength() const;
    /// The position on the timeline.
    float GetCinematicCurrentTime() const;
    /// The clock of all cinematics.
    static double GetTime();
    bool HasCinematicStarted() const { return GetActiveCinematic() == this; }
    bool HasCinematicEnded() const {
        return HasCinematicStarted() && GetCinematicCurrentTime() > CalculateCinematicLength();
    }
    bool IsCinematicPlaying() const { return HasCinematicStarted() && !HasCinematicEnded(); }

    /// The blend or hold that the current time falls into. A null waypoint stands for the game camera.
    struct Segment {
        const CameraWayPoint* from = nullptr;
        const CameraWayPoint* to = nullptr;
        float fromTime = 0;
        float toTime = 0;
    };
    Segment CalculateFromAndToWayPoint() const;

    void OnEnabled() override { CacheCamera(); }
    void OnFrame() override;
    void OnDisabled() override { Stop(); }

private:
    void Start(const SceneObject* localTo);
    void CacheCamera();
    void CalculateCameraTransform();

    Ref<CameraBase> cameraComponent;
    CameraPose currentCameraTransform;
    /// The clock's value at time 0 of the timeline.
    double cinematicStartTime = 0;
    /// The time of the timeline at which it is held.
    std::optional<float> pauseTime;
    Ref<SceneObject> skipButton;
};

}  // namespace game
