#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Random.h"

#include <cmath>
#include <limits>
#include <string_view>
#include <utility>
#include <vector>

namespace QZ::Utilities {

inline bool AreFloatsEqual(float a, float b) {
    return std::abs(a - b) <= std::numeric_limits<float>::denorm_min();
}

/// Null without an array. Throws std::out_of_range for an empty one.
template <class T>
const T* GetFirstElement(const std::vector<T>* array) {
    return array ? &array->at(0) : nullptr;
}

/// The opaque colour of the first six digits: "ff8000". Throws std::invalid_argument when they aren't hexadecimal.
Colour HexToColor(std::string_view hex);

/// Shuffles the items where they stand, with the game's own random numbers.
template <class T>
std::vector<T>& Shuffle(std::vector<T>& array) {
    for (int i = static_cast<int>(array.size()); i > 1; --i) std::swap(array[GetRandom().Range(0, i)], array[i - 1]);
    return array;
}

}  // namespace QZ::Utilities
