#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

/// Numbers as text and back, the same on every machine: "." before decimals, "," between groups, "-" before negatives.
namespace engine {

template <class T>
concept Integer = std::integral<T> && !std::same_as<T, bool> && !std::same_as<T, char>;

/// Writes up to 7 significant digits of a float and 15 of a double ("0.1", "1E+15", "1E-05", "NaN", "-Infinity") to a
/// place with room for maxNumberSize characters, and gives their end.
char* WriteNumber(char* at, float value);
char* WriteNumber(char* at, double value);
char* WriteNumber(char* at, int64_t value);
char* WriteNumber(char* at, uint64_t value);

inline constexpr size_t maxNumberSize = 24;

template <Integer T>
char* WriteNumber(char* at, T value) {
    return WriteNumber(at, static_cast<std::conditional_t<std::signed_integral<T>, int64_t, uint64_t>>(value));
}

template <class T>
    requires Integer<T> || std::floating_point<T>
void AppendNumber(std::string& text, T value) {
    char digits[maxNumberSize];
    text.append(digits, WriteNumber(digits, value) - digits);
}

template <class T>
    requires Integer<T> || std::floating_point<T>
std::string ToText(T value) {
    std::string text;
    AppendNumber(text, value);
    return text;
}

/// "True" or "False".
std::string ToText(std::same_as<bool> auto value) {
    return value ? "True" : "False";
}

/// All of these allow white space around the number and a leading sign, and give nothing for a number that the type
/// can't hold.
std::optional<int32_t> ParseInt32(std::string_view text);
std::optional<int64_t> ParseInt64(std::string_view text);
std::optional<uint32_t> ParseUInt32(std::string_view text);
std::optional<uint64_t> ParseUInt64(std::string_view text);

/// Also reads a decimal point, an exponent, "," between digits, "NaN" and "Infinity".
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

/// "true" or "false" in any letter case, white space allowed around it.
std::optional<bool> ParseBool(std::string_view text);

}  // namespace engine
