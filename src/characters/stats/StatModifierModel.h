#pragma once

#include "characters/stats/GenericFormulaValue.h"
#include "characters/stats/Stat.h"
#include "engine/assets/DataAsset.h"

namespace game {

/// The data of a modifier from an item, an affix or a spirit.
class StatModifierModel : public DataAsset {
    DESCRIBE(StatModifierModel, DataAsset)
public:
    eStatType affectedStat = eStatType::MaxHitPoints;
    eCombinationType combinationType = eCombinationType::Add;
    float amount = 0;
    /// May use "Level" and "Rarity".
    GenericFormulaValueModel amountFormula;
    /// On an affix: adjusts the item's own modifier of the stat instead of adding another.
    bool itemModifier = false;
};

}  // namespace game
