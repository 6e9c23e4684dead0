#pragma once

#include "core/Names.h"
#include "engine/base/Colour.h"
#include "engine/base/Random.h"

#include <string_view>
#include <utility>
#include <vector>

namespace QZ::Utilities {

/// The opaque colour of the first six digits: "ff8000". Throws std::invalid_argument when they aren't hexadecimal.
Colour HexToColor(std::string_view hex);

/// Shuffles the items where they stand, with the game's own random numbers.
template <class T>
std::vector<T>& Shuffle(std::vector<T>& array) {
    for (int i = static_cast<int>(array.size()); i > 1; --i) std::swap(array[GetRandom().Range(0, i)], array[i - 1]);
    return array;
}

}  // namespace QZ::Utilities
