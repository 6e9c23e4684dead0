#pragma once

#include "characters/moves/IFighter.h"
#include "characters/moves/MinerParts.h"
#include "characters/moves/events/EffectEvents.h"
#include "characters/moves/events/PostFxEvents.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/looks/ParticleSystem.h"

#include <memory>
#include <optional>
#include <vector>

namespace game {
class DynamicPointLightInstance;
class TrailRendererInstance;
}  // namespace game

namespace MoveEditor {

ENUM(AttackResult, None, Hit, Blocked, Missed)

/// Plays the particles, sounds, trails, lights and screen effects of one character's moves, and stops each by the rules
/// of its settings. Effects come from pools, which take them back by themselves.
class FXHelper : public Component {
    DESCRIBE(FXHelper, Component)
public:
    using AttackResult = MoveEditor::AttackResult;

    Ref<SceneObject> m_DefaultFXAttachment;
    Ref<SceneObject> m_HeadFXAttachment;
    Ref<SceneObject> m_ChestFXAttachment;
    Ref<SceneObject> m_FootFXAttahment;
    /// Set by the health bar while it exists.
    Ref<SceneObject> m_HealthBarFXAttachment;
    /// On mining avatars only.
    Ref<game::IMinerMoveController> m_MinerMoveController;

    // The attachments; if null, this object.
    SceneObject& FXRootTransform() const { return OrSelf(m_DefaultFXAttachment); }
    SceneObject& HeadNubTransform() const { return OrSelf(m_HeadFXAttachment); }
    SceneObject& ChestNubTransform() const { return OrSelf(m_ChestFXAttachment); }
    SceneObject& FootNubTransform() const { return OrSelf(m_FootFXAttahment); }
    SceneObject& HealthBarTransform() const {
        return m_HealthBarFXAttachment ? *m_HealthBarFXAttachment : HeadNubTransform();
    }

    /// Binds the fighter whose targets, turns and animation are used. A projectile binds the fighter that fired it.
    void Init(game::IFighter* player) { _player = player; }
    /// Mirrors the positions of particles and trails.
    void Flip(bool flipped) { _flipped = flipped; }
    bool IsFlipped() const { return _flipped; }

    /// The effect that now plays for the event, or null. Without forcePlay, an effect that depends on the attack's
    /// outcome waits for ReportAttackResult, and one whose name is playing and can't be overridden doesn't start.
    ParticleSystem* PlayParticle(const ParticleEventProperties& properties, float time, bool forcePlay);
    ParticleSystem* PlayParticle(const ParticleEventProperties& properties, bool forcePlay) {
        return PlayParticle(properties, 0, forcePlay);
    }
    void PlayParticleOnTargetList(ParticleEventProperties properties);
    void StopParticle(std::string_view name, bool clear);
    bool IsPlaying(std::string_view name) const;

    void PlayAudio(const AudioEventProperties& audioPropes, bool forcePlay);
    void PlayAudioOnTargetList(AudioEventProperties audioPropes);
    void StopPersistentAudio(std::string_view eventId);

    void PlayTrailRenderer(const TrailRendererEventProperties& properties);
    void StopTrailRenderer(std::string_view name);
    void PlayDynamicLight(const DynamicLightEventProperties& properties);
    void StopDynamicLight(std::string_view name);

    /// Plays the waiting effects that fit the outcome, and drops the others.
    void ReportAttackResult(AttackResult result);
    /// Stops the effects that are marked as interruptable.
    void InterruptFX();
    /// Stops everything except screen effects.
    void StopAll(bool clearParticles);
    /// Pauses or resumes the trails.
    void FreezeFX(bool freeze);

    AnimatorHash GetCurrentAnimHash() const;
    int GetCurrentTurn() const { return _player ? _player->GetTurn() : 0; }

    // The receivers of move events.
    void OnPlayParticle(const MoveMessage& event);
    void OnStopParticle(const MoveMessage& event) { StopParticle(event->stringParameter, false); }
    void OnClearParticle(const MoveMessage& event) { StopParticle(event->stringParameter, true); }
    void OnPlayAudio(const MoveMessage& event);
    void OnPlayCameraShake(const MoveMessage& event);
    void OnPlayTrailRenderer(const MoveMessage& event);
    void OnStopTrailRenderer(const MoveMessage& event) { StopTrailRenderer(event->stringParameter); }
    void OnPlayDynamicLight(const MoveMessage& event);
    void OnStopDynamicLight(const MoveMessage& event) { StopDynamicLight(event->stringParameter); }
    void OnPostFxBloomEvent(const MoveMessage& event);
    void OnPostFxVignetteEvent(const MoveMessage& event);
    void OnPostFxWarpEvent(const MoveMessage& event);
    void OnModifyEnvironmentLighting(const MoveMessage& event);

    void OnStarted() override { _currentAnimHash = GetCurrentAnimHash(); }
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    /// A running effect's name, and when it stops.
    struct StopRules {
        std::string name;
        bool interruptable = false;
        bool stopOnOverride = false;
        bool stopOnExitAnim = false;
        bool stopOnEndTurn = false;
        std::optional<float> duration;
        std::optional<int> turns;

        // The state at the start of the effect.
        AnimatorHash clipHash;
        double activeTime = 0;
        int activeTurn = 1;

        bool HasExpired(int turn) const;
    };
    struct ParticleInfo : StopRules {
        Ref<ParticleSystem> system;
    };
    struct TrailInfo : StopRules {
        Ref<game::TrailRendererInstance> trail;
    };
    struct LightInfo : StopRules {
        Ref<game::DynamicPointLightInstance> light;
    };
    struct EnvLightingInfo {
        EnvironmentLightingProperties properties;
        float time = 0;
    };

    SceneObject& OrSelf(const Ref<SceneObject>& attachment) const {
        return attachment ? *attachment : GetSceneObject();
    }
    SceneObject& GetCharacter() const { return _player ? _player->GetFighterObject() : GetSceneObject(); }
    std::vector<FXHelper*> GetTargetPlayers() const;
    StopRules Begin(const std::string& name, bool interruptable, bool stopOnExitAnim) const;
    void Renew(StopRules& rules, const ParticleEventProperties& properties) const;

    bool FitsMiner(const ParticleEventProperties& properties) const;
    /// Stops the effects that the event overrides. A looping one continues instead, and is returned.
    ParticleSystem* OverrideParticles(const ParticleEventProperties& properties);
    ParticleSystem* PlaceParticle(const ParticleEventProperties& properties) const;

    /// Stops the effects whose StopRules the predicate picks.
    template <class Predicate>
    void StopWhere(Predicate picks, bool clearParticles = false);
    template <class Kind>
    void StartPostEffect(const MoveMessage& event);
    void UpdateEnvironmentLighting();

    std::vector<ParticleInfo> _activeParticles;
    std::vector<TrailInfo> _activeTrailRenderers;
    std::vector<LightInfo> _activeDynamicLights;
    std::vector<StopRules> _activePersistentAudioEvents;
    std::vector<std::unique_ptr<PostFxEventInfo>> _activePostFxEvents;
    std::optional<EnvLightingInfo> _activeEnvLightingInfo;
    std::vector<ParticleEventProperties> _cachedConditionalParticles;
    std::vector<AudioEventProperties> _cachedConditionalAudioes;
    Ref<game::IFighter> _player;
    AnimatorHash _currentAnimHash = -1;
    bool _flipped = false;
};

}  // namespace MoveEditor
