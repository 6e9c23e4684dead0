/*
 * Has the receiver's ConditionComponent update its flags whenever a condition starts or stops,
 * while the effect itself only offers its condition for reading.
 */
#include "characters/effects/kinds/EffectCondition.h"

#include "characters/stats/ConditionComponent.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(FormulaTimedModel, durationFormula)
DESCRIBE_MEMBERS(EffectConditionModel, condition)

EffectModelAttribute EffectConditionModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectCondition, ConditionComponent>("Condition",
                                                                         "Apply a condition to a character", "C418C9");
}

void EffectCondition::UpdateFlags() {
    // Start and Stop both end up here. A receiver without the component is left alone.
    if (auto* conditions = Receiver<ConditionComponent>()) conditions->UpdateFlags();
}

Effect::EditorInfo EffectCondition::GetEditorInfo() const {
    EditorInfo info = Effect::GetEditorInfo();
    info["Condition"] = ToText(Condition());
    return info;
}

}  // namespace game
