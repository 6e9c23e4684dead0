#pragma once

#include "characters/effects/kinds/EffectCondition.h"

namespace game {

/// Adds stacks of a buff or a debuff to a character. GlobalBuffData defines the effect of a stack.
class EffectBuffModel : public FormulaTimedModel {
    DESCRIBE(EffectBuffModel, FormulaTimedModel)
public:
    eEditorBuffType buffType = eEditorBuffType::Strengthen;
    LinkedEffectValueModel stacksFormula;

    EffectModelAttribute GetAttribute() const override;
};

}  // namespace game
