#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "engine/base/text/NumberFormat.h"

#include <algorithm>
#include <array>
#include <concepts>
#include <optional>
#include <span>

namespace engine {

class DateTime;
class TimeSpan;

/// Writes one argument of a pattern. The format is what stands behind the colon, mostly nothing.
using ArgumentFormatter = std::string (*)(const Value& argument, std::string_view format);

/// The usual one: numbers as FormatNumber, dates as DateTime::Format, anything else in its text form.
std::string FormatArgument(const Value& argument, std::string_view format);

/// Fills a pattern: "{0}" is the first argument, "{1,5}" the second with blanks before it up to 5 characters, "{1,-5}"
/// with blanks behind it, "{2:F1}" the third in a format of its own. "{{" and "}}" are plain braces. Throws FormatError
/// when the pattern is malformed or an argument is missing.
std::string FormatValues(std::string_view pattern, std::span<const Value> arguments,
                         ArgumentFormatter formatter = FormatArgument);

/// Splits a pattern into plain texts and placeholders, and passes each to its function.
template <class OnText, class OnPlaceholder>
constexpr void SplitPattern(std::string_view pattern, OnText onText, OnPlaceholder onPlaceholder) {
    std::string_view rest = pattern;
    for (size_t brace; (brace = rest.find_first_of("{}")) != rest.npos;) {
        onText(rest.substr(0, brace));
        const char kind = rest[brace];
        rest.remove_prefix(brace + 1);
        if (rest.starts_with(kind)) {
            onText(rest.substr(0, 1));
            rest.remove_prefix(1);
            continue;
        }
        const size_t end = rest.find_first_of("{}");
        if (kind == '}' || end == rest.npos || rest[end] == '{') throw FormatError("a single brace in a pattern");
        onPlaceholder(rest.substr(0, end));
        rest.remove_prefix(end + 1);
    }
    onText(rest);
}

/// Takes the number of its argument off the start of a placeholder. Nobody needs one above 9999.
constexpr std::optional<size_t> TakeArgumentNumber(std::string_view& placeholder) {
    const size_t digits = std::min(placeholder.find_first_not_of("0123456789"), placeholder.size());
    size_t number = 0;
    for (const char digit : placeholder.substr(0, digits)) number = number * 10 + digit - '0';
    placeholder.remove_prefix(digits);
    return digits > 0 && digits <= 4 ? std::optional(number) : std::nullopt;
}

/// A pattern for so many arguments. One that stands in the source is checked when it is compiled; without arguments it
/// may be any text.
template <size_t count>
class Pattern {
public:
    template <size_t size>
    consteval Pattern(const char (&source)[size]) : text(source) {
        const auto check = [](std::string_view placeholder) {
            if (TakeArgumentNumber(placeholder).value_or(count) >= count)
                throw FormatError("a placeholder without an argument");
        };
        if (count > 0) SplitPattern(text, [](std::string_view) {}, check);
    }
    template <std::convertible_to<std::string_view> T>
    Pattern(const T& text) : text(text) {}

    operator std::string_view() const { return text; }

private:
    std::string_view text;
};

template <class T>
Value ToArgument(const T& argument) {
    if constexpr (NamedEnum<T>) return ToText(argument);
    else if constexpr (std::same_as<T, char>) return std::string(1, argument);
    else if constexpr (std::same_as<T, DateTime> || std::same_as<T, TimeSpan>) return Value::Of(argument);
    else return Value(argument);
}

/// Format("{0:D2}:{1:D2}", minutes, seconds)
template <class... Arguments>
std::string Format(Pattern<sizeof...(Arguments)> pattern, const Arguments&... arguments) {
    return FormatValues(pattern, std::array<Value, sizeof...(arguments)>{ToArgument(arguments)...});
}

}  // namespace engine
