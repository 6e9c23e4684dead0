/*
 * Turns the settings of particle, sound, trail and light events into property strings and back.
 * One Archive method per settings type serves both directions, so its calls fix the keys, their
 * order in the text and the values used for absent keys. Reading starts in the constructors, which
 * call Deserialize; writing starts in Fill, which EventInfo calls while it builds the message. The
 * text holds names, not objects, so trail and light events also pass their main object in the
 * message's object reference.
 */
#include "characters/moves/events/EffectEvents.h"

#include "engine/base/Describe.h"

namespace MoveEditor {

DESCRIBE_MEMBERS(ParticleEventProperties, _eventName, _interruptable, _stopOnExit, _stopOnOverride, _stopOnDuration,
                 _duration, _stopOnEndTurn, _stopAfterTurns, _turns, _cancelIfHit, _killIfBlocked, _cancelIfMissed,
                 _partition, _applyOnTargetList, _particleReference, _flippedParticleReference, _spawnAtOpponent,
                 _spawnAtHitPoint, _spawnAtTargetBase, _attachToOpponent, _bodyPart, _attachmentPath, _parent,
                 _lockRotation, _offset, _lockXOffset, _lockYOffset, _lockZOffset, _angles, _worldSpace, _scale,
                 _isNeedEngine, ParticleName, FlippedParticleName)
DESCRIBE_MEMBERS(AudioEventProperties, _event, _applyOnTargetList, _isPersistent, _stopOnOverride, _stopOnExitAnim,
                 _stopOnEndTurn, _stopAfterTurns, _turns, _stopOnDuration, _duration, _interruptable, _cancelIfMissed,
                 _cancelIfBlocked, _cancelIfHit)
DESCRIBE_MEMBERS(TrailRendererEventProperties, _trailRenderer, _trailRendererCrit, _isInterruptible, _eventName,
                 _rigPrefab, _rigAnimClip, _attachment, _attachmentPath, _parent, _lockRotation, _rigOffset,
                 _lockXOffset, _lockYOffset, _lockZOffset, _useOffsets, _offset1, _offset2, _useLocalOffsets, _angles,
                 _worldSpace, _fps, TrailRendererName, TrailRendererNameCrit)
DESCRIBE_MEMBERS(DynamicLightEventProperties, _dynamicLight, _interruptable, _stopOnExit, _eventName, _attachment,
                 _attachmentPath, _parent, _offset, DynamicLightName)
DESCRIBE_EVENT(ParticleEventInfo, _particleProperties)
DESCRIBE_EVENT(AudioEventInfo, _audioProperties)
DESCRIBE_EVENT(TrailRendererEventInfo, _trailRendererProperties, _isEditCrit)
DESCRIBE_EVENT(DynamicLightEventInfo, _dynamicLightProperties)

static std::string NameOr(const Ref<Object>& object, const std::string& name) {
    // A set object wins over the stored name, so the text follows the object's current name. After
    // reading a string there is no object yet, and the stored name is used.
    return object ? object->GetName() : name;
}

static SceneObject* ReferencedObject(const MoveAnimationEvent& event) {
    Object* object = event.objectReferenceParameter.Get();
    auto* sceneObject = dynamic_cast<SceneObject*>(object);
    // A null reference is allowed and gives null. The cast also gives null for an object of
    // another class, so both pointers are tested to tell "nothing set" from "wrong kind", which
    // throws.
    if (object && !sceneObject)
        throw PropertyError(event.functionName + " refers to " + object->GetLogName() + ", which is no scene object");
    return sceneObject;
}

std::string ParticleEventProperties::GetEffectName() const {
    // After reading a string the reference is unset, so the name falls back to ParticleName, which
    // Archive has filled.
    return _particleReference.Valiad() ? _particleReference.Name() : ParticleName;
}

std::string ParticleEventProperties::GetFlippedEffectName() const {
    return _flippedParticleReference.Valiad() ? _flippedParticleReference.Name() : FlippedParticleName;
}

void ParticleEventProperties::Archive(PropertyArchive& archive) {
    // Name writes the effective name and reads into the plain field. A reference to
    // VFX/Sparks.template is written as Sparks and comes back in ParticleName, with the reference
    // left unset.
    archive.Name("ps", ParticleName, GetEffectName());
    archive.Name("fps", FlippedParticleName, GetFlippedEffectName());
    // Entry without a third argument reads an absent key as zero or false, not as the member's
    // initial value. This flag is true in a new object but false when its key is absent.
    archive.Entry("int", _interruptable);
    archive.Entry("soo", _stopOnOverride);
    archive.Entry("soe", _stopOnExit);
    archive.Entry("soet", _stopOnEndTurn);
    archive.Entry("sod", _stopOnDuration);
    archive.Entry("dur", _duration);
    archive.Entry("sat", _stopAfterTurns);
    archive.Entry("tus", _turns);
    archive.Entry("cih", _cancelIfHit);
    // The key matches the one for _cancelIfBlocked in the audio settings, although the member has
    // another name. Changing a key makes existing strings read as if the value were absent.
    archive.Entry("cib", _killIfBlocked);
    archive.Entry("cim", _cancelIfMissed);
    archive.Entry("en", _eventName);
    archive.Entry("sao", _spawnAtOpponent);
    archive.Entry("shp", _spawnAtHitPoint);
    archive.Entry("satb", _spawnAtTargetBase);
    archive.Entry("ato", _attachToOpponent);
    archive.Entry("bp", _bodyPart, BodyPart::Root);
    archive.Entry("pap", _attachmentPath);
    archive.Entry("p", _parent);
    archive.Entry("plr", _lockRotation);
    // The text keeps one decimal of the offset: 0.26 comes back as 0.3 and -0.04 as 0. Repeated
    // saving loses no more, but fine adjustments don't survive the first.
    archive.Entry("o", _offset);
    archive.Entry("lxo", _lockXOffset);
    archive.Entry("lyo", _lockYOffset);
    archive.Entry("lzo", _lockZOffset);
    archive.Entry("a", _angles);
    archive.Entry("ws", _worldSpace);
    // The fallback of 1 matters: without it, a string that has no scale would shrink the effect to
    // nothing.
    archive.Entry("sc", _scale, Vec3(1));
    archive.Entry("aotl", _applyOnTargetList);
    archive.Entry("pp", _partition);
}

void AudioEventProperties::Archive(PropertyArchive& archive) {
    archive.Entry("ev", _event);
    archive.Entry("ip", _isPersistent);
    archive.Entry("soo", _stopOnOverride);
    // Several keys differ from those of the particle settings for the same rule: se, sats, turns
    // and dura here, soe, sat, tus and dur there. They can't be exchanged between the two kinds.
    archive.Entry("se", _stopOnExitAnim);
    archive.Entry("aotl", _applyOnTargetList);
    archive.Entry("soet", _stopOnEndTurn);
    archive.Entry("sats", _stopAfterTurns);
    archive.Entry("turns", _turns);
    archive.Entry("sod", _stopOnDuration);
    archive.Entry("dura", _duration);
    archive.Entry("int", _interruptable);
    archive.Entry("cim", _cancelIfMissed);
    archive.Entry("cib", _cancelIfBlocked);
    archive.Entry("cih", _cancelIfHit);
}

std::string TrailRendererEventProperties::GetTrailName(bool isCrit) const {
    // A critical trail doesn't fall back to the normal one. If it has neither object nor name, the
    // result is empty, and the caller has to handle that.
    return isCrit ? NameOr(_trailRendererCrit, TrailRendererNameCrit) : NameOr(_trailRenderer, TrailRendererName);
}

std::string TrailRendererEventProperties::GetRigClipName() const {
    return NameOr(_rigAnimClip, RigAnimClipName);
}

void TrailRendererEventProperties::ResetUnusedOffsets() {
    // This changes the settings themselves, not just the text: offsets entered before _useOffsets
    // was turned off are lost.
    if (!_useOffsets) _offset1 = _offset2 = Vec3(0);
}

void TrailRendererEventProperties::Archive(PropertyArchive& archive) {
    // Must come before the entries, so that the offsets written below are zero when they aren't in
    // use.
    ResetUnusedOffsets();
    archive.Name("trn", TrailRendererName, GetTrailName(false));
    archive.Name("trc", TrailRendererNameCrit, GetTrailName(true));
    // Absent means interruptible here, whereas the same key in the particle, audio and light
    // settings reads as false when absent.
    archive.Entry("int", _isInterruptible, true);
    archive.Entry("en", _eventName);
    archive.Name("rpn", RigPrefabName, NameOr(_rigPrefab, RigPrefabName));
    archive.Name("ran", RigAnimClipName, GetRigClipName());
    archive.Entry("atc", _attachment, BodyPart::Root);
    archive.Entry("tap", _attachmentPath);
    archive.Entry("p", _parent);
    archive.Entry("tlr", _lockRotation);
    archive.Entry("rof", _rigOffset);
    archive.Entry("lxo", _lockXOffset);
    archive.Entry("lyo", _lockYOffset);
    archive.Entry("lzo", _lockZOffset);
    archive.Entry("uof", _useOffsets);
    archive.Entry("of1", _offset1);
    archive.Entry("of2", _offset2);
    archive.Entry("ulo", _useLocalOffsets);
    archive.Entry("tra", _angles);
    archive.Entry("tws", _worldSpace);
    // There is no fallback, so a string without this key gives 0 rather than the 30 of a new
    // object.
    archive.Entry("tfs", _fps);
}

std::string DynamicLightEventProperties::GetLightName() const {
    return NameOr(_dynamicLight, DynamicLightName);
}

void DynamicLightEventProperties::Archive(PropertyArchive& archive) {
    archive.Name("dln", DynamicLightName, GetLightName());
    archive.Entry("int", _interruptable);
    archive.Entry("soe", _stopOnExit);
    archive.Entry("en", _eventName);
    archive.Entry("atc", _attachment, BodyPart::Root);
    archive.Entry("lap", _attachmentPath);
    archive.Entry("p", _parent);
    archive.Entry("os", _offset);
}

// Restores names only. The particle references stay unset until someone assigns them.
ParticleEventInfo::ParticleEventInfo(std::string_view propertyString)
    : _particleProperties(ParticleEventProperties::Deserialize(propertyString)) {}

void ParticleEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _particleProperties.Serialize();
}

