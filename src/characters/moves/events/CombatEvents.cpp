/*
 * Converts the events of the fight from and to property strings, and maps each marker type to the
 * function that its animation event calls. A combat event joins five property groups in one
 * string, a hit event three and a projectile event one. Constructors read the groups and Fill
 * writes them, so both sides must agree on the keys and, for hits, on the order of the groups.
 */
#include "characters/moves/events/CombatEvents.h"

#include "engine/base/Describe.h"

namespace MoveEditor {

DESCRIBE_MEMBERS(CombatEventProperties, _endFrame)
DESCRIBE_MEMBERS(PlayHitReactionProperties, framesToPlay, startAngle, endAngle, defaultReaction, playPriority, weight)
DESCRIBE_MEMBERS(BuffEventProperties, _lastFrame)
DESCRIBE_MEMBERS(TimeScaleProperties, timeScaleCurve)
DESCRIBE_MEMBERS(PauseProperties, fPauseTime, type)
DESCRIBE_MEMBERS(DamageEventProperties, _hitEventIndex, _attackLevel, _damage, _mana, _range, _angle, _pointOfOrigin,
                 _offset, _knockback, _blockKnockback, _hitStun, _blockStun, _hitReaction, _unblockable, _freezeTime,
                 _freezeTimeBlocking)
DESCRIBE_MEMBERS(ProjectileEventProperties, _prefab, _autoVelocity, _flyTime, _fadeOutTime, _spawnAttachment,
                 _spawnAttachmentPath, _spawnOffset, _spawnAngles, _worldSpace, _initialVelocity, _isBoomerang,
                 _reattachmentVelocity, _reattachmentAngularVelocity, _reattachment, _reattachmentPath,
                 _reattachmentOffset, _reattachmentAngles, _reattachmentIsWorldSpace)
DESCRIBE_EVENT(CombatEventInfo, eventType, combatEventProps, hitRxnProps, buffEventProps, timeScaleProps, pauseProps)
DESCRIBE_EVENT(HitEventInfo, _damageProperties, _particleProperties, _audioProperties, _hitRxnProps)
DESCRIBE_EVENT(ProjectileEventInfo, _projectileProperties)

void CombatEventProperties::Archive(PropertyArchive& archive) {
    archive.Entry("_endFrame", _endFrame);
}

// totalWeight and hitNum have no key, so the string doesn't carry them. While totalWeight is 0,
// GetShare returns 1; with a weight of 1 and a total of 4 it returns 0.25.
void PlayHitReactionProperties::Archive(PropertyArchive& archive) {
    archive.Entry("framesToPlay", framesToPlay);
    archive.Entry("startAngle", startAngle);
    archive.Entry("endAngle", endAngle);
    archive.Entry("defaultReaction", defaultReaction);
    archive.Entry("playPriority", playPriority);
    archive.Entry("weight", weight);
}

void BuffEventProperties::Archive(PropertyArchive& archive) {
    archive.Entry("_lastFrame", _lastFrame);
}

void TimeScaleProperties::Archive(PropertyArchive& archive) {
    // Takes the default from a fresh object, so it can't drift from the initial curve in the
    // struct.
    archive.Entry("timeScaleCurve", timeScaleCurve, TimeScaleProperties().timeScaleCurve);
}

void PauseProperties::Archive(PropertyArchive& archive) {
    archive.Entry("fPauseTime", fPauseTime);
    // This is whose animation pauses, not the eventType of the combat event that holds this group.
    archive.Entry("type", type);
}

void DamageEventProperties::Archive(PropertyArchive& archive) {
    archive.Entry("hix", _hitEventIndex);
    archive.Entry("al", _attackLevel);
    archive.Entry("d", _damage);
    archive.Entry("m", _mana);
    // The 1 here and the -1 of the block knockback repeat the initial values in the struct, so
    // change them together.
    archive.Entry("r", _range, 1);
    archive.Entry("ang", _angle);
    archive.Entry("poo", _pointOfOrigin);
    archive.Entry("of3", _offset);
    archive.Entry("kb", _knockback);
    archive.Entry("bkb", _blockKnockback, -1);
    archive.Entry("hs", _hitStun);
    archive.Entry("hr", _hitReaction);
    archive.Entry("ub", _unblockable);
    archive.Entry("ft", _freezeTime);
    archive.Entry("ftb", _freezeTimeBlocking);
    archive.Entry("bdt", _blockStun);
}

// Keys that begin with p describe the launch point, and those that begin with r the reattachment.
// ProjectileMono uses the reattachment's body part and path to find its end point on each target.
// _prefab and _autoVelocity have no key, so they must be set by other means than the string.
void ProjectileEventProperties::Archive(PropertyArchive& archive) {
    archive.Entry("pat", _spawnAttachment, BodyPart::Root);
    archive.Entry("pah", _spawnAttachmentPath);
    archive.Entry("pso", _spawnOffset);
    archive.Entry("psa", _spawnAngles);
    archive.Entry("pws", _worldSpace);
    archive.Entry("iv", _initialVelocity);
    archive.Entry("ib", _isBoomerang);
    archive.Entry("rv", _reattachmentVelocity);
    archive.Entry("rav", _reattachmentAngularVelocity);
    archive.Entry("rat", _reattachment, BodyPart::Root);
    archive.Entry("rah", _reattachmentPath);
    archive.Entry("rao", _reattachmentOffset);
    archive.Entry("raa", _reattachmentAngles);
    archive.Entry("rws", _reattachmentIsWorldSpace);
    archive.Entry("flt", _flyTime);
    archive.Entry("fot", _fadeOutTime);
}

// Parses the string once and lets each group pick its own keys from the result, so no two of the
// five groups may share a key. The string doesn't hold eventType: it stays ToTargetStart, whose
// function name is "none", until it is set separately.
CombatEventInfo::CombatEventInfo(std::string_view propertyString) {
    const ParsedProperties parsed = MoveUtils::ParseEventProperties(propertyString);
    combatEventProps = CombatEventProperties::Deserialize(parsed);
    hitRxnProps = PlayHitReactionProperties::Deserialize(parsed);
    buffEventProps = BuffEventProperties::Deserialize(parsed);
    timeScaleProps = TimeScaleProperties::Deserialize(parsed);
    pauseProps = PauseProperties::Deserialize(parsed);
}

std::string CombatEventInfo::GetFunctionName() const {
    using enum CombatEventType;
    switch (eventType) {
        case ReturnStart: return "ComputeAttackExitTime";
        case PlayTargetHitReaction: return "PlayTargetHitReaction";
        case ToNextRotation: return "ToNextRotation";
        case IgniteEmbeddedProjectile: return "IgniteEmbeddedProjectile";
        case PostJumpWalkBackStart: return "TryBeginWalkBack";
        case Jump1Start:
        case Jump2Start: return "TryBeginReturn";
        case JumpToTargetStart: return "TryJumpToTarget";
        case TargetBeenStonedReaction: return "TargetBeenStonedReaction";
        case RaiseCombatHitCombatantEvent: return "RaiseCombatHitCombatantEvent";
        case TimeScale: return "OnCombatTimeScale";
        case AnimationOver: return "OnAnimationOver";
        case TriggerFrame: return "OnTriggerFrame";
        case Pause: return "OnPauseEvent";
        // A new type without a case lands here too and sends nothing. ShouldSetAnimationEvent
        // compares with this exact text.
        default: return "none";
    }
}

// Compares positions in the enum, so the order of its first four types matters: ToTargetStart,
// ToTargetEnd, ReturnStart and ReturnEnd give true. The type named TriggerFrame lies outside this
// range and gives false.
bool CombatEventInfo::IsTriggerFrame() const {
    return eventType >= CombatEventType::ToTargetStart && eventType <= CombatEventType::ReturnEnd;
}

void CombatEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = combatEventProps.Serialize() + hitRxnProps.Serialize() + buffEventProps.Serialize() +
                            timeScaleProps.Serialize() + pauseProps.Serialize();
}

