#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

/// The nearest number of 32 bits. A server may send any number: add and multiply such numbers in 64 bits or as double,
/// and pass the result through this, since a sum that overflows is plainly wrong.
inline int32_t ClampToInt32(int64_t value) {
    return static_cast<int32_t>(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX));
}

/// NaN gives 0.
inline int32_t ClampToInt32(double value) {
    return std::isnan(value) ? 0 : static_cast<int32_t>(std::clamp<double>(value, INT32_MIN, INT32_MAX));
}

}  // namespace engine
