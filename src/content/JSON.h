#pragma once

// For source files only, like engine/base/Describe.h.

#include "core/Names.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"

#include <map>
#include <string>
#include <string_view>

/// The records of content files as JSON and back: each described field is a member of the same name.
///
/// Floats are written as texts, and so are vectors and rotations: "(1.2, 0.0, -2.0)". That keeps one decimal.
/// A std::map by name is an object; the source file that describes such a field must include this header.
namespace VQ::JSON {

/// These throw std::invalid_argument when the text holds too few numbers; further ones are left out.
float ImportSingle(std::string_view text);
Vec2 ImportVector2(std::string_view text);
Vec3 ImportVector3(std::string_view text);
Vec4 ImportVector4(std::string_view text);
/// x, y, z and w.
Quat ImportQuaternion(std::string_view text);

std::string ExportSingle(float number);
std::string ExportVector2(const Vec2& vector);
std::string ExportVector3(const Vec3& vector);
std::string ExportVector4(const Vec4& vector);
std::string ExportQuaternion(const Quat& rotation);

std::string Write(const Value& object);
void Read(std::string_view text, const FieldType& type, void* target);
/// The same for JSON that is parsed already.
void FromTree(const Value& tree, const FieldType& type, void* target);

template <class T>
std::string ToJson(const T& object) {
    return Write(TypeOf<T>().get(&object));
}

/// Members that are missing or null keep their defaults, unknown ones are left out. Throws std::invalid_argument when
/// the text is no JSON or something in it doesn't fit.
template <class T>
T ToObject(std::string_view text) {
    T object{};
    Read(text, TypeOf<T>(), &object);
    return object;
}

}  // namespace VQ::JSON

template <class T, class Less>
struct engine::FieldTraits<std::map<std::string, T, Less>> {
    using Map = std::map<std::string, T, Less>;

    static constexpr FieldType Describe() {
        return {.kind = FieldType::Kind::Plain, .get = Get, .set = Set, .copy = Copy};
    }
    static Value Get(const void* field) {
        Table table;
        for (const auto& [name, item] : *static_cast<const Map*>(field)) table.Set(name, TypeOf<T>().get(&item));
        return table;
    }
    static bool Set(void* field, const Value& value) {
        auto* table = value.As<Table>();
        if (!table) return false;
        Map items;
        for (const auto& [name, item] : *table) VQ::JSON::FromTree(item, TypeOf<T>(), &items[std::string(name)]);
        *static_cast<Map*>(field) = std::move(items);
        return true;
    }
    static void Copy(void* to, const void* from, const CopyMap& copies) {
        Map items;
        for (const auto& [name, item] : *static_cast<const Map*>(from)) TypeOf<T>().copy(&items[name], &item, copies);
        *static_cast<Map*>(to) = std::move(items);
    }
};
