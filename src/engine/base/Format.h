#pragma once

#include "engine/base/Enum.h"
#include "engine/base/NumberFormat.h"
#include "engine/base/Value.h"

#include <array>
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

template <class T>
Value ToArgument(const T& argument) {
    if constexpr (NamedEnum<T>) return ToText(argument);
    else if constexpr (std::same_as<T, char>) return std::string(1, argument);
    else if constexpr (std::same_as<T, DateTime> || std::same_as<T, TimeSpan>) return Value::Of(argument);
    else return Value(argument);
}

/// Format("{0:D2}:{1:D2}", minutes, seconds)
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
    return FormatValues(pattern, std::array<Value, sizeof...(arguments)>{ToArgument(arguments)...});
}

}  // namespace engine
