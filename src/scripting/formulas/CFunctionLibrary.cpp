/*
 * Keeps a table of the built-in formula functions and registers one prototype with the compiler
 * for each row. When a formula calls a function, its prototype checks the argument count and makes
 * a node that owns the argument nodes. Evaluating that node goes through the function pointer in
 * its row. The evaluators index their arguments unchecked, so they rely on the earlier count
 * check.
 */
#include "scripting/formulas/CFunctionLibrary.h"

#include "engine/base/maths/Maths.h"
#include "scripting/formulas/EqCompiler.h"

#include <cmath>
#include <functional>

namespace game {

namespace {

using Node = EqCompiler::Node;
using Arguments = std::vector<Node>;

struct Definition {
    std::string_view name;
    double (*evaluate)(const Arguments&);
    int argumentCount = 1;
    bool takesMore = false;
};

template <double (*function)(double)>
double Unary(const Arguments& arguments) {
    return function(arguments[0]->GetValue());
}

/// If any argument is NaN, so is the result.
template <class IsBetter>
double Extreme(const Arguments& arguments) {
    double best = arguments[0]->GetValue();
    for (size_t i = 1; i < arguments.size(); ++i) {
        const double value = arguments[i]->GetValue();
        // NaN needs its own test because it compares false. Once in best it stays, since no later
        // value compares as better.
        if (std::isnan(value) || IsBetter()(value, best)) best = value;
    }
    return best;
}

double Sign(double value) {
    // Both comparisons below are false for NaN, so without this check the result would be 0.
    if (std::isnan(value)) throw std::domain_error("A formula has asked for the sign of NaN");
    return (value > 0) - (value < 0);
}

// Evaluates only the chosen branch, so if(0, sign(0/0), 2) gives 2 without throwing. A NaN
// condition picks the second argument, being unequal to 0.
double If(const Arguments& arguments) {
    return arguments[arguments[0]->GetValue() != 0 ? 1 : 2]->GetValue();
}

constexpr Definition kDefinitions[] = {
    {"abs", Unary<std::fabs>},
    {"acos", Unary<std::acos>},
    {"asin", Unary<std::asin>},
    {"atan", Unary<std::atan>},
    {"ceiling", Unary<std::ceil>},
    {"cos", Unary<std::cos>},
    {"cosh", Unary<std::cosh>},
    {"exp", Unary<std::exp>},
    {"floor", Unary<std::floor>},
    {"log", Unary<std::log>},
    {"log10", Unary<std::log10>},
    {"max", Extreme<std::greater<>>, 2, true},
    {"min", Extreme<std::less<>>, 2, true},
    {"round", Unary<engine::RoundToEven>},
    {"sign", Unary<Sign>},
    {"sin", Unary<std::sin>},
    {"sinh", Unary<std::sinh>},
    {"sqrt", Unary<std::sqrt>},
    {"tan", Unary<std::tan>},
    {"tanh", Unary<std::tanh>},
    {"if", If, 3},
};

class StandardFunction : public EqCompiler::CFunction {
public:
    explicit StandardFunction(const Definition& definition, Arguments arguments = {})
        : definition(definition), arguments(std::move(arguments)) {}

    double GetValue() const override { return definition.evaluate(arguments); }
    std::string_view GetFunction() const override { return definition.name; }

    Node CreateInstance(Arguments given) const override {
        if (definition.takesMore) CheckParms(given, definition.argumentCount, -1);
        else CheckParms(given, definition.argumentCount);
        return std::make_unique<StandardFunction>(definition, std::move(given));
    }

private:
    // Refers to a row of kDefinitions, which lives as long as the program.
    const Definition& definition;
    Arguments arguments;
};

}  // namespace

void CFunctionLibrary::AddFunctions(EqCompiler& compiler) {
    for (const Definition& definition : kDefinitions)
        compiler.AddFunction(std::make_unique<StandardFunction>(definition));
}

}  // namespace game
