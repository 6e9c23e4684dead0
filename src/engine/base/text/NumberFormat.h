#pragma once

#include "engine/base/text/Numbers.h"

#include <stdexcept>

namespace engine {

/// A pattern that can't be filled.
class FormatError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Writes a number by a letter and a count of digits, in either letter case:
///
///     D3  007        at least so many digits, no fraction
///     F1  1234.6     so many decimals (2 when there is no count); halves go up
///     N1  1,234.6    the same in groups of three
///     P0  12%        a hundred times the number
///     X4  00FF       hexadecimal
///
/// or by a pattern, in which "0" is a digit and "#" one that may be missing: "00", "##.##", "### ###".
std::string FormatNumber(int64_t value, std::string_view format);
std::string FormatNumber(float value, std::string_view format);
std::string FormatNumber(double value, std::string_view format);

template <Integer T>
std::string FormatNumber(T value, std::string_view format) {
    return FormatNumber(static_cast<int64_t>(value), format);
}

}  // namespace engine
