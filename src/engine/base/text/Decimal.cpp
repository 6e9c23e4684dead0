/*
 * Turns numbers into decimal digits and an exponent, with rounding done on the digits.
 * Floating-point values go through the scientific text of std::to_chars, integers through their
 * plain digits. Both end in RoundToDigits, which also removes zeros at the end.
 */
#include "engine/base/text/Decimal.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <system_error>

namespace engine {

namespace {

/// Takes "1.25e+07" apart.
template <class... Precision>
Decimal Parse(double value, Precision... precision) {
    std::array<char, 64> text;
    const char* end = std::to_chars(text.data(), text.data() + text.size(), std::abs(value),
                                    std::chars_format::scientific, precision...)
                          .ptr;
    Decimal decimal;
    decimal.isNegative = value < 0;
    const char* at = text.data();
    for (; *at != 'e'; ++at) {
        if (*at != '.') decimal.digits[decimal.count++] = *at;
    }
    // from_chars accepts a minus but no plus, so "e+" is skipped whole and of "e-" just the
    // letter.
    at += at[1] == '+' ? 2 : 1;
    std::from_chars(at, end, decimal.exponent);
    // The text has one digit before the point, a Decimal none: 1.25e+07 becomes 0.125 x 10^8.
    ++decimal.exponent;
    return decimal;
}

Decimal Round(double value, int count) {
    if (value == 0) return {};
    Decimal decimal = Parse(value);
    // Such a 5 may stand for slightly less than a half, and rounding it up would then be wrong.
    const bool endsOnHalf = decimal.count == count + 1 && decimal.digits[count] == '5';
    if (endsOnHalf || std::abs(value) < std::numeric_limits<double>::min()) {
        // The shortest digits that tell this number from its neighbours may differ from its true digits here.
        decimal = Parse(value, 40);
    }
    decimal.RoundToDigits(count);
    return decimal;
}

}  // namespace

Decimal Decimal::From(float value) {
    return Round(value, shownDigits<float>);
}

Decimal Decimal::From(double value) {
    return Round(value, shownDigits<double>);
}

Decimal Decimal::From(int64_t value) {
    Decimal decimal;
    if (value == 0) return decimal;
    decimal.isNegative = value < 0;
    // Negated as unsigned, because the lowest int64_t has no positive counterpart.
    const uint64_t size = value < 0 ? -static_cast<uint64_t>(value) : static_cast<uint64_t>(value);
    char* const start = decimal.digits.data();
    decimal.count = static_cast<int>(std::to_chars(start, start + decimal.digits.size(), size).ptr - start);
    decimal.exponent = decimal.count;
    // Rounds nothing, but drops zeros: 1200 becomes "12" with exponent 4.
    decimal.RoundToDigits(decimal.count);
    return decimal;
}

void Decimal::RoundToDigits(int wanted) {
    if (wanted < 0) {
        count = 0;
    } else if (wanted < count) {
        const bool up = digits[wanted] >= '5';
        count = wanted;
        while (up && count > 0 && digits[count - 1] == '9') count--;
        // Nines that round up become zeros and are dropped. 0.996 to 2 digits loses both nines, so
        // a single 1 is written and the exponent grows from 0 to 1, which makes 1.
        if (up && count > 0) {
            digits[count - 1]++;
        } else if (up) {
            digits[count++] = '1';
            exponent++;
        }
    }
    while (count > 0 && digits[count - 1] == '0') count--;
    if (count == 0) exponent = 0;
}

}  // namespace engine
