#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <string_view>

namespace engine {

/// The significant digits that a number shows of itself.
template <std::floating_point T>
inline constexpr int shownDigits = std::same_as<T, float> ? 7 : 15;

/// A finite number as 0.DIGITS x 10^exponent, for writing it. There are no zeros at the end, and no digits for 0.
struct Decimal {
    /// Rounded to the digits that it shows.
    static Decimal From(float value);
    static Decimal From(double value);
    static Decimal From(int64_t value);

    /// The digits are rounded as they stand, a half upwards. count may be 0 or less.
    void RoundToDigits(int count);
    void RoundToPlaces(int placesBehindPoint) { RoundToDigits(exponent + placesBehindPoint); }

    /// The digit that counts 10^place: 0 for ones, -1 for tenths.
    char DigitAt(int place) const {
        const int index = exponent - 1 - place;
        return index >= 0 && index < count ? digits[index] : '0';
    }
    std::string_view Digits() const { return {digits.data(), static_cast<size_t>(count)}; }

    bool isNegative = false;
    int exponent = 0;
    int count = 0;
    std::array<char, 48> digits;
};

}  // namespace engine
