/*
 * Fills a text's tokens with the player's name, class and pronouns, and offers the helpers for
 * capitals and text ids. ReplaceTokens asks the delegate for the character on each call, so a
 * change of character shows in the next text.
 */
#include "shell/util/text/StringUtils.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"

#include <unicode/uchar.h>

namespace game::StringUtils {

static Global<Delegate<std::optional<Character>()>> currentCharacter;

Delegate<std::optional<Character>()>& GetCurrentCharacter() {
    return *currentCharacter;
}

/// Also letters beyond A to Z.
static std::string ToUpperLetters(std::string_view text) {
    std::string upper;
    // u_toupper maps one code point to one, so a letter whose capital takes two, such as "ß",
    // stays as it is.
    for (const char32_t letter : CodePoints(text)) AppendUtf8(upper, u_toupper(letter));
    return upper;
}

std::string ReplaceTokens(std::string_view text) {
    std::string filled(text);
    const auto character = GetCurrentCharacter()();
    // Without a character the tokens stay in the text, and only a warning tells of it.
    if (!character) {
        QZ::Debug::LogWarning("StringUtils::ReplaceTokens character was null");
        return filled;
    }
    const bool isMale = character->isMale;
    // All replacements are made up front, whichever tokens occur, so an empty name or class logs
    // Capitalize's warning.
    const std::pair<std::string_view, std::string> tokens[] = {
        {TOKEN_CHAR_GENDER_LOWER, isMale ? "male" : "female"},
        {TOKEN_CHAR_GENDER_UPPER, isMale ? "Male" : "Female"},
        {TOKEN_CHAR_NAME, Capitalize(character->name)},
        {TOKEN_CHAR_NAME_ALLCAPS, ToUpperLetters(character->name)},
        {TOKEN_CHAR_CLASS_LOWER, ToLower(character->className)},
        {TOKEN_CHAR_CLASS_UPPER, Capitalize(character->className)},
        {TOKEN_CHAR_CLASS_HISHER_LOWER, isMale ? "his" : "her"},
        {TOKEN_CHAR_CLASS_HISHER_UPPER, isMale ? "His" : "Her"},
        {TOKEN_CHAR_CLASS_HESHE_LOWER, isMale ? "he" : "she"},
        {TOKEN_CHAR_CLASS_HESHE_UPPER, isMale ? "He" : "She"},
    };
    // The closing "#" is part of each token, so "#CHAR_NAME#" can't match inside
    // "#CHAR_NAME_ALLCAPS#".
    for (const auto& [token, replacement] : tokens) filled = Replace(filled, token, replacement);
    return filled;
}

std::string GetLocalized(std::string text) {
    return text.starts_with("ID_") ? QZ::Localizer::GetString(text) : text;
}

std::string Capitalize(std::string_view text) {
    if (text.empty()) {
        QZ::Debug::LogWarning("StringUtils::Capitalize received null string");
        return "";
    }
    // The first letter may be several bytes long: "élan" starts with two, which become "É", and
    // "lan" follows unchanged.
    const std::string_view first = CodePoints(text).begin().Bytes();
    return ToUpperLetters(first).append(text.substr(first.size()));
}

}  // namespace game::StringUtils
