/*
 * Animates lighting and screen effects from move events and stores their settings as property
 * strings. The screen effects share a base that reads and writes the curve and speed, and each
 * kind's Archive adds its own keys after them. During playback, Update advances the time, Sim
 * turns it into a curve value from 0 to 1, and OnUpdate blends the render settings by that value.
 */
#include "characters/moves/events/PostFxEvents.h"

#include "engine/base/Describe.h"
#include "render/settings/RenderGlobals.h"

namespace MoveEditor {

DESCRIBE_MEMBERS(EnvironmentLightingProperties, _multiplyGradient, _multiplyDuration, _addGradient, _addDuration,
                 _speed)
DESCRIBE_EVENT(EnvironmentLightingEventInfo, _properties)
DESCRIBE_EVENT(PostBloomEventInfo, _animationCurve, _speed, _color, _mix, _intensity, _ramp, _blur)
DESCRIBE_EVENT(PostVignetteEventInfo, _animationCurve, _speed, _intensity, _mix)
DESCRIBE_EVENT(PostWarpEventInfo, _animationCurve, _speed, _intensity, _mix)
DESCRIBE_EVENT(SwitchRenderSettingsEventInfo, _animationCurve, _speed, _name)

void EnvironmentLightingProperties::Archive(PropertyArchive& archive) {
    archive.Entry("elmg", _multiplyGradient);
    archive.Entry("elmd", _multiplyDuration);
    archive.Entry("elag", _addGradient);
    archive.Entry("elad", _addDuration);
    archive.Entry("els", _speed, 1);
}

EnvironmentLightingEventInfo::EnvironmentLightingEventInfo(std::string_view propertyString)
    : _properties(EnvironmentLightingProperties::Deserialize(propertyString)) {}

void EnvironmentLightingEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _properties.Serialize();
}

void PostFxEventInfo::Archive(PropertyArchive& archive) {
    archive.Entry("ac", _animationCurve, Curve());
    archive.Entry("sp", _speed, 1);
}

std::string PostFxEventInfo::Serialize() {
    // An archive without parsed properties writes; one built from them, as in Deserialize, reads.
    // The same virtual Archive serves both.
    PropertyArchive writer;
    Archive(writer);
    return writer.GetText();
}

void PostFxEventInfo::Deserialize(const ParsedProperties& parsedProperties) {
    PropertyArchive reader(parsedProperties);
    Archive(reader);
}

void PostFxEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = Serialize();
}

bool PostFxEventInfo::Update(float deltaTime) {
    // Elapsed time is scaled by the speed, so a curve 2 long played at speed 2 ends after 1
    // second.
    _elapsed += _speed * deltaTime;
    Sim(_elapsed);
    // The last step is applied before the end is reported, so the effect has already taken its
    // final curve value.
    return _elapsed >= Duration();
}

void PostFxEventInfo::Sim(float elapsedTime) {
    OnUpdate(Clamp01(_animationCurve.Evaluate(elapsedTime)));
}

float PostFxEventInfo::Duration() const {
    const auto& keys = _animationCurve.Keys();
    // With fewer than two keys there is nothing to animate: at a non-negative speed, the first
    // Update applies the value once and reports the end.
    return keys.size() < 2 ? 0 : keys.back().time;
}

PostBloomEventInfo::PostBloomEventInfo(std::string_view propertyString) {
    // Called from this constructor's body so that the virtual Archive is the one of this class.
    // From the base constructor, it would not reach the bloom keys.
    Deserialize(MoveUtils::ParseEventProperties(propertyString));
}

void PostBloomEventInfo::Archive(PropertyArchive& archive) {
    PostFxEventInfo::Archive(archive);
    archive.Entry("bpc", _color, Colour::white);
    // The fallbacks for ramp, blur and intensity equal the starting values in OnUpdate, so an
    // absent key holds that value steady.
    archive.Entry("bpr", _ramp, 2);
    archive.Entry("bpbl", _blur, 2);
    archive.Entry("bpm", _mix);
    archive.Entry("bpi", _intensity, 1);
}

void PostBloomEventInfo::OnUpdate(float t) {
    // At 0 the mix is 0, at 1 the event's settings apply in full. An intensity of 3 gives 2
    // halfway. A curve that ends at 0 therefore fades the effect out.
    game::RenderGlobals::SetBloom(Lerp(0, _mix, t), Lerp(2, _blur, t), Lerp(2, _ramp, t), Lerp(1, _intensity, t),
                                  Lerp(Colour::grey, _color, t));
}

PostVignetteEventInfo::PostVignetteEventInfo(std::string_view propertyString) {
    Deserialize(MoveUtils::ParseEventProperties(propertyString));
}

void PostVignetteEventInfo::Archive(PropertyArchive& archive) {
    PostFxEventInfo::Archive(archive);
    archive.Entry("vpi", _intensity, 0.3f);
    archive.Entry("vpm", _mix);
}

void PostVignetteEventInfo::OnUpdate(float t) {
    // The intensity starts at 1, not 0: with the fallback of 0.3 it is 0.65 halfway.
    game::RenderGlobals::SetVignette(Lerp(0, _mix, t), Lerp(1, _intensity, t), Colour::white);
}

PostWarpEventInfo::PostWarpEventInfo(std::string_view propertyString) {
    Deserialize(MoveUtils::ParseEventProperties(propertyString));
}

void PostWarpEventInfo::Archive(PropertyArchive& archive) {
    PostFxEventInfo::Archive(archive);
    archive.Entry("wpi", _intensity, Vec2(0.05f));
    archive.Entry("wpm", _mix);
}

void PostWarpEventInfo::OnUpdate(float t) {
    // With the fallback intensity both ends are 0.05, so only the mix changes.
    game::RenderGlobals::SetWarp(Lerp(0, _mix, t), Lerp(Vec2(0.05f), _intensity, t));
}

SwitchRenderSettingsEventInfo::SwitchRenderSettingsEventInfo(std::string_view propertyString) {
    Deserialize(MoveUtils::ParseEventProperties(propertyString));
}

void SwitchRenderSettingsEventInfo::Archive(PropertyArchive& archive) {
    PostFxEventInfo::Archive(archive);
    // The vignette uses this key for a number, so a string must be read by the kind that wrote it.
    archive.Entry("vpi", _name);
}

}  // namespace MoveEditor
