/*
 * Turns two notations of colours into Colour values: one function answers bad text with the
 * caller's default, the other with an exception.
 */
#include "core/util/Colours.h"

#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <stdexcept>
#include <string>

namespace QZ::Util {

Colour ColourFromString(std::string_view rgba, const Colour& defaultValue) {
    constexpr std::string_view start = "rgba(";
    // Once both tests pass, the text has at least the six characters of "rgba()", so the length
    // computed below can't wrap around.
    if (!rgba.starts_with(start) || !rgba.ends_with(')')) return defaultValue;
    const auto parts = Split(rgba.substr(start.size(), rgba.size() - start.size() - 1), ',');
    if (parts.size() != 4) return defaultValue;
    const auto r = ParseInt32(parts[0]), g = ParseInt32(parts[1]), b = ParseInt32(parts[2]);
    const auto a = ParseFloat(parts[3]);
    if (!r || !g || !b || !a) return defaultValue;
    // Red, green and blue are scaled from 255 to 1, so 128 gives about 0.502; alpha is taken as
    // written.
    return {*r / 255.0f, *g / 255.0f, *b / 255.0f, *a};
}

}  // namespace QZ::Util

namespace QZ::Utilities {

Colour HexToColor(std::string_view hex) {
    // Further digits such as an alpha are cut off, while a shorter text goes on as it is and is
    // refused.
    const auto colour = Colour::FromHex(hex.substr(0, 6));
    if (!colour) throw std::invalid_argument("\"" + std::string(hex) + "\" is no colour");
    return *colour;
}

}  // namespace QZ::Utilities
