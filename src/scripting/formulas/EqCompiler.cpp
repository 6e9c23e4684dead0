/*
 * Turns formula text into a tree of nodes and evaluates that tree. Parser splits the text into
 * tokens, TreeBuilder walks them with one method for each precedence level, and the root is kept
 * until the formula is replaced or compiled again. Variable nodes refer straight to the values in
 * the compiler's map, so setting a variable changes the next result without another compilation.
 * Function nodes come from the registered prototypes, so a function has to be added before a
 * formula that calls it is compiled.
 */
#include "scripting/formulas/EqCompiler.h"

#include "engine/base/text/Format.h"
#include "scripting/formulas/CFunctionLibrary.h"
#include "scripting/formulas/Parser.h"

#include <charconv>
#include <cmath>

namespace game {

namespace {

using CValue = EqCompiler::CValue;
using Node = EqCompiler::Node;

enum class Level { Relational, AddSub, MultDiv, Power };

struct COperator {
    std::string_view token;
    Level level;
    /// Gets the right operand unevaluated, so that && and || can skip it.
    double (*apply)(double a, const CValue& b);
};

// The && and || rows test the left value first, so 0 && sign(0/0) gives 0 without evaluating sign.
// Equality is exact, with no tolerance.
constexpr COperator kOperators[] = {
    {"+", Level::AddSub, [](double a, const CValue& b) { return a + b.GetValue(); }},
    {"-", Level::AddSub, [](double a, const CValue& b) { return a - b.GetValue(); }},
    {"*", Level::MultDiv, [](double a, const CValue& b) { return a * b.GetValue(); }},
    {"/", Level::MultDiv, [](double a, const CValue& b) { return a / b.GetValue(); }},
    {"^", Level::Power, [](double a, const CValue& b) { return std::pow(a, b.GetValue()); }},
    {">", Level::Relational, [](double a, const CValue& b) { return double(a > b.GetValue()); }},
    {">=", Level::Relational, [](double a, const CValue& b) { return double(a >= b.GetValue()); }},
    {"<", Level::Relational, [](double a, const CValue& b) { return double(a < b.GetValue()); }},
    {"<=", Level::Relational, [](double a, const CValue& b) { return double(a <= b.GetValue()); }},
    {"=", Level::Relational, [](double a, const CValue& b) { return double(a == b.GetValue()); }},
    {"==", Level::Relational, [](double a, const CValue& b) { return double(a == b.GetValue()); }},
    {"!=", Level::Relational, [](double a, const CValue& b) { return double(a != b.GetValue()); }},
    {"<>", Level::Relational, [](double a, const CValue& b) { return double(a != b.GetValue()); }},
    {"&&", Level::Relational, [](double a, const CValue& b) { return double(a != 0 && b.GetValue() != 0); }},
    {"||", Level::Relational, [](double a, const CValue& b) { return double(a != 0 || b.GetValue() != 0); }},
};

// The level must match as well, so each grammar rule sees just its own operators and leaves other
// tokens to its caller.
const COperator* FindOperator(const Parser::Token& token, Level level) {
    for (const COperator& candidate : kOperators) {
        if (candidate.level == level && token == candidate.token) return &candidate;
    }
    return nullptr;
}

struct CNumber : CValue {
    explicit CNumber(double value) : value(value) {}
    double GetValue() const override { return value; }
    double value;
};

// Holds a reference, so a later SetVariable shows in the next evaluation. The map entry must
// outlive the node.
struct CVariable : CValue {
    explicit CVariable(const double& value) : value(value) {}
    double GetValue() const override { return value; }
    const double& value;
};

struct CSignNeg : CValue {
    explicit CSignNeg(Node operand) : operand(std::move(operand)) {}
    double GetValue() const override { return -operand->GetValue(); }
    Node operand;
};

/// Operands joined from left to right. One flat node, so that a long sum doesn't make the tree deep.
struct CChain : CValue {
    explicit CChain(Node first) : first(std::move(first)) {}
    double GetValue() const override {
        double value = first->GetValue();
        for (const auto& [operation, operand] : rest) value = operation->apply(value, *operand);
        return value;
    }
    Node first;
    std::vector<std::pair<const COperator*, Node>> rest;
};

}  // namespace

/// Parses by recursive descent. A rule gives null where an operand is missing; its caller knows which error that is.
class EqCompiler::TreeBuilder {
public:
    explicit TreeBuilder(EqCompiler& compiler)
        : compiler(compiler), parser(compiler.equation), end{.position = compiler.equation.size()} {}

