#pragma once

#include "render/trails/TrailRendererManager.h"
#include "shell/pools/GenericPool.h"

namespace game {

class AttachTransform;

ENUM(eTIME_UNITS, Seconds = 0, Frames = 1)

/// The component of a trail's template. While it plays it borrows a renderer, hands it its settings and drives it.
class TrailRendererInstance : public GenericPoolType, public TrailSettings {
    DESCRIBE(TrailRendererInstance, GenericPoolType)
public:
    eTRAIL_LENGTH _TrailLength = eTRAIL_LENGTH::Short;
    bool _AutoPlay = false;
    /// With Frames, the caller of Play first converts the three times below at the move's frame rate.
    eTIME_UNITS _TimeUnits = eTIME_UNITS::Seconds;
    int _TrailTimeInFrames = 3;
    int _FadeStartTimeInFrames = 1;
    int _FadeDurationInFrames = 1;

    void Play() override;
    /// Starts at a moment of game time. Nothing happens while it plays.
    void Play(double time);
    void Stop() override;
    bool IsPlaying() const override { return isPlaying; }
    /// A paused trail stays as it is drawn and doesn't age.
    void Pause(bool pause) { isPaused = pause; }
    void Detach() override;

    void ConvertFramesToSeconds(float fps);
    void ConvertSecondsToFrames(float fps);
    void OffsetPoints(const Vec3& p1, const Vec3& p2, bool useLocalOffsets);
    /// The trail steps the attachment itself, right before each sample.
    void SetAttachTransform(AttachTransform* attachTransform);
    /// Lets the running trail follow other points.
    void UpdatePointsAndEnable(SceneObject* p1, SceneObject* p2);
    /// Hands changed settings to the running trail.
    void UpdateValues();
    /// Null while it isn't playing.
    const TrailRenderer* GetTrailRenderer() const { return trailRenderer.get(); }

    // For previews, which have a clock of their own.
    void Simulate(double time);
    void SimulateWithEntity(double time, SceneObject& simObject);
    void ClearSimulate();
    void ResetTrail();

    void OnCreated() override;
    void OnLateFrame() override;
    void OnDestroyed() override { Stop(); }

private:
    void Start(double time);
    void SetupSimTrail(double time, SceneObject& simObject);
    void UpdateTrailRenderer();
    void ReleaseRenderer();

    std::shared_ptr<TrailRenderer> trailRenderer;
    /// The lender; none for the renderer of a preview.
    Ref<TrailRendererManager> pool;
    Ref<AttachTransform> _AttachTransform;
    Vec3 _OriginalPos1{0};
    Vec3 _OriginalPos2{0};
    bool isPlaying = false;
    bool isSim = false;
    bool isPaused = false;
    float pauseOffset = 0;
};

}  // namespace game
