#pragma once

#include "characters/cameras/LerpSmoothing.h"
#include "characters/moves/events/EventInfo.h"
#include "characters/moves/events/PropertyString.h"
#include "engine/scene/Component.h"

#include <vector>

/// The events that shake, swing and move the camera.
namespace MoveEditor {

using game::LerpSmoothing;

/// Whose moves may control the camera.
ENUM(CameraMotionTrigger, LocalPlayerOnly, EnemyOnly, All)
/// The targets of the camera.
ENUM(CameraMotionTarget, Attacker, Defenders, All, DefendersCameraAnchor)

/// One set of values for normal attacks and one for critical ones.
struct CameraShakeEventProperties : EventProperties<CameraShakeEventProperties> {
    DESCRIBE_RECORD(CameraShakeEventProperties)

    std::string _presetName;
    int32_t _numberOfShakes = 0;
    Vec3 _shakeAmount{0};
    Vec3 _rotationAmount{0};
    float _distance = 0;
    float _speed = 0;
    float _decay = 0;
    int32_t _numberOfShakesCrit = 0;
    Vec3 _shakeAmountCrit{0};
    Vec3 _rotationAmountCrit{0};
    float _distanceCrit = 0;
    float _speedCrit = 0;
    float _decayCrit = 0;
    bool _multiplyByTimeScale = true;

    void Archive(PropertyArchive& archive);
};

/// A named set of shake values for the authors of moves.
class CameraShakePreset : public Component {
    DESCRIBE(CameraShakePreset, Component)
public:
    int32_t _numberOfShakes = 0;
    Vec3 _shakeAmount{0};
    Vec3 _rotationAmount{0};
    float _distance = 0;
    float _speed = 0;
    float _decay = 0;
    bool _multiplyByTimeScale = true;
};

struct CameraSwingEventProperties : EventProperties<CameraSwingEventProperties> {
    DESCRIBE_RECORD(CameraSwingEventProperties)

    float _degrees = 0;
    float _lerpAmount = 0;

    void Archive(PropertyArchive& archive);
};

/// A named camera motion, one of which an event chooses at random.
struct CameraMotionOption {
    std::string _motionName;
    float _probability = 0;
    bool _isCritical = false;
};

struct CameraMotionEventProperties : EventProperties<CameraMotionEventProperties> {
    DESCRIBE_RECORD(CameraMotionEventProperties)

    int32_t _lerpFrames = 30;
    float _lerpDuration = 1;
    int32_t _hangonFrames = 0;
    float _hangonDuration = 0;
    CameraMotionTrigger _motionTrigger = CameraMotionTrigger::LocalPlayerOnly;
    CameraMotionTarget _motionTarget = CameraMotionTarget::Attacker;
    /// Blends from the current camera instead of playing a named motion.
    bool _blendCurrentCamera = false;
    LerpSmoothing _blendLerpSmoothing = LerpSmoothing::fastSlow;
    Curve _blendLerpCurve = Curve::Linear(0, 0, 1, 1);
    LerpSmoothing _blendPitchLerpSmoothing = LerpSmoothing::fastSlow;
    Curve _blendPitchLerpCurve = Curve::Linear(0, 0, 1, 1);
    LerpSmoothing _blendYawLerpSmoothing = LerpSmoothing::fastSlow;
    Curve _blendYawLerpCurve = Curve::Linear(0, 0, 1, 1);
    float _blendDistanceOffset = 0;
    float _blendPitchOffset = 0;
    float _blendYawOffset = 0;
    float _blendHeightOffset = 0;
    /// A JSON array of CameraMotionOption.
    std::string _motionOptions = "[]";

    std::vector<CameraMotionOption> GetMotionOptions() const;
    void Archive(PropertyArchive& archive);
};

struct CameraShakeEventInfo : EventInfo {
    DESCRIBE_RECORD(CameraShakeEventInfo)
    CameraShakeEventProperties _cameraShakeProperties;

    CameraShakeEventInfo() = default;
    explicit CameraShakeEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnPlayCameraShake"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

struct CameraSwingEventInfo : EventInfo {
    DESCRIBE_RECORD(CameraSwingEventInfo)
    CameraSwingEventProperties _cameraSwingProperties;

    CameraSwingEventInfo() = default;
    explicit CameraSwingEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnSwingCamera"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

struct CameraMotionEventInfo : EventInfo {
    DESCRIBE_RECORD(CameraMotionEventInfo)
    CameraMotionEventProperties _cameraMotionProperties;

    CameraMotionEventInfo() { _required = _playOnce = true; }
    explicit CameraMotionEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnCameraMotion"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

namespace MoveUtils {

/// Chooses one of the options whose critical flag matches at random. Probabilities aren't normalised: if their sum is
/// below 1, the result may be null.
const CameraMotionOption* GetCamermotionLottery(const std::vector<CameraMotionOption>& options, bool isCritical);

}  // namespace MoveUtils
}  // namespace MoveEditor
