/*
 * Writes numbers into a caller's buffer and reads them back, without regard to the locale.
 * Integers go straight through std::to_chars; floating-point values become a Decimal, unless they
 * are short whole numbers, and its exponent decides between fixed and exponent form. The writers
 * add no terminating zero, so the returned end is the sole mark of length. Reading trims first and
 * must use up the whole text; floating-point text tries std::from_chars as it is, then a slower
 * path for the unusual spellings.
 */
#include "engine/base/text/Numbers.h"

#include "engine/base/text/Decimal.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace engine {

namespace {

char* Write(char* at, std::string_view part) {
    return std::ranges::copy(part, at).out;
}

// A Decimal has its point before the first digit, this form behind it, hence the exponent less 1:
// digits "15" with exponent -6 give "1.5E-07". The sign is already written.
char* WriteExponentForm(char* at, const Decimal& decimal) {
    *at++ = decimal.digits[0];
    if (decimal.count > 1) {
        *at++ = '.';
        at = Write(at, decimal.Digits().substr(1));
    }
    const int exponent = decimal.exponent - 1;
    at = Write(at, exponent < 0 ? "E-" : "E+");
    if (std::abs(exponent) < 10) *at++ = '0';
    return WriteNumber(at, int64_t{std::abs(exponent)});
}

// Digits "5" with exponent -1 give "0.", one zero and "5": "0.05". Digits "1" with exponent 15 get
// 14 zeros behind them and no point.
char* WriteFixedForm(char* at, const Decimal& decimal) {
    const size_t whole = std::max(decimal.exponent, 0);
    const std::string_view digits = decimal.Digits();
    if (whole == 0) *at++ = '0';
    at = Write(at, digits.substr(0, whole));
    if (whole >= digits.size()) return std::fill_n(at, whole - digits.size(), '0');
    *at++ = '.';
    at = std::fill_n(at, whole - decimal.exponent, '0');
    return Write(at, digits.substr(whole));
}

template <class T>
char* WriteFloating(char* at, T value) {
    // Whole numbers that show all of their digits take a short cut.
    constexpr T wholeEnd = std::same_as<T, float> ? 1e7f : 1e15;
    // The range is tested first because casting a larger value or NaN to int64_t is undefined.
    // Negative zero also passes here and comes out as "0".
    if (std::abs(value) < wholeEnd && value == static_cast<T>(static_cast<int64_t>(value))) {
        return WriteNumber(at, static_cast<int64_t>(value));
    }
    if (std::isnan(value)) return Write(at, "NaN");
    if (value < 0) *at++ = '-';
    if (std::isinf(value)) return Write(at, "Infinity");

    const Decimal decimal = Decimal::From(value);
    // The exponent is that of the rounded digits, so 999999999999999.9 already counts as 1E+15. At
    // the low end 0.0001 has exponent -3 and stays fixed; 0.00001 has -4 and becomes "1E-05".
    const bool fitsFixedForm = decimal.exponent <= shownDigits<T> && decimal.exponent >= -3;
    return fitsFixedForm ? WriteFixedForm(at, decimal) : WriteExponentForm(at, decimal);
}

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

template <class T>
std::optional<T> ParseWhole(std::string_view text) {
    text = Trim(text);
    // std::from_chars takes no "+". Once it is removed, a "-" behind it would be accepted, so
    // "+-1" has to be refused here.
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        if (text.starts_with('-')) return std::nullopt;
    }
    T value{};
    const auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc{} || stop != text.data() + text.size()) return std::nullopt;
    return value;
}