    Node Build() {
        if (parser.GetTokens().empty()) throw FormulaError("Invalid equation.");
        const Token& start = Current();
        return Require(Relational(), start);
    }

private:
    using Token = Parser::Token;

    // Past the last token this gives end, whose empty text matches no operator and whose position
    // is the formula's length, so the rules need no bounds checks.
    const Token& Current() const { return index < parser.GetTokens().size() ? parser.GetTokens()[index] : end; }

    const Token& Take() {
        const Token& token = Current();
        ++index;
        return token;
    }

    bool TakeIf(std::string_view text) {
        if (Current() != text) return false;
        ++index;
        return true;
    }

    static Node Require(Node operand, const Token& start) {
        if (!operand) throw FormulaError("Missing operand in equation.", start.position);
        return operand;
    }

    static FormulaError MissingArgument(const Token& operation) {
        return FormulaError("Argument not supplied near " + operation.text + " operation.", operation.position);
    }

    // The right operand is parsed by this same rule, which groups to the right: 1 < 2 < 3 is 1 <
    // (2 < 3), then 1 < 1, which is 0. Groups, function arguments and right operands of
    // comparisons all pass through here, so counting the depth here covers every way to nest. An
    // error skips the decrement, but it also ends the builder.
    Node Relational() {
        if (++depth > kMaxDepth) throw FormulaError("Equation is nested too deeply.", Current().position);
        Node node = Chain(Level::Relational, &TreeBuilder::AddSub, &TreeBuilder::Relational);
        --depth;
        return node;
    }
    Node AddSub() { return Chain(Level::AddSub, &TreeBuilder::MultDiv, &TreeBuilder::MultDiv); }
    Node MultDiv() { return Chain(Level::MultDiv, &TreeBuilder::Power, &TreeBuilder::Power); }
    Node Power() { return Chain(Level::Power, &TreeBuilder::Sign, &TreeBuilder::Sign); }

    Node Chain(Level level, Node (TreeBuilder::*parseFirst)(), Node (TreeBuilder::*parseNext)()) {
        Node first = (this->*parseFirst)();
        // Without an operator of this level the operand goes back as it is, null included, and a
        // rule further up reports the gap.
        if (!FindOperator(Current(), level)) return first;

        auto chain = std::make_unique<CChain>(std::move(first));
        while (const COperator* operation = FindOperator(Current(), level)) {
            const Token& token = Take();
            Node operand = (this->*parseNext)();
            // A missing first operand is reported only here, where the operator can be named: 2x *
            // 3 fails at the *.
            if (!chain->first || !operand) throw MissingArgument(token);
            chain->rest.emplace_back(operation, std::move(operand));
        }
        return chain;
    }

    // Takes at most one sign and applies it to what Paren returns, so it binds tighter than ^: - 2
    // ^ 2 is (-2) ^ 2, which is 4. A second sign isn't an operand, so - - 1 fails at the first.
    Node Sign() {
        const Token& sign = Current();
        if (TakeIf("+") || !TakeIf("-")) return Paren();
        Node operand = Paren();
        if (!operand) throw MissingArgument(sign);
        return std::make_unique<CSignNeg>(std::move(operand));
    }

    // Consumes a token even if it can't begin an operand. The null returned then makes a caller
    // throw, so that token isn't needed again.
    Node Paren() {
        const Token& token = Take();
        if (token == "(") {
            Node group = Enclosed();
            // Enclosed also stops at a comma, which stays in place here: (a, b) gives a.
            TakeIf(")");
            return group;
        }
        if (token.TokenType == Parser::CharType::CT_NUMBER) return Number(token);
        if (token.TokenType != Parser::CharType::CT_LETTER) return nullptr;
        // A name is a function only if a parenthesis follows. In max + 1 it is a variable, which
        // starts at 0.
        if (TakeIf("(")) return Call(token);
        return std::make_unique<CVariable>(compiler.GetVariableByName(token.text));
    }

