#include "scripting/formulas/FormulaText.h"

#include <charconv>

namespace game {

std::optional<std::string> FormulaTextFrom(const Value& value) {
    if (const auto* formula = value.As<std::string>()) return *formula;
    if (!value.IsNumber()) return std::nullopt;
    std::string text = value.ToText();
    if (text.find('E') == text.npos) return text;

    // Formulas have no exponents: "5E-05" wouldn't compile, and so evaluate to 0.
    char digits[1100];
    return std::string(digits, std::to_chars(digits, std::end(digits), value.ToNumber(), std::chars_format::fixed).ptr);
}

}  // namespace game
