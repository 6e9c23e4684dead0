/*
 * Trims text and compares it with only A to Z folded, independent of the locale; a trimmed view
 * shares the caller's characters.
 */
#include "engine/base/Text.h"

#include <algorithm>

namespace engine {

namespace {

constexpr std::string_view whiteSpace = " \t\n\v\f\r";

char LowerAscii(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}

}  // namespace

std::string_view Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(whiteSpace);
    // Without this, substr would throw for empty or blank text.
    if (first == std::string_view::npos) {
        return {};
    }
    return text.substr(first, text.find_last_not_of(whiteSpace) - first + 1);
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, LowerAscii, LowerAscii);
}

}  // namespace engine
