#pragma once

#include "core/Names.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

class EqCompiler;

/// A formula that designers wrote into a data asset, compiled once. One that doesn't compile evaluates to 0. Copies
/// share the compiled expression.
class FormulaModel {
public:
    explicit FormulaModel(std::string text = "") : formula(std::move(text)) {}

    const std::string& Formula() const { return formula; }
    const std::string& ToString() const { return formula; }
    /// False if the data leaves the parameter out.
    bool IsSet() const { return !formula.empty(); }

    /// Both are false if the text doesn't compile.
    bool SetFormula(std::string text);
    bool Compile() const;

    EqCompiler& CompiledExpression() const;
    /// The names that the formula uses, sorted.
    const std::vector<std::string>& Variables() const;

    /// Evaluates the formula with valueOf(name) for each variable.
    template <class ValueOf>
    float Evaluate(const ValueOf& valueOf) const {
        for (const std::string& name : Variables()) SetVariable(name, valueOf(name));
        return Calculate();
    }

private:
    void SetVariable(const std::string& name, float value) const;
    float Calculate() const;

    std::string formula;
    mutable std::shared_ptr<EqCompiler> compiledExpression;
    mutable std::vector<std::string> variables;
};

}  // namespace game
