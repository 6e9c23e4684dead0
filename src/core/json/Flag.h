#pragma once

#include "core/Names.h"

#include <cstdint>
#include <type_traits>

/// Enumerations whose members are bits.
namespace QZ::Flag {

template <class E>
concept Flags = std::is_enum_v<E>;

template <Flags E>
constexpr E Set(E value, E flag) {
    return static_cast<E>(static_cast<int32_t>(value) | static_cast<int32_t>(flag));
}
template <Flags E>
constexpr E Unset(E value, E flag) {
    return static_cast<E>(static_cast<int32_t>(value) & ~static_cast<int32_t>(flag));
}
template <Flags E>
constexpr E Set(E value, E flag, bool on) {
    return on ? Set(value, flag) : Unset(value, flag);
}

/// These change the value in place, and give it too.
template <Flags E>
constexpr E Set(E* value, E flag) {
    return *value = Set(*value, flag);
}
template <Flags E>
constexpr E Unset(E* value, E flag) {
    return *value = Unset(*value, flag);
}
template <Flags E>
constexpr E Set(E* value, E flag, bool on) {
    return *value = Set(*value, flag, on);
}

/// True when they have any bit in common, not only when they have all.
template <Flags E>
constexpr bool IsSet(E value, E flag) {
    return (static_cast<int32_t>(value) & static_cast<int32_t>(flag)) != 0;
}

}  // namespace QZ::Flag
