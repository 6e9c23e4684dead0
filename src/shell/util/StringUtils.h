#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <optional>
#include <string>
#include <string_view>

namespace game::StringUtils {

/// The one whom a text speaks of.
struct Character {
    std::string name;
    /// As in "Sorcerer".
    std::string className;
    bool isMale = true;
};
/// Tells who plays. Whoever knows the characters fills it in.
Delegate<std::optional<Character>()>& GetCurrentCharacter();

/// Fills in what a text says about the player's character: "#CHAR_NAME#", "#CHAR_CLASS_LOWER#",
/// "#CHAR_CLASS_HESHE_UPPER#" and the others.
std::string ReplaceTokens(std::string_view text);

/// With a capital letter at its beginning.
std::string Capitalize(std::string_view text);

}  // namespace game::StringUtils
