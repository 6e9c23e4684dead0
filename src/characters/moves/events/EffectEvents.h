#pragma once

#include "characters/moves/events/EventInfo.h"
#include "characters/moves/events/PropertyString.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/animation/AnimationClip.h"
#include "render/effects/AttachTransform.h"
#include "render/particles/ParticleSystemReference.h"

/// The events that play particles, sounds, trails and lights on a character.
namespace MoveEditor {

using game::HeightLock;
using game::ParticleSystemReference;

struct ParticleEventProperties : EventProperties<ParticleEventProperties> {
    DESCRIBE_RECORD(ParticleEventProperties)

    /// The name by which the running effect is stopped or replaced; empty for none.
    std::string _eventName;

    // The rules for stopping the effect.
    bool _interruptable = true;
    bool _stopOnExit = true;
    bool _stopOnOverride = true;
    bool _stopOnDuration = false;
    float _duration = 0;
    bool _stopOnEndTurn = false;
    bool _stopAfterTurns = false;
    int32_t _turns = 0;

    // If any of these is set, the effect waits for the outcome of the attack.
    bool _cancelIfHit = false;
    bool _killIfBlocked = false;
    bool _cancelIfMissed = false;

    /// Plays only on a miner that has this partition, and only the effect for the miner's title.
    std::string _partition;
    /// Plays on each current target instead of the owner.
    bool _applyOnTargetList = false;
    ParticleSystemReference _particleReference;
    ParticleSystemReference _flippedParticleReference;

    // The position of the effect.
    bool _spawnAtOpponent = false;
    bool _spawnAtHitPoint = false;
    bool _spawnAtTargetBase = false;
    bool _attachToOpponent = false;
    BodyPart _bodyPart = BodyPart::Root;
    std::string _attachmentPath;
    bool _parent = false;
    bool _lockRotation = false;
    Vec3 _offset{0};
    bool _lockXOffset = false;
    HeightLock _lockYOffset = HeightLock::Unlocked;
    bool _lockZOffset = false;
    Vec3 _angles{0};
    bool _worldSpace = false;
    Vec3 _scale{1};

    /// Plays only on a miner that needs an engine.
    bool _isNeedEngine = false;
    /// The names of the pools, for when the references aren't set.
    std::string ParticleName;
    std::string FlippedParticleName;

    /// The name of the reference if it is set, else the plain name.
    std::string GetEffectName() const;
    std::string GetFlippedEffectName() const;
    void Archive(PropertyArchive& archive);
};

struct AudioEventProperties : EventProperties<AudioEventProperties> {
    DESCRIBE_RECORD(AudioEventProperties)

    std::string _event;
    bool _applyOnTargetList = false;
    /// Only a persistent sound can be stopped by the rules below.
    bool _isPersistent = false;
    bool _stopOnOverride = false;
    bool _stopOnExitAnim = false;
    bool _stopOnEndTurn = false;
    bool _stopAfterTurns = false;
    int32_t _turns = 0;
    bool _stopOnDuration = false;
    float _duration = 0;
    bool _interruptable = false;
    bool _cancelIfMissed = false;
    bool _cancelIfBlocked = false;
    bool _cancelIfHit = false;

    void Archive(PropertyArchive& archive);
};

struct TrailRendererEventProperties : EventProperties<TrailRendererEventProperties> {
    DESCRIBE_RECORD(TrailRendererEventProperties)

    Ref<SceneObject> _trailRenderer;
    Ref<SceneObject> _trailRendererCrit;
    bool _isInterruptible = true;
    std::string _eventName;
    Ref<SceneObject> _rigPrefab;
    Ref<AnimationClip> _rigAnimClip;
    BodyPart _attachment = BodyPart::Root;
    std::string _attachmentPath;
    /// Follows the attachment instead of staying in the world.
    bool _parent = false;
    bool _lockRotation = false;
    Vec3 _rigOffset{0};
    bool _lockXOffset = false;
    HeightLock _lockYOffset = HeightLock::Unlocked;
    bool _lockZOffset = false;
    /// If off, the offsets of the trail's two edges are ignored.
    bool _useOffsets = false;
    Vec3 _offset1{0};
    Vec3 _offset2{0};
    bool _useLocalOffsets = false;
    Vec3 _angles{0};
    bool _worldSpace = false;
    /// For trails whose times are in frames.
    float _fps = 30;

    /// The names of the objects above, for when those aren't set.
    std::string TrailRendererName;
    std::string TrailRendererNameCrit;
    std::string RigPrefabName;
    std::string RigAnimClipName;

    std::string GetTrailName(bool isCrit) const;
    std::string GetRigClipName() const;
    void ResetUnusedOffsets();
    void Archive(PropertyArchive& archive);
};

struct DynamicLightEventProperties : EventProperties<DynamicLightEventProperties> {
    DESCRIBE_RECORD(DynamicLightEventProperties)

    Ref<SceneObject> _dynamicLight;
    bool _interruptable = false;
    bool _stopOnExit = false;
    std::string _eventName;
    BodyPart _attachment = BodyPart::Root;
    std::string _attachmentPath;
    bool _parent = false;
    Vec3 _offset{0};
    /// Used if the light's object isn't set.
    std::string DynamicLightName;

    std::string GetLightName() const;
    void Archive(PropertyArchive& archive);
};

struct ParticleEventInfo : EventInfo {
    DESCRIBE_RECORD(ParticleEventInfo)
    ParticleEventProperties _particleProperties;

    ParticleEventInfo() = default;
    explicit ParticleEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnPlayParticle"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

struct AudioEventInfo : EventInfo {
    DESCRIBE_RECORD(AudioEventInfo)
    AudioEventProperties _audioProperties;

    AudioEventInfo() = default;
    explicit AudioEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnPlayAudio"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

struct TrailRendererEventInfo : EventInfo {
    DESCRIBE_RECORD(TrailRendererEventInfo)
    TrailRendererEventProperties _trailRendererProperties;
    bool _isEditCrit = false;

    TrailRendererEventInfo() = default;
    explicit TrailRendererEventInfo(const MoveAnimationEvent& event);
    std::string GetFunctionName() const override { return "OnPlayTrailRenderer"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

struct DynamicLightEventInfo : EventInfo {
    DESCRIBE_RECORD(DynamicLightEventInfo)
    DynamicLightEventProperties _dynamicLightProperties;

    DynamicLightEventInfo() = default;
    explicit DynamicLightEventInfo(const MoveAnimationEvent& event);
    std::string GetFunctionName() const override { return "OnPlayDynamicLight"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

}  // namespace MoveEditor
