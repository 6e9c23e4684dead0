/*
 * Registers the described fields of attacks and attack sets, and passes preloading down from a set
 * to its attacks and on to their effects.
 */
#include "characters/data/AutoAttackSetModel.h"

#include "characters/effects/EffectModel.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(AutoAttackModel, startAttackEffectModel, attackEffectModel, attackAnimationVariety, maxVictims,
                 canCharge, fireAtMaxTime, maxChargeTime, startChargeEffectModel, chargeEffectModel, isExpanded)
DESCRIBE_MEMBERS(AutoAttackSetModel, autoAttackName, displayName, description, element, isRanged, range,
                 coneWidthDegrees, attacks, setType, movementSlowFactor, iconName, iconRef, isExpanded)

void AutoAttackModel::Preload() {
    // Effects are optional: an attack that can't charge may leave the last two null.
    for (const auto& effect : {startAttackEffectModel, attackEffectModel, startChargeEffectModel, chargeEffectModel}) {
        if (effect) effect->Preload();
    }
}

void AutoAttackSetModel::Preload() {
    for (const Ref<AutoAttackModel>& attack : attacks) {
        // Empty slots in the set are skipped.
        if (attack) attack->Preload();
    }
}

}  // namespace game
