#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Measures how far the caster sees toward the target, and casts an effect whose formulas read that as "Range".
class EffectRaycastRangeLimiterModel : public EffectModel {
    DESCRIBE(EffectRaycastRangeLimiterModel, EffectModel)
public:
    Ref<EffectModel> effect;
    /// The result when nothing is in the way.
    LinkedEffectValueModel range;
    /// Taken off the distance to an obstacle.
    float endOffset = 0;
    /// Measures along the caster's facing instead.
    bool isDirectional = false;
    /// Where the line starts, if not where the caster stood.
    std::string sourceBone;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
