#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

/// Any number may come from a server. Code that adds or multiplies them does so in 64 bits or as double, and then takes
/// the nearest number of 32 bits, since an overflow would be undefined.
inline int32_t ClampToInt32(int64_t value) {
    return static_cast<int32_t>(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX));
}

/// NaN gives 0.
inline int32_t ClampToInt32(double value) {
    return std::isnan(value) ? 0 : static_cast<int32_t>(std::clamp<double>(value, INT32_MIN, INT32_MAX));
}

}  // namespace engine
