#pragma once

#include <cstdint>

namespace game {

/// Lowers the resolution at which a slow device draws the stage to about the design's, in the screen's proportions.
/// The first size that is smaller than the screen is kept. Its width alternates between two neighbours from call to
/// call, since a device ignores a resolution that it believes to have.
void setDesignContentScale(int32_t designWidth, int32_t designHeight);

}  // namespace game
