#pragma once

#include "characters/moves/events/EffectEvents.h"

/// The events that drive the fight itself: markers, reactions, hits and projectiles.
namespace MoveEditor {

ENUM(CombatEventType, ToTargetStart, ToTargetEnd, ReturnStart, ReturnEnd, ReturnJumpStart, PlayTargetHitReaction,
     ToNextRotation, IgniteEmbeddedProjectile, PostJumpWalkBackStart, ReturnJumpEnd, Jump1Start, Jump2Start,
     JumpToTargetStart, TargetBeenStonedReaction, RaiseCombatHitCombatantEvent, TimeScale, AnimationOver, TriggerFrame,
     Pause, FlowUpStart, FlowDownStart, FlowLandStart, BackStart, BackCollideStart, BackReturnStart, DownLieStart,
     DownStandUpStart)
ENUM(eReactionType, Hit, Back, Down, LittleFlow, LargeFlow, Block)
ENUM(ePlayPriorityType, UseDefault, UseEffect)
/// The characters whose animation pauses.
ENUM(PAUSE_TYPE, PAUSE_TYPE_SELF, PAUSE_TYPE_OTHERS)
ENUM(AttackLevel, kAttackLight, kAttackMedium, kAttackHeavy, kAttackSpecial0, kAttackSpecial1, kAttackSpecial2,
     kAttackInvalid)

struct CombatEventProperties : EventProperties<CombatEventProperties> {
    DESCRIBE_RECORD(CombatEventProperties)
    float _endFrame = -1;

    void Archive(PropertyArchive& archive);
};

struct PlayHitReactionProperties : EventProperties<PlayHitReactionProperties> {
    DESCRIBE_RECORD(PlayHitReactionProperties)
    using eReactionType = MoveEditor::eReactionType;
    using ePlayPriorityType = MoveEditor::ePlayPriorityType;

    /// The length of a sweeping hit, which turns from one angle to the other around the attacker's forward direction.
    float framesToPlay = -1;
    float startAngle = 0;
    float endAngle = 0;
    eReactionType defaultReaction = eReactionType::Hit;
    ePlayPriorityType playPriority = ePlayPriorityType::UseDefault;
    /// The weight of this hit in the distribution of the damage.
    int32_t weight = 1;
    /// The sum of the weights of the move's hits, and their number. Compiling the move fills them.
    int32_t totalWeight = 0;
    int32_t hitNum = 0;

    /// This hit's part of the move's damage, from 0 to 1.
    float GetShare() const { return totalWeight < 1 ? 1 : float(weight) / float(totalWeight); }
    void Archive(PropertyArchive& archive);
};

struct BuffEventProperties : EventProperties<BuffEventProperties> {
    DESCRIBE_RECORD(BuffEventProperties)
    /// The time over which a buff's effect fades in and out.
    float _lastFrame = 0;

    void Archive(PropertyArchive& archive);
};

struct TimeScaleProperties : EventProperties<TimeScaleProperties> {
    DESCRIBE_RECORD(TimeScaleProperties)
    Curve timeScaleCurve{{0, 1}, {1, 1}};

    void Archive(PropertyArchive& archive);
};

struct PauseProperties : EventProperties<PauseProperties> {
    DESCRIBE_RECORD(PauseProperties)
    using PAUSE_TYPE = MoveEditor::PAUSE_TYPE;

    /// In seconds.
    float fPauseTime = 1;
    PAUSE_TYPE type = PAUSE_TYPE::PAUSE_TYPE_SELF;

    void Archive(PropertyArchive& archive);
};

/// Types whose function name is "none" send nothing: they mark frames that the fighter's states look up.
struct CombatEventInfo : EventInfo {
    DESCRIBE_RECORD(CombatEventInfo)
    using CombatEventType = MoveEditor::CombatEventType;

    CombatEventType eventType = CombatEventType::ToTargetStart;
    CombatEventProperties combatEventProps;
    PlayHitReactionProperties hitRxnProps;
    BuffEventProperties buffEventProps;
    TimeScaleProperties timeScaleProps;
    PauseProperties pauseProps;

    CombatEventInfo() = default;
    explicit CombatEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override;
    bool ShouldSetAnimationEvent() const { return GetFunctionName() != "none"; }
    bool IsTriggerFrame() const;

protected:
    void Fill(MoveAnimationEvent& event) override;
};

struct DamageEventProperties : EventProperties<DamageEventProperties> {
    DESCRIBE_RECORD(DamageEventProperties)

    int32_t _hitEventIndex = 0;
    AttackLevel _attackLevel = AttackLevel::kAttackInvalid;
    float _damage = 0;
    float _mana = 0;
    float _range = 1;
    float _angle = 0;
    BodyPart _pointOfOrigin = BodyPart::Hips;
    Vec3 _offset{0};
    float _knockback = 0;
    float _blockKnockback = -1;
    float _hitStun = 0;
    float _blockStun = 0;
    std::string _hitReaction;
    bool _unblockable = false;
    float _freezeTime = 0.1f;
    float _freezeTimeBlocking = 0.1f;

    void Archive(PropertyArchive& archive);
};

/// A moment at which a move lands. Its effect and its sound play on the targets unless their settings say otherwise.
struct HitEventInfo : EventInfo {
    DESCRIBE_RECORD(HitEventInfo)
    DamageEventProperties _damageProperties;
    ParticleEventProperties _particleProperties{._applyOnTargetList = true};
    AudioEventProperties _audioProperties{._applyOnTargetList = true};
    PlayHitReactionProperties _hitRxnProps;

    HitEventInfo() = default;
    explicit HitEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnInflictHit"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

struct ProjectileEventProperties : EventProperties<ProjectileEventProperties> {
    DESCRIBE_RECORD(ProjectileEventProperties)

    Ref<SceneObject> _prefab;
    /// Chooses the speed so that the projectile arrives at the move's next hit.
    bool _autoVelocity = false;
    float _flyTime = 0;
    float _fadeOutTime = 0;
    BodyPart _spawnAttachment = BodyPart::Root;
    std::string _spawnAttachmentPath;
    Vec3 _spawnOffset{0};
    Vec3 _spawnAngles{0};
    bool _worldSpace = false;
    float _initialVelocity = 0;
    /// Flies back to the reattachment point of the thrower.
    bool _isBoomerang = false;
    float _reattachmentVelocity = 0;
    float _reattachmentAngularVelocity = 0;
    BodyPart _reattachment = BodyPart::Root;
    std::string _reattachmentPath;
    Vec3 _reattachmentOffset{0};
    Vec3 _reattachmentAngles{0};
    bool _reattachmentIsWorldSpace = false;

    std::string PrefabName() const { return _prefab ? _prefab->GetName() : ""; }
    void Archive(PropertyArchive& archive);
};

struct ProjectileEventInfo : EventInfo {
    DESCRIBE_RECORD(ProjectileEventInfo)
    ProjectileEventProperties _projectileProperties;

    ProjectileEventInfo() = default;
    explicit ProjectileEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnSpawnProjectile"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

}  // namespace MoveEditor
