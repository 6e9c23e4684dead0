/*
 * Decides for one character at a time whether it may enter a text. Validate picks the rule, and
 * the helpers give back the character, a changed one or 0. Letters and digits are the ASCII ones,
 * except where a rule lets other characters through. A character is judged against the text so
 * far, not the finished whole: a lone minus passes as the start of a number.
 */
#include "engine/ui/controls/Validation.h"

#include <algorithm>

namespace engine {

namespace {

bool IsDigit(char16_t c) {
    return c >= u'0' && c <= u'9';
}
bool IsLower(char16_t c) {
    return c >= u'a' && c <= u'z';
}
bool IsUpper(char16_t c) {
    return c >= u'A' && c <= u'Z';
}
bool Has(std::u16string_view text, char16_t c) {
    return text.find(c) != text.npos;
}
char16_t ToLower(char16_t c) {
    return IsUpper(c) ? c - u'A' + u'a' : c;
}
char16_t ToUpper(char16_t c) {
    return IsLower(c) ? c - u'a' + u'A' : c;
}

char16_t ValidateNumber(std::u16string_view text, int index, char16_t c, bool hasDecimals) {
    const bool isSign = c == u'-' && index == 0 && !Has(text, u'-');
    const bool isPoint = c == u'.' && hasDecimals && !Has(text, u'.');
    return IsDigit(c) || isSign || isPoint ? c : 0;
}

/// Each word begins with a capital letter; single spaces and one apostrophe may stand between letters.
char16_t ValidateName(std::u16string_view text, int index, char16_t c) {
    const int end = static_cast<int>(text.size()) - 1;
    // The index is clamped, so at the end of "Al" both last and next are the "l". An empty text
    // counts as ending in a space, which makes the first letter a capital and refuses a space or
    // an apostrophe.
    const char16_t last = text.empty() ? u' ' : text[std::clamp(index, 0, end)];
    const char16_t next = text.empty() ? u'\n' : text[std::clamp(index + 1, 0, end)];
    const bool isBetweenLetters = last != u' ' && last != u'\'' && next != u'\'';
    if (IsLower(c)) return last == u' ' ? ToUpper(c) : c;
    // After an apostrophe a capital may stay, as in "O'Brien", but a small letter isn't raised
    // there.
    if (IsUpper(c)) return last == u' ' || last == u'\'' ? c : ToLower(c);
    if (c == u'\'') return isBetweenLetters && !Has(text, u'\'') ? c : 0;
    if (c == u' ') return isBetweenLetters && next != u' ' ? c : 0;
    return 0;
}

}  // namespace

char16_t Validate(Validation rule, std::u16string_view text, int index, char16_t c) {
    switch (rule) {
        case Validation::None: return c;
        case Validation::Integer: return ValidateNumber(text, index, c, false);
        case Validation::Float: return ValidateNumber(text, index, c, true);
        case Validation::Alphanumeric: return IsDigit(c) || IsLower(c) || IsUpper(c) ? c : 0;
        // Capitals are let in as small letters; ToLower leaves digits as they are.
        case Validation::Username: return IsDigit(c) || IsLower(ToLower(c)) ? ToLower(c) : 0;
        case Validation::Name: return ValidateName(text, index, c);
        case Validation::Filename: return Has(u":/\\<>|^*;\"`\t\n", c) ? 0 : c;
    }
    return c;
}

}  // namespace engine
