#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <ranges>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace QZ::ArrayUtils {

/// True for null pointers, dead references, empty optionals and none; never for numbers and texts.
template <class T>
bool IsMissing(const T& item) {
    if constexpr (std::is_arithmetic_v<T> || !std::is_constructible_v<bool, const T&>) return false;
    else return !static_cast<bool>(item);
}

/// The function's result for each item, without missing results.
template <std::ranges::range Items, class F>
auto Map(const Items& items, const F& function) {
    std::vector<std::remove_cvref_t<decltype(function(*std::begin(items)))>> results;
    results.reserve(std::ranges::size(items));
    for (const auto& item : items) {
        auto result = function(item);
        if (!IsMissing(result)) results.push_back(std::move(result));
    }
    return results;
}

/// The items of a list in their own type; anything but a list gives none. Throws std::bad_cast when one has another.
template <class T>
std::vector<T> ToList(const Value& sequence) {
    std::vector<T> items;
    auto* list = sequence.As<List>();
    if (!list) return items;
    items.reserve(list->Size());
    for (const Value& value : *list) {
        auto* item = value.As<T>();
        if (!item) throw std::bad_cast();
        items.push_back(*item);
    }
    return items;
}

/// The text forms of the items, without those that are none.
std::string Join(const List& items, char separator);

}  // namespace QZ::ArrayUtils