AudioEventInfo::AudioEventInfo(std::string_view propertyString)
    : _audioProperties(AudioEventProperties::Deserialize(propertyString)) {}

void AudioEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _audioProperties.Serialize();
}

// Takes the whole message instead of its string, because the trail object travels beside the text.
// The critical trail, the rig and its clip come back as names only.
TrailRendererEventInfo::TrailRendererEventInfo(const MoveAnimationEvent& event)
    : _trailRendererProperties(TrailRendererEventProperties::Deserialize(event.stringParameter)) {
    // Set after the text is read. If the message has no object, this stays null and GetTrailName
    // uses the name from the string.
    _trailRendererProperties._trailRenderer = ReferencedObject(event);
}

void TrailRendererEventInfo::Fill(MoveAnimationEvent& event) {
    _trailRendererProperties.ResetUnusedOffsets();
    event.stringParameter = _trailRendererProperties.Serialize();
    // A message has room for one object, and the normal trail takes it. The critical trail is
    // known to the receiver by its name in the string.
    event.objectReferenceParameter = _trailRendererProperties._trailRenderer;
}

DynamicLightEventInfo::DynamicLightEventInfo(const MoveAnimationEvent& event)
    : _dynamicLightProperties(DynamicLightEventProperties::Deserialize(event.stringParameter)) {
    // A reference to something other than a scene object throws PropertyError here, so the event
    // isn't constructed.
    _dynamicLightProperties._dynamicLight = ReferencedObject(event);
}

void DynamicLightEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _dynamicLightProperties.Serialize();
    // The name is also in the string, so a receiver can still find the light by name when this is
    // null.
    event.objectReferenceParameter = _dynamicLightProperties._dynamicLight;
}

}  // namespace MoveEditor
