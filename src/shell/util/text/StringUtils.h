#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <optional>
#include <string>
#include <string_view>

namespace game::StringUtils {

inline constexpr std::string_view TOKEN_CHAR_GENDER_LOWER = "#CHAR_GENDER_LOWER#";
inline constexpr std::string_view TOKEN_CHAR_GENDER_UPPER = "#CHAR_GENDER_UPPER#";
inline constexpr std::string_view TOKEN_CHAR_NAME = "#CHAR_NAME#";
inline constexpr std::string_view TOKEN_CHAR_NAME_ALLCAPS = "#CHAR_NAME_ALLCAPS#";
inline constexpr std::string_view TOKEN_CHAR_CLASS_LOWER = "#CHAR_CLASS_LOWER#";
inline constexpr std::string_view TOKEN_CHAR_CLASS_UPPER = "#CHAR_CLASS_UPPER#";
inline constexpr std::string_view TOKEN_CHAR_CLASS_HISHER_LOWER = "#CHAR_CLASS_HISHER_LOWER#";
inline constexpr std::string_view TOKEN_CHAR_CLASS_HISHER_UPPER = "#CHAR_CLASS_HISHER_UPPER#";
inline constexpr std::string_view TOKEN_CHAR_CLASS_HESHE_LOWER = "#CHAR_CLASS_HESHE_LOWER#";
inline constexpr std::string_view TOKEN_CHAR_CLASS_HESHE_UPPER = "#CHAR_CLASS_HESHE_UPPER#";

/// The character that a text's tokens refer to.
struct Character {
    std::string name;
    /// As in "Sorcerer".
    std::string className;
    bool isMale = true;
};
/// Returns the player's character. Set by the characters folder.
Delegate<std::optional<Character>()>& GetCurrentCharacter();

/// Replaces the tokens for the player's character: "#CHAR_NAME#", "#CHAR_CLASS_LOWER#", "#CHAR_CLASS_HESHE_UPPER#" and
/// the others.
std::string ReplaceTokens(std::string_view text);

/// The text with its first letter in upper case.
std::string Capitalize(std::string_view text);

/// Looks up a text that is an id, such as "ID_DUNGEON_READY", and returns any other as it is. Data of the dungeons have
/// both.
std::string GetLocalized(std::string text);

}  // namespace game::StringUtils
