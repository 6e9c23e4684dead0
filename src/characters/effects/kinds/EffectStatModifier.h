#pragma once

#include "characters/effects/EffectModel.h"
#include "characters/stats/Stat.h"

namespace game {

/// Modifies one stat for its duration.
class EffectStatModifierModel : public EffectModel {
    DESCRIBE(EffectStatModifierModel, EffectModel)
public:
    eStatType affectedStat = eStatType::MaxHitPoints;
    eCombinationType combinationType = eCombinationType::Add;
    /// Read once, at the start.
    LinkedEffectValueModel modifierFormula;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
