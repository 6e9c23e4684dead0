#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Casts an effect on the characters in a sphere, a swept sphere or a cone. One that lasts casts again at every
/// repeatTick or, without one, leaves an AOESensor.
class EffectAOEModel : public EffectModel {
    DESCRIBE(EffectAOEModel, EffectModel)
public:
    LinkedEffectValueModel radiusFormula;
    /// How far the sphere is swept away from the chain's origin.
    LinkedEffectValueModel sphereCastLength;
    /// The full opening in degrees; only one between 0 and 360 filters.
    LinkedEffectValueModel coneAngle;
    int maxVictims = 100;
    /// Everything that is hit uses up a victim, not only characters.
    bool shouldCountDestructibles = false;
    float repeatTick = 0;

    bool ignoreOwner = false;
    bool ignoreTarget = false;
    bool ignoreDestructibles = false;
    /// The centre effect comes only when nothing was hit.
    bool ignoreCenterEffectWithTargets = false;
    /// Skips those that earlier area effects of the chain have hit.
    bool ignoreRepeatedTargets = false;
    /// Each cast begins with the target after those that the last one hit.
    bool cycleTargets = false;
    /// The centre is the chain's origin instead of the target.
    bool centerOnCaster = false;

    Ref<EffectModel> effect;
    Ref<EffectModel> centerEffect;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
