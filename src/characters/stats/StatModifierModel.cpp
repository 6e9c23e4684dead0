/*
 * Lists the fields of a modifier asset for the engine's descriptions.
 */
#include "characters/stats/StatModifierModel.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(StatModifierModel, affectedStat, combinationType, amount, amountFormula, itemModifier)

}  // namespace game
