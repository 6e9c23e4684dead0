/*
 * Parses a colour from the first six characters, so "ff8000cc" loses its last two digits.
 */
#include "core/util/Utilities.h"

#include <stdexcept>

namespace QZ::Utilities {

Colour HexToColor(std::string_view hex) {
    const auto colour = Colour::FromHex(hex.substr(0, 6));
    if (!colour) throw std::invalid_argument("\"" + std::string(hex) + "\" is no colour");
    return *colour;
}

}  // namespace QZ::Utilities
