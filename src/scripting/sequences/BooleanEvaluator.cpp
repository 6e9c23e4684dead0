#include "scripting/sequences/BooleanEvaluator.h"

#include "core/Names.h"
#include "engine/base/text/Text.h"

#include <stdexcept>
#include <string_view>

namespace QZ::Sequence::BooleanEvaluator {

namespace {

struct Rule {
    std::string_view pattern;
    std::string_view replacement;
};

constexpr Rule kSpellings[] = {{"FALSE", "0"}, {"TRUE", "1"}, {"AND", "&&"},   {"OR", "||"},   {" ", ""},
                               {"!0", "1"},    {"!1", "0"},   {"!(0)", "(1)"}, {"!(1)", "(0)"}};

// Their order is part of the language: graphs may rely on how it decides expressions without brackets.
constexpr Rule kRules[] = {{"(0)", "0"},  {"(1)", "1"},  {"0&&0", "0"}, {"0&&1", "0"}, {"1&&0", "0"},
                           {"1&&1", "1"}, {"0||0", "0"}, {"0||1", "1"}, {"1||0", "1"}, {"1||1", "1"}};

}  // namespace

bool Evaluate(const std::string& expression) {
    std::string text = ToUpper(expression);
    for (const Rule& spelling : kSpellings) text = Replace(text, spelling.pattern, spelling.replacement);

    for (bool isShorter = true; isShorter && text.size() > 1;) {
        isShorter = false;
        for (const Rule& rule : kRules) {
            if (text.find(rule.pattern) != std::string::npos) {
                text = Replace(text, rule.pattern, rule.replacement);
                isShorter = true;
            }
            // The brackets must still be there when their content is negated.
            if (isShorter) text = Replace(Replace(text, "!(0)", "(1)"), "!(1)", "(0)");
        }
    }
    if (text != "0" && text != "1") throw std::invalid_argument("Couldn't evaluate expression: " + expression);
    return text == "1";
}

}  // namespace QZ::Sequence::BooleanEvaluator
