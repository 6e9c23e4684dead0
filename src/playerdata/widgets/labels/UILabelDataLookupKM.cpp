/*
 * Shortens numbers to a few leading digits and a unit. FormatCashString finds the group of three
 * that the first digit falls in, takes that group's suffix and sets the decimal point within the
 * digits; values beyond the suffixes get an exponent instead.
 */
#include "playerdata/widgets/labels/UILabelDataLookupKM.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Decimal.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace game {

DESCRIBE_MEMBERS(UILabelDataLookupKM)

/// From 1000^-4 to 1000^5.
static constexpr std::string_view cashStringSuffix[] = {"mw", "gw", "sz", "fi", "", "K", "M", "G", "T", "P"};
static constexpr int kGroupOfOnes = 4;

static std::string WithExponent(double value) {
    char digits[32];
    const auto end = std::to_chars(std::begin(digits), std::end(digits), value, std::chars_format::scientific, 2).ptr;
    return ToUpper({digits, end});
}

std::string UILabelDataLookupKM::FormatCashString(double value, int significantDigits) {
    if (value == 0) return "0";
    if (value < 0) return "-" + FormatCashString(-value, significantDigits);
    if (!std::isfinite(value)) return ToText(value);

    const Decimal decimal = Decimal::From(value);
    // The exponent is the number of digits before the point: 1234567 has 7, so thousands is 2, the
    // suffix "M" and one digit stays whole. 0.5 has 0, and floor gives -1 where integer division
    // would give 0, so it becomes "500fi".
    const int thousands = int(std::floor((decimal.exponent - 1) / 3.0));
    const int group = kGroupOfOnes + thousands;
    if (group < 0 || group >= int(std::size(cashStringSuffix))) return WithExponent(value);

    std::string digits(decimal.Digits().substr(0, significantDigits));
    const size_t whole = decimal.exponent - thousands * 3;
    digits.resize(std::max(digits.size(), whole), '0');
    std::string fraction = digits.substr(whole);
    // If the fraction has only zeros, npos + 1 is 0 and all of it goes.
    fraction.erase(fraction.find_last_not_of('0') + 1);
    if (!fraction.empty()) fraction.insert(0, ".");
    return digits.substr(0, whole) + fraction + std::string(cashStringSuffix[group]);
}

std::string UILabelDataLookupKM::ApplyNumFormat(const std::string& text) const {
    const auto number = UseNumFormat ? ParseDouble(text) : std::nullopt;
    return number ? FormatCashString(*number, 6) : text;
}

}  // namespace game
