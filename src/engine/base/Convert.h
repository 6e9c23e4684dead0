/*
 * Defines for each kind of C++ type how it is stored in a Value and read back, with the
 * specialisation of Convert chosen at compile time. Whole numbers and enumerations go through
 * WholeNumberFrom and a range check, fractions through NumberFrom, and rows of floats through
 * NumbersFrom. Bare pointers use the conversion of Ref. The general template serves the remaining
 * types and takes the same type or what the type's own FromValue accepts.
 */
#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Object.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Rect.h"

#include <limits>
#include <span>
#include <string>

namespace engine {

/// How a C++ type goes into a Value and comes back. FromValue converts where the meaning is plain (numbers from text
/// and back, whole numbers from 3.0, a component from its object); false leaves the target as it was. A class can say
/// itself what else it is made from: static std::optional<T> FromValue(const Value&).
template <class T>
struct Convert {
    static Value ToValue(const T& value) { return Value::Of(value); }
    static bool FromValue(const Value& value, T& result) {
        if (auto* same = value.As<T>()) {
            result = *same;
            return true;
        }
        // Compiled only for types that have such a function; for others just the exact type fits.
        if constexpr (requires { T::FromValue(value); }) {
            if (auto made = T::FromValue(value)) {
                result = *std::move(made);
                return true;
            }
        }
        return false;
    }
};

// Both take text as well as numbers and write `number` only on success. This one refuses
// fractions.
bool WholeNumberFrom(const Value& value, int64_t& number);
bool NumberFrom(const Value& value, double& number);

template <>
struct Convert<Value> {
    // Everything fits, none included.
    static Value ToValue(const Value& value) { return value; }
    static bool FromValue(const Value& value, Value& result) {
        result = value;
        return true;
    }
};

// bool is an integral type, too, but this full specialisation wins over the one for whole numbers.
template <>
struct Convert<bool> {
    static Value ToValue(bool value) { return value; }
    static bool FromValue(const Value& value, bool& result);
};

template <std::integral T>
struct Convert<T> {
    static Value ToValue(T value) { return value; }
    static bool FromValue(const Value& value, T& result) {
        int64_t number;
        // The range check comes before the cast, which would wrap: 256 doesn't fit a uint8_t, nor
        // does -1.
        if (!WholeNumberFrom(value, number) || !std::in_range<T>(number)) return false;
        result = static_cast<T>(number);
        return true;
    }
};

template <std::floating_point T>
struct Convert<T> {
    static Value ToValue(T value) { return value; }
    static bool FromValue(const Value& value, T& result) {
        double number;
        if (!NumberFrom(value, number)) return false;
        // Narrowing to float may round the number.
        result = static_cast<T>(number);
        return true;
    }
};

template <class E>
    requires std::is_enum_v<E>
struct Convert<E> {
    static Value ToValue(E value) { return value; }
    static bool FromValue(const Value& value, E& result) {
        int64_t number;
        // A number only has to fit the underlying type and isn't compared with the members. Text
        // that holds a number is taken here, too, before the names are tried.
        if (WholeNumberFrom(value, number) && std::in_range<std::underlying_type_t<E>>(number)) {
            result = static_cast<E>(number);
            return true;
        }
        if constexpr (NamedEnum<E>) {
            if (auto* text = value.As<std::string>()) {
                if (auto member = ParseEnum<E>(*text)) {
                    result = *member;
                    return true;
                }
            }
        }
        return false;
    }
};

/// Data writes places, sizes and colours as lists of their numbers: [0, 1.5, 0].
template <class T>
concept NumberRow = std::same_as<T, Vec2> || std::same_as<T, Vec3> || std::same_as<T, Vec4> || std::same_as<T, Rect> ||
                    std::same_as<T, Colour>;

bool NumbersFrom(const Value& value, std::span<float> numbers);

template <NumberRow T>
struct Convert<T> {
    static Value ToValue(const T& value) { return Value::Of(value); }
    static bool FromValue(const Value& value, T& result) {
        if (auto* same = value.As<T>()) {
            result = *same;
            return true;
        }
        if constexpr (std::same_as<T, Colour>) {
            if (auto* text = value.As<std::string>()) {
                auto colour = Colour::FromHex(*text);
                if (colour) result = *colour;
                return colour.has_value();
            }
            // A list of exactly three numbers fills r, g and b, which must lie next to each other
            // in this order. A list of four fails here without changing anything and is read
            // below, alpha included.
            if (NumbersFrom(value, {&result.r, 3})) {
                result.a = 1;
                return true;
            }
        }
        // Treats the object as an array of floats, so a NumberRow type must consist of floats
        // alone. Its size decides how long the list has to be: a Rect of 16 bytes takes four
        // numbers.
        return NumbersFrom(value, {reinterpret_cast<float*>(&result), sizeof(T) / sizeof(float)});
    }
};

/// Turns are written as angles, too.
template <>
struct Convert<Quat> {
    static Value ToValue(const Quat& value);
    static bool FromValue(const Value& value, Quat& result);
};

template <>
struct Convert<std::string> {
    static Value ToValue(const std::string& value) { return value; }
    /// Lists and other data have a text form for logs, but nobody means that.
    static bool FromValue(const Value& value, std::string& result);
};

template <class T>
    requires std::same_as<T, List> || std::same_as<T, Table>
struct Convert<T> {
    static Value ToValue(const T& value) { return value; }
    static bool FromValue(const Value& value, T& result) {
        auto* same = value.As<T>();
        if (same) result = *same;
        return same != nullptr;
    }
};

template <class T>
struct Convert<std::shared_ptr<T>> {
    static Value ToValue(const std::shared_ptr<T>& value) { return value; }
    static bool FromValue(const Value& value, std::shared_ptr<T>& result) {
        auto record = value.AsShared<T>();
        // None clears the pointer. Any other value must hold a record of type T, so 5 is refused
        // and the old pointer stays.
        if (!record && !value.IsNone()) return false;
        result = std::move(record);
        return true;
    }
};

template <class T>
struct Convert<Ref<T>> {
    // T may be an interface that doesn't derive from Object, so the object behind it is looked up
    // at run time. Null stays null.
    static Value ToValue(const Ref<T>& value) { return Ref<Object>(dynamic_cast<Object*>(value.Get())); }
    /// Takes the object itself or, when a component is wanted, the first fitting one beside it.
    static bool FromValue(const Value& value, Ref<T>& result) {
        if (value.IsNone()) {
            result = nullptr;
            return true;
        }
        auto object = value.AsRef<Object>();
        T* found = object ? object->template Find<T>() : nullptr;
        // Without a fitting object or component the reference keeps what it had; only none clears
        // it.
        if (found) result = found;
        return found != nullptr;
    }
};

template <class T>
struct Convert<T*> {
    static Value ToValue(T* value) { return Convert<Ref<T>>::ToValue(value); }
    // Follows the rules of Ref, but the result is a bare pointer that doesn't keep track of the
    // object's life.
    static bool FromValue(const Value& value, T*& result) {
        Ref<T> found;
        bool fits = Convert<Ref<T>>::FromValue(value, found);
        if (fits) result = found.Get();
        return fits;
    }
};

}  // namespace engine
