#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Json.h"
#include "engine/base/text/Numbers.h"

#include <optional>
#include <ranges>
#include <string>
#include <string_view>

/// All data that the game exchanges or keeps as text.
namespace QZ::JSON {

using Fragment = JsonFragment;

/// See ParseJson: numbers are doubles, none for what isn't JSON, JsonError for a malformed number.
inline Value Parse(std::string_view text) {
    return ParseJson(text);
}

/// The same for texts from outside: a malformed one gives none, too. The warning names the text by its source, such as
/// "the saved accounts".
Value ParseOrNone(std::string_view text, std::string_view source);

template <class T>
concept Map = std::ranges::range<T> && requires { typename T::mapped_type; };
/// Sets have no order that a list could keep.
template <class T>
concept Sequence = std::ranges::range<T> && !requires { typename T::key_type; };

/// Data of game code as a tree: maps become tables, with the text forms of their keys, and everything in a row becomes
/// a list.
template <class T>
Value ToTree(const T& data) {
    if constexpr (std::convertible_to<const T&, Value>) {
        return data;
    } else if constexpr (Map<T>) {
        Table table;
        for (const auto& [key, value] : data) {
            if constexpr (std::convertible_to<decltype(key), std::string_view>) table.Set(key, ToTree(value));
            else table.Set(ToText(key), ToTree(value));
        }
        return table;
    } else {
        static_assert(Sequence<T>, "this type can't be written as JSON");
        List list;
        for (const auto& item : data) list.Add(ToTree(item));
        return list;
    }
}

/// Compact JSON, or nothing when the data holds something that JSON can't express; that is logged.
template <class T>
std::optional<std::string> Stringify(const T& data) {
    return WriteJson(ToTree(data));
}

}  // namespace QZ::JSON
