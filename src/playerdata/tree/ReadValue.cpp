/*
 * Converts loosely typed values to the type of the caller's variable. Integers take an exact
 * 64-bit route first and fall back to a rounded double, while booleans and floating-point types go
 * through double directly. Lists and tables aren't converted: they must already have the requested
 * type.
 */
#include "playerdata/tree/ReadValue.h"

#include "engine/base/maths/Maths.h"
#include "engine/base/text/Numbers.h"

#include <cmath>
#include <limits>
#include <optional>

namespace game {

namespace {

// A text is tried as a boolean before it is tried as a number, and a flag becomes 1 or 0.
std::optional<double> NumberIn(const Value& value) {
    if (auto* flag = value.As<bool>()) return *flag;
    if (auto* text = value.As<std::string>()) {
        const auto flag = ParseBool(*text);
        return flag ? *flag : ParseDouble(*text);
    }
    return value.IsNumber() ? std::optional(value.ToNumber()) : std::nullopt;
}

/// Not converted through double, in which long ids would lose their last digits.
std::optional<int64_t> LongIn(const Value& value) {
    if (auto* text = value.As<std::string>()) return ParseInt64(*text);
    auto* whole = value.As<int64_t>();
    return whole ? std::optional(*whole) : std::nullopt;
}

template <class T>
bool ReadAs(const Value& value, T& result) {
    auto* same = value.As<T>();
    result = same ? *same : T();
    return same != nullptr;
}

template <class T>
bool ReadWhole(const Value& value, T& result) {
    result = 0;
    if (const auto whole = LongIn(value)) {
        // A whole number out of range fails here instead of being clamped: 3000000000 read as
        // int32_t gives false and 0.
        if (!std::in_range<T>(*whole)) return false;
        result = static_cast<T>(*whole);
        return true;
    }
    const double number = RoundToEven(NumberIn(value).value_or(std::nan("")));
    // For int32_t, digits is 31 and end is 2147483648, which is itself excluded. The largest
    // int64_t has no exact double, but this power of two does, so the limit is exact for both
    // types.
    const double end = std::ldexp(1.0, std::numeric_limits<T>::digits);
    // Written so that NaN, which stands for a missing number, fails both comparisons and is
    // refused.
    if (!(number >= -end && number < end)) return false;
    result = static_cast<T>(number);
    return true;
}

/// "NaN" would pass every limit that a caller sets, so it counts as no number, like "Infinity".
template <class T>
bool ReadNumber(const Value& value, T& result) {
    const std::optional<double> number = NumberIn(value);
    const bool isNumber = number && std::isfinite(*number);
    // For bool, any finite number but 0 gives true, even 0.5.
    result = isNumber ? static_cast<T>(*number) : T();
    return isNumber;
}

}  // namespace

bool ReadValue(const Value& value, bool& result) {
    return ReadNumber(value, result);
}
bool ReadValue(const Value& value, int32_t& result) {
    return ReadWhole(value, result);
}
bool ReadValue(const Value& value, int64_t& result) {
    return ReadWhole(value, result);
}
bool ReadValue(const Value& value, float& result) {
    return ReadNumber(value, result);
}
bool ReadValue(const Value& value, double& result) {
    return ReadNumber(value, result);
}
bool ReadValue(const Value& value, std::string& result) {
    // As returns a pointer, so a stored false counts as a boolean, too, and becomes text. What is
    // neither number nor boolean must be a string already.
    if (!value.IsNumber() && !value.As<bool>()) return ReadAs(value, result);
    result = value.ToText();
    return true;
}
bool ReadValue(const Value& value, List& result) {
    return ReadAs(value, result);
}
bool ReadValue(const Value& value, Table& result) {
    return ReadAs(value, result);
}
// Can't fail, so a caller has to check for a value of none itself.
bool ReadValue(const Value& value, Value& result) {
    result = value;
    return true;
}

}  // namespace game
