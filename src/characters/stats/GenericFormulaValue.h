#pragma once

#include "engine/base/Value.h"
#include "scripting/formulas/FormulaModel.h"

#include <map>
#include <optional>
#include <set>

namespace game {

class GenericFormulaValue;
using FormulaVariables = std::map<std::string, float>;

/// A formula over variables that the caller supplies, such as an item's "Level" and "Rarity".
class GenericFormulaValueModel : public FormulaModel {
public:
    GenericFormulaValueModel(std::string text = "0") : FormulaModel(std::move(text)) {}
    /// From data: a text or a number.
    static std::optional<GenericFormulaValueModel> FromValue(const Value& value);

    std::set<std::string> ValidVariables;

    /// True if the formula uses only ValidVariables.
    bool DoVariablesExist() const;
    /// The value refers to the model and the variables, which must outlive it.
    GenericFormulaValue CreateValue(const FormulaVariables* variables = nullptr) const;
};

class GenericFormulaValue {
public:
    GenericFormulaValue(const GenericFormulaValueModel& model, const FormulaVariables* variables)
        : model(&model), variables(variables) {}

    /// Variables that aren't supplied are 0.
    float GetValue() const;

private:
    const GenericFormulaValueModel* model;
    const FormulaVariables* variables;
};

}  // namespace game
