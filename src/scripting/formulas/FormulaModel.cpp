/*
 * Compiles the formula text on first use, even from const methods, and keeps the compiled
 * expression with its variable names for later calls.
 */
#include "scripting/formulas/FormulaModel.h"

#include "scripting/formulas/EqCompiler.h"

namespace game {

bool FormulaModel::SetFormula(std::string text) {
    formula = std::move(text);
    return Compile();
}

bool FormulaModel::Compile() const {
    // Makes a new object instead of changing the old one, so copies that share the old expression
    // keep it.
    compiledExpression = std::make_shared<EqCompiler>(formula, true);
    try {
        compiledExpression->Compile();
    } catch (const FormulaError&) {
        // This expression is the constant 0, and the empty name list means Evaluate asks for no
        // values.
        compiledExpression = std::make_shared<EqCompiler>(false);
        variables.clear();
        return false;
    }
    variables = compiledExpression->GetVariableList();
    return true;
}

EqCompiler& FormulaModel::CompiledExpression() const {
    if (!compiledExpression) Compile();
    return *compiledExpression;
}

const std::vector<std::string>& FormulaModel::Variables() const {
    if (!compiledExpression) Compile();
    return variables;
}

void FormulaModel::SetVariable(const std::string& name, float value) const {
    CompiledExpression().SetVariable(name, value);
}

float FormulaModel::Calculate() const {
    return static_cast<float>(CompiledExpression().Calculate());
}

}  // namespace game
