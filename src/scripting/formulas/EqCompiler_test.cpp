/*
 * Tests formulas from text to result: values, error messages with their byte positions, the
 * nesting limit, and what survives a change of formula. The two helpers make a fresh compiler for
 * each formula, one returning the value and the other the error as text, so that cases can be rows
 * of a table. The last test covers FormulaModel, which turns a compile error into 0.
 */
#include "scripting/formulas/EqCompiler.h"

#include "scripting/formulas/FormulaModel.h"

#include <cmath>
#include <gmock/gmock.h>

namespace game {
namespace {

// The formula is compiled by the last call, after a and b have been set.
double Calculate(const std::string& formula) {
    EqCompiler compiler(formula, true);
    compiler.SetVariable("a", 0.5);
    compiler.SetVariable("b", 3);
    return compiler.Calculate();
}

/// The message, and the position behind an "@".
std::string ErrorOf(const std::string& formula) {
    // Only FormulaError is caught, so another exception fails the test. An empty result means that
    // the formula compiled and evaluated.
    try {
        Calculate(formula);
    } catch (const FormulaError& error) {
        return error.what() + ("@" + std::to_string(error.position));
    }
    return "";
}

std::string Repeat(const std::string& piece, int count) {
    std::string text;
    for (int i = 0; i < count; ++i) text += piece;
    return text;
}

TEST(EqCompiler, EvaluatesOperatorsAndFunctions) {
    // Powers group to the left, so 2 ^ 3 ^ 2 is 8 ^ 2. Comparisons group to the right: a > 1 && b
    // > 2 is a > (1 && (b > 2)), then 0.5 > 1, which is 0. The # in 5#3 is dropped but still ends
    // the number, so just the 5 counts. The last three rows would throw if sign(0/0) were
    // evaluated.
    const std::pair<const char*, double> cases[] = {{"2 + 3 * 4", 14},
                                                    {"10 - 4 - 3", 3},
                                                    {"8 / 4 / 2", 1},
                                                    {"2 ^ 3 ^ 2", 64},
                                                    {"- 2 ^ 2", 4},
                                                    {"2 ^ - 1", 0.5},
                                                    {"2 * - 3", -6},
                                                    {"-(-1)", 1},
                                                    {"+.5 + 1.", 1.5},
                                                    {"1 < 2 < 3", 0},
                                                    {"3 > 2 > 1", 1},
                                                    {"a > 1 && b > 2", 0},
                                                    {"(a > 1) || (b > 2)", 1},
                                                    {"b = 3", 1},
                                                    {"b == 2", 0},
                                                    {"b <> 3", 0},
                                                    {"b != 2", 1},
                                                    {"b < = 3", 1},
                                                    {"b >= 4", 0},
                                                    {"1 2", 1},
                                                    {"(a, b)", 0.5},
                                                    {"5#3", 5},
                                                    {"max + 1", 1},
                                                    {"abs (-3)", 3},
                                                    {"max(1, 2", 2},
                                                    {"max(abs(-9), 2 + 3, 4)", 9},
                                                    {"min(3, 9, 4)", 3},
                                                    {"(floor(a))", 0},
                                                    {"ceiling(a)", 1},
                                                    {"round(2.5)", 2},
                                                    {"round(3.5)", 4},
                                                    {"round(-2.5)", -2},
                                                    {"round(-2.6)", -3},
                                                    {"sign(-0.1)", -1},
                                                    {"sign(0)", 0},
                                                    {"if(5, 1, 2)", 1},
                                                    {"if(0, sign(0/0), 2)", 2},
                                                    {"0 && sign(0/0)", 0},
                                                    {"1 || sign(0/0)", 1}};
    for (const auto& [formula, value] : cases) EXPECT_EQ(Calculate(formula), value) << formula;

    // NaN is unequal even to itself, so EXPECT_EQ can't check these.
    for (const char* formula : {"sqrt(-1)", "max(0/0, 1)", "min(1, 0/0, 0)"})
        EXPECT_TRUE(std::isnan(Calculate(formula))) << formula;
    EXPECT_THROW(Calculate("sign(0/0)"), std::domain_error);
}

TEST(EqCompiler, SaysWhatIsWrongAndWhere) {
    // A missing operand is blamed on the operator beside it, or else on the token where the
    // expression should begin: "1 +" fails at 2, "max(1,)" at 6. A wrong argument count points at
    // the function's name.
    const std::pair<const char*, const char*> cases[] = {
        {" # ", "Invalid equation.@0"},
        {"2 * ABS(1)", "Function not found - ABS@4"},
        {"abs(1", "Unmatched parenthesis in equation.@5"},
        {"(1 2)", "Unmatched parenthesis in equation.@3"},
        {"1 +", "Argument not supplied near + operation.@2"},
        {"- - 1", "Argument not supplied near - operation.@0"},
        {"2x * 3", "Argument not supplied near * operation.@3"},
        {"1 + 1.2.3", "Invalid number - 1.2.3@4"},
        {".", "Invalid number - .@0"},
        {"2x", "Missing operand in equation.@0"},
        {"max(1,)", "Missing operand in equation.@6"},
        {"1 + max(1)", "Invalid parameter count. Function 'max' requires a minimum of 2 parameter(s).@4"},
        {"if(1, 2)", "Invalid parameter count. Function 'if' requires 3 parameter(s).@0"}};
    for (const auto& [formula, error] : cases) EXPECT_EQ(ErrorOf(formula), error) << formula;
}

TEST(EqCompiler, NoLengthOrDepthExhaustsTheStack) {
    // The sum becomes one flat node that is evaluated in a loop, so its length adds no depth.
    EXPECT_EQ(Calculate("0" + Repeat("+1", 200'000)), 200'000);
    // Each piece opens one more level of the same rule, so the limit of 200 is reached long before
    // the text ends.
    for (const char* piece : {"(", "abs(", "1<", "-("})
        EXPECT_THAT(ErrorOf(Repeat(piece, 100'000) + "1"), testing::StartsWith("Equation is nested too deeply."))
            << piece;
}

TEST(EqCompiler, VariablesOutlastTheFormula) {
    EqCompiler compiler("y + x * x", false);
    compiler.SetVariable("x", 2);
    // y was not set, so compiling creates it with 0, and 0 + 2 * 2 is 4.
    EXPECT_EQ(compiler.Calculate(), 4);
    EXPECT_THAT(compiler.GetVariableList(), testing::ElementsAre("x", "y"));
    compiler.SetFunction("x + 1");
    EXPECT_EQ(compiler.Calculate(), 3);
    compiler.SetFunction("abs(x)");
    // This compiler was made without the standard functions, so abs is unknown.
    EXPECT_THROW(compiler.Calculate(), FormulaError);
    // The first failure left no tree behind, so this call compiles again and throws again.
    EXPECT_THROW(compiler.Calculate(), FormulaError);
}

TEST(FormulaModel, AFormulaThatDoesNotCompileIsZero) {
    FormulaModel model("Level * 2");
    const auto three = [](const std::string&) { return 3.0f; };
    EXPECT_EQ(model.Evaluate(three), 6);
    EXPECT_FALSE(model.SetFormula("(Level * 2"));
    // The expression that replaced the failed text has no variables and gives 0, not the earlier
    // 6.
    EXPECT_EQ(model.Evaluate(three), 0);
}

}  // namespace
}  // namespace game
