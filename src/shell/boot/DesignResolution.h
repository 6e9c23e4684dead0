#pragma once

#include <cstdint>

namespace game {

/// Lowers the stage's render resolution on slow devices to about the design resolution, with the screen's aspect ratio.
/// The first result that is smaller than the screen is kept. Each call changes its width by one pixel, since a device
/// ignores a request for the resolution that it already has.
void setDesignContentScale(int32_t designWidth, int32_t designHeight);

}  // namespace game
