#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"

#include <string_view>

/// Reads colours from texts. Nothing uses it yet: screens have ZVUIUtil::HexToColor.
namespace QZ::Util {

/// Reads "rgba(255,128,0,0.5)".
Colour ColourFromString(std::string_view rgba, const Colour& defaultValue);

}  // namespace QZ::Util

namespace QZ::Utilities {

/// The opaque colour of the first six digits: "ff8000". Throws std::invalid_argument when they aren't hexadecimal.
Colour HexToColor(std::string_view hex);

}  // namespace QZ::Utilities
