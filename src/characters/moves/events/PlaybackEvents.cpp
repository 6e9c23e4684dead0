/*
 * Fills the messages that announce a move, call a method by name or set the animation speed. Move
 * events carry only a property string, while generic events copy their parameters straight into
 * the message. The speed event builds on the generic one: it lets the base fill the message, then
 * replaces the integer and the string with its own data.
 */
#include "characters/moves/events/PlaybackEvents.h"

#include "engine/base/Describe.h"

namespace MoveEditor {

DESCRIBE_MEMBERS(MoveEventProperties, _name, _numHitEvents, _numProjectileEvents)
DESCRIBE_MEMBERS(AnimationSpeedEventProperties, _plusMinus)
DESCRIBE_EVENT(MoveEventInfo, _moveProperties)
DESCRIBE_EVENT(GenericEventInfo, _functionName, _floatParameter, _intParameter, _stringParameter, _objectParameter,
               _messageOptions)
DESCRIBE_EVENT(AnimationSpeedEventInfo, _floatParameter, _slideToOpponent, asep)

void MoveEventProperties::Archive(PropertyArchive& archive) {
    archive.Entry("mn", _name);
    archive.Entry("nhe", _numHitEvents);
    archive.Entry("npe", _numProjectileEvents);
}

MoveEventInfo::MoveEventInfo(std::string_view propertyString)
    : _moveProperties(MoveEventProperties::Deserialize(propertyString)) {}

void MoveEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _moveProperties.Serialize();
}

void GenericEventInfo::Fill(MoveAnimationEvent& event) {
    event.floatParameter = _floatParameter;
    event.intParameter = _intParameter;
    event.stringParameter = _stringParameter;
    event.objectReferenceParameter = _objectParameter;
    event.messageOptions = _messageOptions;
}

void AnimationSpeedEventProperties::Archive(PropertyArchive& archive) {
    archive.Entry("pm", _plusMinus);
}

AnimationSpeedEventInfo::AnimationSpeedEventInfo() {
    // The generic default of 0 would stop the animator.
    _floatParameter = 1;
    _required = _playOnce = true;
}

AnimationSpeedEventInfo::AnimationSpeedEventInfo(std::string_view propertyString) : AnimationSpeedEventInfo() {
    // The string holds only the deviation; the speed stays 1 until it is set separately.
    asep = AnimationSpeedEventProperties::Deserialize(propertyString);
}

MoveMessage AnimationSpeedEventInfo::ToAnimationEvent(float numFrames) {
    // Repeated here because both fields are public and may have changed since construction.
    _required = _playOnce = true;
    return GenericEventInfo::ToAnimationEvent(numFrames);
}

void AnimationSpeedEventInfo::Fill(MoveAnimationEvent& event) {
    GenericEventInfo::Fill(event);
    // Must follow the base call, which would otherwise overwrite these two values.
    event.intParameter = _slideToOpponent ? 1 : 0;
    event.stringParameter = asep.Serialize();
}

}  // namespace MoveEditor
