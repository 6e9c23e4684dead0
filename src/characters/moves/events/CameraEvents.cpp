/*
 * Converts the camera's shake, swing and motion events from and to property strings, and draws the
 * camera motion to play. Each event's constructor reads its property group from a string, and Fill
 * writes the group back into the string parameter of an animation event. The Archive methods tie
 * short keys to members, so renaming a key cuts off strings that were saved with the old one. A
 * motion event carries its options as JSON text inside its group; GetMotionOptions unpacks them
 * into the form that the lottery takes.
 */
#include "characters/moves/events/CameraEvents.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"

#include <algorithm>

namespace MoveEditor {

DESCRIBE_MEMBERS(CameraShakeEventProperties, _presetName, _numberOfShakes, _shakeAmount, _rotationAmount, _distance,
                 _speed, _decay, _numberOfShakesCrit, _shakeAmountCrit, _rotationAmountCrit, _distanceCrit, _speedCrit,
                 _decayCrit, _multiplyByTimeScale)
DESCRIBE_MEMBERS(CameraShakePreset, _numberOfShakes, _shakeAmount, _rotationAmount, _distance, _speed, _decay,
                 _multiplyByTimeScale)
DESCRIBE_MEMBERS(CameraSwingEventProperties, _degrees, _lerpAmount)
DESCRIBE_MEMBERS(CameraMotionEventProperties, _lerpFrames, _lerpDuration, _hangonFrames, _hangonDuration,
                 _motionTrigger, _motionTarget, _blendCurrentCamera, _blendLerpSmoothing, _blendLerpCurve,
                 _blendPitchLerpSmoothing, _blendPitchLerpCurve, _blendYawLerpSmoothing, _blendYawLerpCurve,
                 _blendDistanceOffset, _blendPitchOffset, _blendYawOffset, _blendHeightOffset, _motionOptions)
DESCRIBE_EVENT(CameraShakeEventInfo, _cameraShakeProperties)
DESCRIBE_EVENT(CameraSwingEventInfo, _cameraSwingProperties)
DESCRIBE_EVENT(CameraMotionEventInfo, _cameraMotionProperties)

void CameraShakeEventProperties::Archive(PropertyArchive& archive) {
    archive.Entry("ns", _numberOfShakes);
    archive.Entry("sa", _shakeAmount);
    archive.Entry("ra", _rotationAmount);
    archive.Entry("ds", _distance);
    archive.Entry("sp", _speed);
    archive.Entry("dc", _decay);
    // The critical values use the normal keys with a c at the end. The time scale flag below has
    // no such twin and serves both sets.
    archive.Entry("nsc", _numberOfShakesCrit);
    archive.Entry("sac", _shakeAmountCrit);
    archive.Entry("rac", _rotationAmountCrit);
    archive.Entry("dsc", _distanceCrit);
    archive.Entry("spc", _speedCrit);
    archive.Entry("dcc", _decayCrit);
    archive.Entry("mts", _multiplyByTimeScale, true);
}

void CameraSwingEventProperties::Archive(PropertyArchive& archive) {
    archive.Entry("d", _degrees);
    archive.Entry("la", _lerpAmount);
}

void CameraMotionEventProperties::Archive(PropertyArchive& archive) {
    // The same straight line as the initial value of the three blend curves in the struct. The two
    // places need to agree, as do the fastSlow values below.
    const Curve unitLine = Curve::Linear(0, 0, 1, 1);
    archive.Entry("lf", _lerpFrames);
    archive.Entry("ld", _lerpDuration);
    archive.Entry("hf", _hangonFrames);
    archive.Entry("hd", _hangonDuration);
    archive.Entry("mg", _motionTrigger);
    archive.Entry("mt", _motionTarget);
    archive.Entry("bcc", _blendCurrentCamera);
    archive.Entry("bls", _blendLerpSmoothing, LerpSmoothing::fastSlow);
    archive.Entry("blc", _blendLerpCurve, unitLine);
    archive.Entry("blps", _blendPitchLerpSmoothing, LerpSmoothing::fastSlow);
    archive.Entry("blpc", _blendPitchLerpCurve, unitLine);
    archive.Entry("blys", _blendYawLerpSmoothing, LerpSmoothing::fastSlow);
    archive.Entry("blyc", _blendYawLerpCurve, unitLine);
    archive.Entry("bdo", _blendDistanceOffset);
    archive.Entry("bpo", _blendPitchOffset);
    archive.Entry("byo", _blendYawOffset);
    archive.Entry("bho", _blendHeightOffset);
    archive.Entry("mos", _motionOptions);
}

std::vector<CameraMotionOption> CameraMotionEventProperties::GetMotionOptions() const {
    const Value parsed = QZ::JSON::ParseOrNone(_motionOptions, "the motions of a camera event");
    const List* list = parsed.As<List>();
    // Text that doesn't hold an array gives no options, which the lottery answers with null.
    if (!list) return {};
    std::vector<CameraMotionOption> options;
    for (const Value& option : *list) {
        // Missing fields fall back to an empty name, probability 0 and not critical. An option
        // with probability 0 is never drawn.
        options.push_back({QZ::Dot::String("_motionName", option, ""), QZ::Dot::Single("_probability", option, 0),
                           QZ::Dot::Bool("_isCritical", option, false)});
    }
    return options;
}

CameraShakeEventInfo::CameraShakeEventInfo(std::string_view propertyString)
    : _cameraShakeProperties(CameraShakeEventProperties::Deserialize(propertyString)) {}

void CameraShakeEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _cameraShakeProperties.Serialize();
}

CameraSwingEventInfo::CameraSwingEventInfo(std::string_view propertyString)
    : _cameraSwingProperties(CameraSwingEventProperties::Deserialize(propertyString)) {}

void CameraSwingEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _cameraSwingProperties.Serialize();
}

// Goes through the default constructor because that one sets _required and _playOnce. A delegating
// constructor can't initialise members as well, so the properties are assigned in the body.
CameraMotionEventInfo::CameraMotionEventInfo(std::string_view propertyString) : CameraMotionEventInfo() {
    _cameraMotionProperties = CameraMotionEventProperties::Deserialize(propertyString);
}

void CameraMotionEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _cameraMotionProperties.Serialize();
}

// Adds up the probabilities until the sum passes a random number. With 0.2, 0.3 and 0.5 and a draw
// of 0.4, the sums are 0.2 and then 0.5, so the second option wins. The result points into the
// caller's vector, which must outlive it.
const CameraMotionOption* MoveUtils::GetCamermotionLottery(const std::vector<CameraMotionOption>& options,
                                                           bool isCritical) {
    std::vector<const CameraMotionOption*> lottery;
    for (const CameraMotionOption& option : options) {
        if (option._isCritical == isCritical) lottery.push_back(&option);
    }
    // There is no fallback to options with the other critical flag. Leaving here also keeps back()
    // below from being called on an empty list.
    if (lottery.empty()) return nullptr;
    // Sorts pointers, so the caller's order stays as it is. Equal probabilities keep their order.
    std::ranges::stable_sort(lottery, {}, &CameraMotionOption::_probability);

    const float drawn = GetRandom().Range(0.f, 1.f);
    float sum = 0;
    for (const CameraMotionOption* option : lottery) {
        sum += option->_probability;
        // Rounding can leave a full set of probabilities slightly below 1, and a draw above that
        // sum would find nothing. Setting the last sum to 1 closes this gap.
        if (option == lottery.back() && Approximately(sum, 1)) sum = 1;
        if (sum > drawn) return option;
    }
    return nullptr;
}

}  // namespace MoveEditor