/// True if a number in plain form, too large or too small for its type, is too small.
bool IsBelowOne(std::string_view number) {
    const size_t mark = number.find_first_of("eE");
    const std::string_view digits = number.substr(0, mark);
    int64_t exponent = 0;
    if (mark != std::string_view::npos) {
        const std::string_view power = number.substr(mark + 1);
        constexpr int64_t huge = std::numeric_limits<int32_t>::max();
        // An exponent too long even for int64_t counts as a huge one of the same sign.
        exponent = ParseInt64(power).value_or(power.starts_with('-') ? -huge : huge);
    }
    const auto point = static_cast<int64_t>(std::min(digits.find('.'), digits.size()));
    const auto first = static_cast<int64_t>(digits.find_first_of("123456789"));
    // Compares where the first digit other than 0 stands with where the exponent moves the point.
    // "1e-999" gives 1 - 0 - 999, below one; a 1 with 400 zeros and "e-50" gives 401 - 0 - 50, so
    // it is too large. There must be such a digit.
    return point - first + exponent <= 0;
}

/// Reads what std::from_chars alone doesn't: "+", groups, words, and numbers too small to tell from 0.
template <class T>
std::optional<T> ParseUnusualFloating(std::string_view text) {
    if (text == "NaN") return std::numeric_limits<T>::quiet_NaN();
    const T sign = text.starts_with('-') ? T(-1) : T(1);
    if (text.starts_with('-') || text.starts_with('+')) text.remove_prefix(1);
    if (text == "Infinity") return sign * std::numeric_limits<T>::infinity();
    // Keeps out a second sign and the words "inf" and "nan", which std::from_chars would read.
    if (text.empty() || !(IsDigit(text[0]) || text[0] == '.')) return std::nullopt;

    const size_t wholeEnd = std::min(text.find_first_of(".eE"), text.size());
    // Commas go from the whole part alone; the one in "1.2,3" stays and stops the reading.
    std::string plain(text.substr(0, wholeEnd));
    std::erase(plain, ',');
    plain += text.substr(wholeEnd);

    T value{};
    const auto [stop, error] = std::from_chars(plain.data(), plain.data() + plain.size(), value);
    if (error == std::errc::invalid_argument || stop != plain.data() + plain.size()) return std::nullopt;
    // Too small becomes a zero with the text's sign, too large gives nothing.
    if (error == std::errc::result_out_of_range) return IsBelowOne(plain) ? std::optional(sign * T(0)) : std::nullopt;
    return sign * value;
}

template <class T>
std::optional<T> ParseFloating(std::string_view text) {
    text = Trim(text);
    const size_t signs = text.starts_with('-') ? 1 : 0;
    // A digit must come first, so words, "+" and ".5" go to the slower path. So does "1,234",
    // where reading stops at the comma.
    if (text.size() > signs && IsDigit(text[signs])) {
        T value{};
        const auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        if (error == std::errc{} && stop == text.data() + text.size()) return value;
    }
    return ParseUnusualFloating<T>(text);
}

}  // namespace

char* WriteNumber(char* at, float value) {
    return WriteFloating(at, value);
}
char* WriteNumber(char* at, double value) {
    return WriteFloating(at, value);
}
char* WriteNumber(char* at, int64_t value) {
    // The result's error needs no check: the longest 64-bit integers take 20 characters, and the
    // caller gives room for maxNumberSize.
    return std::to_chars(at, at + maxNumberSize, value).ptr;
}
char* WriteNumber(char* at, uint64_t value) {
    return std::to_chars(at, at + maxNumberSize, value).ptr;
}

std::optional<int32_t> ParseInt32(std::string_view text) {
    return ParseWhole<int32_t>(text);
}

std::optional<int64_t> ParseInt64(std::string_view text) {
    return ParseWhole<int64_t>(text);
}

std::optional<uint32_t> ParseUInt32(std::string_view text) {
    return ParseWhole<uint32_t>(text);
}

std::optional<uint64_t> ParseUInt64(std::string_view text) {
    return ParseWhole<uint64_t>(text);
}

std::optional<float> ParseFloat(std::string_view text) {
    return ParseFloating<float>(text);
}

std::optional<double> ParseDouble(std::string_view text) {
    return ParseFloating<double>(text);
}

std::optional<bool> ParseBool(std::string_view text) {
    text = Trim(text);
    if (EqualsIgnoringCase(text, "true")) return true;
    if (EqualsIgnoringCase(text, "false")) return false;
    return std::nullopt;
}

}  // namespace engine
