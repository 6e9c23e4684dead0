#pragma once

#include "characters/moves/events/CombatEvents.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

/// Plays the particle and the sound of hit events, on its own character or on the fighter's targets.
class HitMono : public Component {
    DESCRIBE(HitMono, Component)
public:
    using ParticleEventProperties = MoveEditor::ParticleEventProperties;
    using AudioEventProperties = MoveEditor::AudioEventProperties;

    /// Called by the fighter. This isn't a described method, since it would then also be called by the event itself.
    void OnInflictHit(const MoveEditor::MoveMessage& event);
    /// Ignores settings without the name of an effect or sound.
    void SpawnHit(const ParticleEventProperties& particleProperties, const AudioEventProperties& audioProperties);
    void SpawnParitcle(const ParticleEventProperties& properties, bool applyOnTargetList);
    /// The sound is posted in the next frame step.
    void SpawnAudio(const AudioEventProperties& properties, bool applyOnTargetList);
    void SpawnParticleOnTargetList(const ParticleEventProperties& properties);
    void SpawnAudioOnTargetList(const AudioEventProperties& properties);
    void PlayAudio(const AudioEventProperties& audioProperties);
    void Cleanup();

    void OnFrame() override;
    void OnDestroyed() override { Cleanup(); }

private:
    struct ParticleCell {
        Ref<ParticleSystem> ps;
        float timeLeft = 0;
    };

    std::vector<HitMono*> GetTargets() const;

    std::vector<ParticleCell> listPC;
    std::vector<AudioEventProperties> listAC;
};

}  // namespace game
