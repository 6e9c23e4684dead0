#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Random.h"

#include <cmath>
#include <limits>
#include <string_view>
#include <utility>
#include <vector>

/// Reads data whose type isn't known beforehand, and compares and mixes simple values. Nothing uses it yet.
namespace QZ::Util {

/// A table from names and values by turns. Throws std::invalid_argument for an odd count or a name that comes twice.
Table FromList(const List& list);
/// The numbers of a list; what is none is left out.
std::vector<int32_t> GetIntArray(const List& data);
std::vector<float> GetFloatArray(const List& data);
bool FloatEquals(float a, float b, float epsilon);
/// True if the text begins and ends like a JSON object or list.
bool IsJson(std::string_view inputStr);
/// The member of this name in any letter case, or the one with the value 0.
template <NamedEnum T>
T GetEnumValueFromString(std::string_view s) {
    return ParseEnum<T>(s).value_or(T());
}

}  // namespace QZ::Util

namespace QZ::Utilities {

inline bool AreFloatsEqual(float a, float b) {
    return std::abs(a - b) <= std::numeric_limits<float>::denorm_min();
}

/// Null without an array. Throws std::out_of_range for an empty one.
template <class T>
const T* GetFirstElement(const std::vector<T>* array) {
    return array ? &array->at(0) : nullptr;
}

/// Shuffles the items where they stand, with the game's own random numbers.
template <class T>
std::vector<T>& Shuffle(std::vector<T>& array) {
    for (int i = static_cast<int>(array.size()); i > 1; --i) std::swap(array[GetRandom().Range(0, i)], array[i - 1]);
    return array;
}

}  // namespace QZ::Utilities
