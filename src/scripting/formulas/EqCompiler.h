#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Why a formula doesn't compile.
class FormulaError : public std::runtime_error {
public:
    explicit FormulaError(const std::string& message, size_t position = 0)
        : std::runtime_error(message), position(position) {}

    /// The offset of the token at fault in the formula, in bytes.
    size_t position;
};

/// Compiles a formula such as "max(Level * 1.5, 10)" once, and evaluates it any number of times without allocating.
///
/// From the loosest binding to the tightest: comparisons with && and || (one level, grouped to the right), + and -,
/// * and /, ^ (grouped to the left), a sign. Truth is 1 or 0. Whatever follows a complete expression is ignored.
class EqCompiler {
public:
    /// A node of the compiled tree.
    class CValue {
    public:
        virtual ~CValue() = default;
        virtual double GetValue() const = 0;
    };
    using Node = std::unique_ptr<CValue>;

    /// A function that formulas can call. The registered instance is a prototype, which makes a node for each call.
    class CFunction : public CValue {
    public:
        /// The name by which it is called.
        virtual std::string_view GetFunction() const = 0;
        /// Throws FormulaError if the number of arguments doesn't fit.
        virtual Node CreateInstance(std::vector<Node> arguments) const = 0;

    protected:
        void CheckParms(const std::vector<Node>& arguments, int required) const;
        /// A negative bound is no bound.
        void CheckParms(const std::vector<Node>& arguments, int minimum, int maximum) const;
    };

    /// Groups, calls and comparisons may nest this deep, which keeps any text from exhausting the stack.
    static constexpr int kMaxDepth = 200;

    explicit EqCompiler(bool includeStandardFunctions) : EqCompiler("0", includeStandardFunctions) {}
    EqCompiler(std::string equation, bool includeStandardFunctions);

    /// Replaces the formula. Variables and functions stay.
    void SetFunction(std::string text);
    /// Throws FormulaError.
    void Compile();
    /// Compiles first if need be.
    double Calculate();

    void SetVariable(std::string_view name, double value) { GetVariableByName(name) = value; }
    /// The names that were set or compiled, sorted.
    std::vector<std::string> GetVariableList() const;
    size_t VariableCount() const { return variables.size(); }

    /// Throws std::invalid_argument if the name is taken.
    void AddFunction(std::unique_ptr<CFunction> prototype);

private:
    class TreeBuilder;

    /// Creates the variable with the value 0 if it is new.
    double& GetVariableByName(std::string_view name);

    std::string equation;
    Node root;
    /// The tree points at these values, so entries are never removed.
    std::map<std::string, double, std::less<>> variables;
    std::map<std::string, std::unique_ptr<CFunction>, std::less<>> functions;
};

}  // namespace game
