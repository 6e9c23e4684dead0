#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Splits a formula into numbers, names and operators. Characters that formulas don't use are dropped.
class Parser {
public:
    enum class CharType { CT_DELIM, CT_WHITESPACE, CT_NUMBER, CT_LETTER, CT_BRACKETS, CT_UNDEF };

    struct Token {
        std::string text;
        CharType TokenType = CharType::CT_UNDEF;
        /// Where it begins in the formula, in bytes.
        size_t position = 0;

        bool operator==(std::string_view other) const { return text == other; }
    };

    explicit Parser(std::string_view formula);

    const std::vector<Token>& GetTokens() const { return tokens; }

private:
    void Parse(std::string_view formula);
    /// Joins pairs such as "<" and "=", also across blanks.
    void CheckMultiCharOps();

    std::vector<Token> tokens;
};

}  // namespace game
