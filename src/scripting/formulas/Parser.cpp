/*
 * Splits a formula in two passes: Parse cuts it into words and single characters, then
 * CheckMultiCharOps joins neighbours that form one operator.
 */
#include "scripting/formulas/Parser.h"

#include <algorithm>
#include <utility>

namespace game {

using enum Parser::CharType;

static Parser::CharType Classify(char c) {
    const auto isOneOf = [c](std::string_view characters) { return characters.find(c) != characters.npos; };
    if (isOneOf(" \t")) return CT_WHITESPACE;
    if (isOneOf("+-*/^()<>=&|!,")) return CT_DELIM;
    if (isOneOf(".0123456789")) return CT_NUMBER;
    if (isOneOf("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz%_")) return CT_LETTER;
    if (isOneOf("[]")) return CT_BRACKETS;
    return CT_UNDEF;
}

static bool FormOneOperator(const Parser::Token& first, const Parser::Token& second) {
    constexpr std::string_view kPairs[] = {"&&", "||", "<=", ">=", "!=", "<>", "=="};
    if (first.TokenType != CT_DELIM || second.TokenType != CT_DELIM) return false;
    return std::ranges::count(kPairs, first.text + second.text) > 0;
}

Parser::Parser(std::string_view formula) {
    Parse(formula);
    CheckMultiCharOps();
}

void Parser::Parse(std::string_view formula) {
    bool isInWord = false;
    for (size_t i = 0; i < formula.size(); ++i) {
        const CharType type = Classify(formula[i]);
        const bool isWordCharacter = type == CT_NUMBER || type == CT_LETTER;
        if (isWordCharacter && isInWord) {
            Token& word = tokens.back();
            word.text += formula[i];
            // A letter makes a word that began as a number neither number nor name, as in 2x.
            // Digits within a name are fine, so x2 stays a name.
            if (type == CT_LETTER && word.TokenType != CT_LETTER) word.TokenType = CT_UNDEF;
        } else if (isWordCharacter || type == CT_DELIM || type == CT_BRACKETS) {
            tokens.push_back({std::string(1, formula[i]), type, i});
        }
        // Even a dropped character ends the word, so 5#3 gives two tokens.
        isInWord = isWordCharacter;
    }
}

void Parser::CheckMultiCharOps() {
    // The list is taken out and rebuilt from empty. A joined token keeps the position of its first
    // half, and === becomes == and =.
    for (Token& token : std::exchange(tokens, {})) {
        if (!tokens.empty() && FormOneOperator(tokens.back(), token)) tokens.back().text += token.text;
        else tokens.push_back(std::move(token));
    }
}

}  // namespace game
