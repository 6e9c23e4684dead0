/*
 * Turns a number into a Decimal, rounds that, and then picks out its digits one place at a time.
 * Write chooses the way: a letter with up to two digits is a specifier, and other formats are
 * filled in as patterns. Rounding comes before the first digit is written, because a carry can
 * lengthen the whole part. Hexadecimal needs the integer itself, so it travels beside the Decimal
 * as an optional.
 */
#include "engine/base/text/NumberFormat.h"

#include "engine/base/text/Decimal.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// "F2" taken apart.
struct Specifier {
    // In upper case, whatever the format had; "X" looks at the format again for the case of its
    // digits.
    char letter;
    // Empty for a letter alone, which lets each format choose its default: 2 decimals for F, N and
    // P, 1 digit for D and X.
    std::optional<int> digits;
};

/// Nothing when the format is a pattern.
std::optional<Specifier> ParseSpecifier(std::string_view format) {
    const char letter = format.empty() ? ' ' : format[0];
    const bool isLetter = (letter >= 'A' && letter <= 'Z') || (letter >= 'a' && letter <= 'z');
    // This must come before substr(1), which throws on an empty format. The length limit also
    // keeps the count at 99 or less.
    if (!isLetter || format.size() > 3) return std::nullopt;
    const std::optional<uint32_t> digits = ParseUInt32(format.substr(1));
    if (format.size() > 1 && !digits) return std::nullopt;
    return Specifier{static_cast<char>(letter & ~0x20), digits};
}

// Counts places down from the highest to 0, the ones. 1234567 has places 6 to 0 and gets a comma
// after places 6 and 3: "1,234,567".
void AppendWhole(std::string& text, const Decimal& decimal, int leastDigits, bool inGroups) {
    for (int place = std::max({decimal.exponent, leastDigits, 1}) - 1; place >= 0; place--) {
        text += decimal.DigitAt(place);
        if (inGroups && place > 0 && place % 3 == 0) text += ',';
    }
}

std::string WriteFixed(Decimal decimal, int decimals, bool inGroups) {
    // With one decimal 99.96 becomes 100.0, so the number of whole digits is known only after
    // this.
    decimal.RoundToPlaces(decimals);
    std::string text = decimal.isNegative ? "-" : "";
    AppendWhole(text, decimal, 1, inGroups);
    if (decimals > 0) text += '.';
    for (int place = 1; place <= decimals; place++) text += decimal.DigitAt(-place);
    return text;
}

std::string WriteHexadecimal(int64_t value, int leastDigits, bool upperCase) {
    const std::string_view digits = upperCase ? "0123456789ABCDEF" : "0123456789abcdef";
    std::string text;
    // Unsigned, so a negative value shows its two's complement: -1 gives sixteen F. Digits come
    // out lowest first and are turned round at the end.
    for (auto rest = static_cast<uint64_t>(value); rest != 0 || std::ssize(text) < std::max(leastDigits, 1);
         rest /= 16) {
        text += digits[rest % 16];
    }
    std::ranges::reverse(text);
    return text;
}

bool IsSlot(char c) {
    return c == '0' || c == '#';
}

/// The part of a pattern before the point. Digits that find no slot of their own stand before the first one.
void FillWhole(std::string& text, std::string_view pattern, const Decimal& decimal) {
    int digitsLeft = std::max(decimal.exponent, 0);
    int slotsLeft = static_cast<int>(std::ranges::count_if(pattern, IsSlot));
    bool showsZeros = false;
    for (const char c : pattern) {
        if (!IsSlot(c)) {
            text += c;
            continue;
        }
        // From here on slotsLeft counts the slots behind this one. With "00" and 7, the first slot
        // has one digit left for one later slot and writes "0"; the second writes "7". With "###
        // ###" and 1234567, the first slot takes both "1" and "2", giving "1234 567".
        slotsLeft--;
        showsZeros |= c == '0';
        if (digitsLeft <= slotsLeft && showsZeros) text += '0';
        while (digitsLeft > slotsLeft) text += decimal.DigitAt(--digitsLeft);
    }
    while (digitsLeft > 0) text += decimal.DigitAt(--digitsLeft);
}

