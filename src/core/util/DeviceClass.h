#pragma once

#include "core/Names.h"

namespace QZ::Misc {

/// True if the screen is dense enough to show high-resolution pictures.
bool HDAtlas();
inline bool IsRetina() {
    return HDAtlas();
}

// The game treats all devices alike, so none is of these classes.
inline constexpr bool IsPhone = false;
inline constexpr bool IsTablet = false;
inline constexpr bool IsLowMemoryRetina = false;
inline constexpr bool IsSlow = false;

}  // namespace QZ::Misc
