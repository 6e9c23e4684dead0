#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Casts an effect on the characters in a sphere, a swept sphere or a cone. With a duration, it casts again at every
/// repeatTick or, without that, uses an AOESensor.
class EffectAOEModel : public EffectModel {
    DESCRIBE(EffectAOEModel, EffectModel)
public:
    LinkedEffectValueModel radiusFormula;
    /// How far the sphere is swept away from the chain's origin.
    LinkedEffectValueModel sphereCastLength;
    /// The full angle of the cone in degrees. Ignored unless between 0 and 360.
    LinkedEffectValueModel coneAngle;
    int maxVictims = 100;
    /// Destructible objects count towards the maximum number of victims, too.
    bool shouldCountDestructibles = false;
    float repeatTick = 0;

    bool ignoreOwner = false;
    bool ignoreTarget = false;
    bool ignoreDestructibles = false;
    /// Casts the centre effect only if nothing was hit.
    bool ignoreCenterEffectWithTargets = false;
    /// Skips targets that earlier area effects of the same cast have hit.
    bool ignoreRepeatedTargets = false;
    /// Each cast starts with the target after the last one that was hit before.
    bool cycleTargets = false;
    /// Uses the cast's origin as the centre instead of the target.
    bool centerOnCaster = false;

    Ref<EffectModel> effect;
    Ref<EffectModel> centerEffect;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