/// The part of a pattern behind the point. The point is left out when no digit follows.
void FillFraction(std::string& text, std::string_view pattern, const Decimal& decimal) {
    // Slots up to the last "0" must be filled. Without a "0", npos + 1 wraps to 0 and none are
    // needed.
    const auto neededSlots = std::ranges::count_if(pattern.substr(0, pattern.rfind('0') + 1), IsSlot);
    const int shown = std::max(decimal.count - decimal.exponent, static_cast<int>(neededSlots));
    if (shown > 0) text += '.';
    int slot = 0;
    for (const char c : pattern) {
        if (!IsSlot(c)) text += c;
        else if (++slot <= shown) text += decimal.DigitAt(-slot);
    }
}

std::string FillPattern(std::string_view pattern, Decimal decimal) {
    // These mean something in such patterns elsewhere; taking them for plain text would hide a mistake.
    if (pattern.find_first_of(",;%'\"\\") != std::string_view::npos) {
        throw FormatError("number pattern with an unknown sign: " + std::string(pattern));
    }
    const size_t point = std::min(pattern.find('.'), pattern.size());
    // Without a point, point + 1 would lie beyond the end and substr would throw.
    const std::string_view fraction = pattern.substr(std::min(point + 1, pattern.size()));
    decimal.RoundToPlaces(static_cast<int>(std::ranges::count_if(fraction, IsSlot)));

    // Asked after rounding: a negative number with no digits left loses its sign.
    std::string text = decimal.isNegative && decimal.count > 0 ? "-" : "";
    FillWhole(text, pattern.substr(0, point), decimal);
    FillFraction(text, fraction, decimal);
    return text;
}

/// whole is the same number, if it is one that has hexadecimal digits.
std::string Write(Decimal decimal, std::optional<int64_t> whole, std::string_view format) {
    const std::optional<Specifier> specifier = ParseSpecifier(format);
    if (!specifier) return FillPattern(format, decimal);
    switch (specifier->letter) {
        case 'D': {
            decimal.RoundToPlaces(0);
            std::string text = decimal.isNegative ? "-" : "";
            AppendWhole(text, decimal, specifier->digits.value_or(1), false);
            return text;
        }
        case 'F': return WriteFixed(decimal, specifier->digits.value_or(2), false);
        case 'N': return WriteFixed(decimal, specifier->digits.value_or(2), true);
        // Moving the exponent multiplies by 100 without a floating-point product: 0.125 becomes
        // 12.5 and rounds to "13%".
        case 'P': decimal.exponent += 2; return WriteFixed(decimal, specifier->digits.value_or(2), true) + "%";
        case 'X':
            if (!whole) throw FormatError("only whole numbers can be written as " + std::string(format));
            return WriteHexadecimal(*whole, specifier->digits.value_or(1), format[0] == 'X');
        default: throw FormatError("unknown number format: " + std::string(format));
    }
}

template <class T>
std::string WriteFloating(T value, std::string_view format) {
    if (!std::isfinite(value)) return ToText(value);
    // The limit is 2^63, exact in both types; from there on the cast to int64_t could overflow.
    const bool isWhole = value == std::trunc(value) && std::abs(value) < T(1ull << 63);
    return Write(Decimal::From(value), isWhole ? std::optional(static_cast<int64_t>(value)) : std::nullopt, format);
}

}  // namespace

std::string FormatNumber(int64_t value, std::string_view format) {
    return Write(Decimal::From(value), value, format);
}

// Not passed on as a double, so that Decimal sees a float and not the extra digits that widening
// 0.1f would bring to light.
std::string FormatNumber(float value, std::string_view format) {
    return WriteFloating(value, format);
}

std::string FormatNumber(double value, std::string_view format) {
    return WriteFloating(value, format);
}

}  // namespace engine