HitEventInfo::HitEventInfo(std::string_view propertyString) {
    // The particle and the sound group share keys, so the string is cut where the sound group begins.
    const size_t cut = std::min(propertyString.find(";ev="), propertyString.size());
    // With ";ev=" at position 25, the particle group reads characters 0 to 24 and the other two
    // read from 25 on. If the mark is missing, find returns npos, which the minimum turns into the
    // string's length. The second substr then yields empty text instead of throwing.
    _particleProperties = ParticleEventProperties::Deserialize(propertyString.substr(0, cut));
    _audioProperties = AudioEventProperties::Deserialize(propertyString.substr(cut));
    _hitRxnProps = PlayHitReactionProperties::Deserialize(propertyString.substr(cut));
}

// The particle group must come first and the sound group straight after it, because the
// constructor cuts the string where the sound group begins. The reaction may follow, as it is read
// from the second part. _damageProperties isn't written here, nor does the constructor read it.
void HitEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _particleProperties.Serialize() + _audioProperties.Serialize() + _hitRxnProps.Serialize();
}

ProjectileEventInfo::ProjectileEventInfo(std::string_view propertyString)
    : _projectileProperties(ProjectileEventProperties::Deserialize(propertyString)) {}

void ProjectileEventInfo::Fill(MoveAnimationEvent& event) {
    event.stringParameter = _projectileProperties.Serialize();
}

}  // namespace MoveEditor
