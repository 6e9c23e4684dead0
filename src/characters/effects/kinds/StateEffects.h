#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Kills its target without a killer, so that nobody is rewarded.
class EffectForceKillModel : public EffectModel {
    DESCRIBE(EffectForceKillModel, EffectModel)
public:
    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"inheritDuration", "duration", "endEvents"}; }
    void SetRequiredParameterValues() override { duration = 0; }
};

/// Ends the ability that has cast it.
class EffectEndAbilityModel : public EffectModel {
    DESCRIBE(EffectEndAbilityModel, EffectModel)
public:
    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override {
        return {"owner", "inheritDuration", "duration", "endEvents", "targetType"};
    }
    void SetRequiredParameterValues() override;
};

/// Mutes the sounds of the caster's attacks.
class EffectMuteModel : public EffectModel {
    DESCRIBE(EffectMuteModel, EffectModel)
public:
    bool muteAutoAttacks = false;

    EffectModelAttribute GetAttribute() const override;
};

ENUM(eCharacterState, Spawn = 0, Idle, Move, AttackTarget, ChaseTarget, ChaseCast, PreparingToCast, Casting, Fear,
     MoveAndAttack, ChargeAttack, Death, Transform, Dash, ChaseTargetSlot, Interrupt, Interact, PostSpawnLoop,
     PostSpawnToIdle, SpecialAnimation, Dialogue)

/// Ends at its first update. Characters no longer have these states, but stored abilities still name them.
class EffectSetCharacterStateModel : public EffectModel {
    DESCRIBE(EffectSetCharacterStateModel, EffectModel)
public:
    eCharacterState characterState = eCharacterState::Spawn;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"targetType", "endEvents"}; }
};

}  // namespace game