    /// The expression behind an opening parenthesis.
    Node Enclosed() {
        const Token& start = Current();
        Node expression = Relational();
        if (Current() != "," && Current() != ")")
            throw FormulaError("Unmatched parenthesis in equation.", Current().position);
        return Require(std::move(expression), start);
    }

    static Node Number(const Token& token) {
        double value = 0;
        const char* last = token.text.data() + token.text.size();
        const auto [stop, error] = std::from_chars(token.text.data(), last, value);
        // The conversion stops at the first character that doesn't fit, so the whole token must
        // have been used: 1.2.3 stops after 1.2.
        if (error != std::errc() || stop != last) throw FormulaError("Invalid number - " + token.text, token.position);
        return std::make_unique<CNumber>(value);
    }

    Node Call(const Token& name) {
        const auto function = compiler.functions.find(name.text);
        if (function == compiler.functions.end())
            throw FormulaError("Function not found - " + name.text, name.position);

        std::vector<Node> arguments;
        arguments.push_back(Enclosed());
        while (TakeIf(",")) {
            const Token& start = Current();
            arguments.push_back(Require(Relational(), start));
        }
        // Stored formulas may lack the parenthesis after the second argument.
        TakeIf(")");
        // CreateInstance knows the argument count but not the place, so the position is filled in
        // here. Errors within the arguments were thrown before this block and keep their own
        // positions.
        try {
            return function->second->CreateInstance(std::move(arguments));
        } catch (FormulaError& error) {
            error.position = name.position;
            throw;
        }
    }

    EqCompiler& compiler;
    const Parser parser;
    const Token end;
    size_t index = 0;
    int depth = 0;
};

void EqCompiler::CFunction::CheckParms(const std::vector<Node>& arguments, int required) const {
    if (std::ssize(arguments) == required) return;
    throw FormulaError(
        engine::Format("Invalid parameter count. Function '{0}' requires {1} parameter(s).", GetFunction(), required));
}

void EqCompiler::CFunction::CheckParms(const std::vector<Node>& arguments, int minimum, int maximum) const {
    if (std::ssize(arguments) < minimum) {
        throw FormulaError(engine::Format(
            "Invalid parameter count. Function '{0}' requires a minimum of {1} parameter(s).", GetFunction(), minimum));
    }
    if (maximum >= 0 && std::ssize(arguments) > maximum) {
        throw FormulaError(
            engine::Format("Invalid parameter count. Function '{0}' is limited to a maximum of {1} parameter(s).",
                           GetFunction(), maximum));
    }
}

// Doesn't compile yet, so a wrong formula throws only in Compile or Calculate.
EqCompiler::EqCompiler(std::string equation, bool includeStandardFunctions) : equation(std::move(equation)) {
    if (includeStandardFunctions) CFunctionLibrary::AddFunctions(*this);
}

void EqCompiler::SetFunction(std::string text) {
    equation = std::move(text);
    root.reset();
}

void EqCompiler::Compile() {
    // Cleared first, so that a failed build leaves no tree and the next Calculate compiles, and
    // throws, again.
    root.reset();
    root = TreeBuilder(*this).Build();
}

double EqCompiler::Calculate() {
    if (!root) Compile();
    return root->GetValue();
}

std::vector<std::string> EqCompiler::GetVariableList() const {
    std::vector<std::string> names;
    for (const auto& [name, value] : variables) names.push_back(name);
    return names;
}

void EqCompiler::AddFunction(std::unique_ptr<CFunction> prototype) {
    const std::string name(prototype->GetFunction());
    if (functions.contains(name)) throw std::invalid_argument("There already is a function named " + name);
    functions.emplace(name, std::move(prototype));
}

// A std::map doesn't move its entries, so the references held by the tree survive later
// insertions. Looking up by view builds a string only for a new name.
double& EqCompiler::GetVariableByName(std::string_view name) {
    const auto found = variables.find(name);
    return found != variables.end() ? found->second : variables[std::string(name)];
}

}  // namespace game
