#pragma once

#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine {

/// The text without the white space at its ends.
std::string_view Trim(std::string_view text);

/// Between any two separators, and so at least one part: "a,,b" gives "a", "" and "b", the empty text "".
std::vector<std::string> Split(std::string_view text, char separator);

std::string Replace(std::string_view text, std::string_view old, std::string_view with);

/// Letter case counts for A to Z alone; other characters stay as they are.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

/// The type's name as the source has it: "engine::Colour".
std::string NameOfType(const std::type_info& type);

}  // namespace engine
