#pragma once

#include "characters/effects/EffectModel.h"

namespace game {

/// Measures the free distance from the caster towards the target, and casts an effect whose formulas can use it as
/// "Range".
class EffectRaycastRangeLimiterModel : public EffectModel {
    DESCRIBE(EffectRaycastRangeLimiterModel, EffectModel)
public:
    Ref<EffectModel> effect;
    /// The result if there is no obstacle.
    LinkedEffectValueModel range;
    /// Subtracted from the distance to an obstacle.
    float endOffset = 0;
    /// Measures in the direction that the caster faces instead.
    bool isDirectional = false;
    /// The bone at which the line starts; if empty, the caster's position.
    std::string sourceBone;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
