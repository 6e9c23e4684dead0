/*
 * Small helpers that work byte by byte. White space and letter case are matched for ASCII alone,
 * so the bytes of longer UTF-8 characters pass through unchanged. Trim gives a view into the
 * caller's text, valid no longer than that text; the others that give text build new strings.
 */
#include "engine/base/text/Text.h"

#include <algorithm>
#include <cstdlib>
#include <cxxabi.h>

namespace engine {

namespace {

constexpr std::string_view whiteSpace = " \t\n\v\f\r";

char Lower(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}
char Upper(char c) {
    return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
}

}  // namespace

std::string_view Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(whiteSpace);
    // Without this, blank text would make substr throw.
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(whiteSpace) - first + 1);
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    while (true) {
        const size_t end = text.find(separator);
        // With no separator left, end is npos and the part is all the rest, even if empty: "a,"
        // gives "a" and "".
        parts.emplace_back(text.substr(0, end));
        if (end == std::string_view::npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string Replace(std::string_view text, std::string_view old, std::string_view with) {
    std::string replaced;
    // An empty text would be found at 0 forever, so it counts as not found.
    size_t found = old.empty() ? std::string_view::npos : text.find(old);
    while (found != std::string_view::npos) {
        replaced.append(text.substr(0, found)).append(with);
        text.remove_prefix(found + old.size());
        found = text.find(old);
    }
    return replaced.append(text);
}

std::string ToLower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), Lower);
    return lower;
}

std::string ToUpper(std::string_view text) {
    std::string upper(text);
    std::ranges::transform(upper, upper.begin(), Upper);
    return upper;
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, Lower, Lower);
}

std::string NameOfType(const std::type_info& type) {
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = readable ? readable : type.name();
    // The demangled name is allocated with malloc and is null on failure, which free accepts.
    std::free(readable);
    return name;
}

}  // namespace engine
