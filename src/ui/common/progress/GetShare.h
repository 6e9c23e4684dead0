#pragma once

#include <algorithm>

namespace game {

/// The value of a progress bar, from 0 to 1; 0 if `whole` isn't positive.
inline float GetShare(double part, double whole) {
    return whole > 0 ? static_cast<float>(std::clamp(part / whole, 0.0, 1.0)) : 0;
}

}  // namespace game
