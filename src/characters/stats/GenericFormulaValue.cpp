/*
 * Evaluates formulas from data against a table of variables that the caller owns.
 */
#include "characters/stats/GenericFormulaValue.h"

#include "scripting/formulas/FormulaText.h"

#include <algorithm>

namespace game {

std::optional<GenericFormulaValueModel> GenericFormulaValueModel::FromValue(const Value& value) {
    const auto text = FormulaTextFrom(value);
    return text ? std::optional<GenericFormulaValueModel>(*text) : std::nullopt;
}

bool GenericFormulaValueModel::DoVariablesExist() const {
    // The includes algorithm needs both ranges sorted, which std::set ensures for ValidVariables.
    // A formula without variables always passes.
    return std::ranges::includes(ValidVariables, Variables());
}

GenericFormulaValue GenericFormulaValueModel::CreateValue(const FormulaVariables* variables) const {
    return {*this, variables};
}

float GenericFormulaValue::GetValue() const {
    return model->Evaluate([this](const std::string& name) {
        // Names are looked up at each evaluation, so later changes to the caller's map take
        // effect.
        return variables && variables->contains(name) ? variables->at(name) : 0.0f;
    });
}

}  // namespace game
