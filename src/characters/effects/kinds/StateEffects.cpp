/*
 * Acts on the state of a character or an ability: kills the target, ends the casting ability,
 * mutes the caster's attack sounds, or finishes without any action. The kill and the ability's end
 * happen once, when the effect is applied, while the mute lasts from Start() to Stop().
 */
#include "characters/effects/kinds/StateEffects.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CombatController.h"
#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(EffectForceKillModel)
DESCRIBE_MEMBERS(EffectEndAbilityModel)
DESCRIBE_MEMBERS(EffectMuteModel, muteAutoAttacks)
DESCRIBE_MEMBERS(EffectSetCharacterStateModel, characterState)

class EffectForceKill : public Effect {
    // A target without stats is left alone.
    void ApplyToTarget(SceneObject& target) override {
        if (auto* stats = target.Get<StatsComponent>()) stats->ForceKill();
    }
};

// Handles targets and positions alike, since the ability ends whatever the cast was aimed at.
class EffectEndAbility : public Effect {
    void ApplyToTarget(SceneObject&) override { EndAbility(); }
    void ApplyAtPosition(const Vec3&) override { EndAbility(); }

    void EndAbility() {
        // This can stop the effects that wait for the ability's end, even the parent that is just
        // casting this one, so nothing should follow it here.
        if (Context().Ability) Context().Ability->EndFinish();
    }
};

class EffectMute : public EffectOf<EffectMuteModel> {
    void Start() override {
        const SceneObject* source = Context().Source.Get();
        // Stays null if the model doesn't mute attacks, so that Stop() takes nothing off the
        // count.
        combat = source && Parameters().muteAutoAttacks ? source->Get<CombatController>() : nullptr;
        // A count lets mutes overlap: two of them raise it to 2, and the end of the first leaves
        // 1, which is still muted.
        if (combat) combat->SetShouldMuteAutoAttackSounds(combat->ShouldMuteAutoAttackSounds() + 1);
    }

    void Stop() override {
        if (combat) combat->SetShouldMuteAutoAttackSounds(combat->ShouldMuteAutoAttackSounds() - 1);
    }

    Ref<CombatController> combat;
};

class EffectSetCharacterState : public Effect {
    void Start() override { isFinished = false; }
    void UpdateEffect() override { isFinished = true; }
    // The base isn't asked, so a duration of 9 doesn't keep this effect alive past its first
    // update.
    bool IsFinished() const override { return isFinished; }

    bool isFinished = false;
};

EffectModelAttribute EffectForceKillModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectForceKill>(
        "Force Kill", "Immediatelly kills a character removing it from the world. It won't drop any loop or give XP",
        "4EF5D1");
}

EffectModelAttribute EffectEndAbilityModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectEndAbility>(
        "End Ability",
        "Stop this ability. Use this when the sequence of effects should determine when the ability is done casting.",
        "8F00FF");
}

void EffectEndAbilityModel::SetRequiredParameterValues() {
    duration = 0;
    owner = eOwner::Source;
}

EffectModelAttribute EffectMuteModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectMute, IEffectReceiverComponent>("Mute Effect",
                                                                          "Mutes specified audio on owner.", "F64A8A");
}

EffectModelAttribute EffectSetCharacterStateModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectSetCharacterState, CharacterComponent>(
        "Set Character State", "Switches the character to the given state", "F5C71A");
}

}  // namespace game
