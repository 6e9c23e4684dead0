#pragma once

// For source files only, like engine/base/Describe.h.

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/base/Describe.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Converts objects of described classes to data trees and back. A class takes part if it has a constant kSerialized,
/// which lists the fields that have another name in the data:
///
///     struct Hero {
///         DESCRIBE_RECORD(Hero)
///         static constexpr std::string_view kSerialized = "level = lvl, cache = -";
///
/// Here "level" is called "lvl", and "cache" is left out. All other fields have their own names without underscores.
namespace QZ::Serialization {

struct CachedClassInfo {
    const Class* type;
    /// By their names in the data, in the order of the description.
    std::vector<std::pair<std::string, Field>> fields;
};

/// Null when the class doesn't take part.
const CachedClassInfo* GetClassInfo(const Class& type);
/// A field's name in the data; empty when it stays out.
std::string GetFieldName(const Class& type, std::string_view field);
/// The class of this name, or null.
inline const Class* GetType(std::string_view name) {
    return Class::Find(name);
}

/// From an object to its tree, or back.
using Conversion = Function<Value, const Value&>;

Value InternalSerialize(const Value& object, const FieldType& type);
/// False when there is nothing to read or it doesn't fit, which is logged. Part of the target may be set by then.
bool InternalDeserialize(const Value& tree, const FieldType& type, void* target);
void RegisterCallbacks(const FieldType& type, const Conversion& serialize, const Conversion& deserialize);
void RegisterDefault(const Class& type, const Value& usual);
void CopyFields(const Class& type, void* destination, void* source);

/// For types that need a form of their own.
template <class T>
void RegisterCallbacks(const Conversion& serialize, const Conversion& deserialize) {
    RegisterCallbacks(TypeOf<T>(), serialize, deserialize);
}
/// From now on, fields that have the same value as in this record aren't written.
template <class T>
void RegisterDefault(const T& usual) {
    RegisterDefault(T::StaticClass(), TypeOf<T>().get(&usual));
}

template <class T>
Value Serialize(const T& object) {
    return InternalSerialize(TypeOf<T>().get(&object), TypeOf<T>());
}
template <class T>
void Serialize(std::string_view key, const T& object, Table& table) {
    table.Set(key, Serialize(object));
}

/// False when there is nothing to read or it doesn't fit, which is logged; then the result stays as it was.
template <class T>
bool Deserialize(const Value& tree, T& result) {
    T read{};
    if (!InternalDeserialize(tree, TypeOf<T>(), &read)) return false;
    result = std::move(read);
    return true;
}
template <class T>
bool Deserialize(std::string_view key, const Table& table, T& result) {
    return Deserialize(table[key], result);
}
/// Sets the fields of an object whose class is only known at run time.
bool DeserializeUntyped(std::string_view key, const Table& table, Object& result);

/// Copies what isn't left out of the data.
template <class T>
T& CopyFields(T& destination, const T& source) {
    CopyFields(T::StaticClass(), &destination, const_cast<T*>(&source));
    return destination;
}

}  // namespace QZ::Serialization
