/*
 * Converts described records to JSON text and back by way of Value trees. Write has ToTree replace
 * floats, vectors and rotations with texts before the tree is written; Read parses a text and has
 * FromTree walk the tree along with the field types, filling the target in place. Misfits throw
 * std::invalid_argument, and since members are stored one after another, the target may be partly
 * filled by then.
 */
#include "content/JSON.h"

#include "engine/base/Json.h"
#include "engine/base/text/NumberFormat.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <array>
#include <initializer_list>
#include <stdexcept>

namespace VQ::JSON {

namespace {

template <size_t count>
std::array<float, count> ReadNumbers(std::string_view text) {
    // Parentheses become commas, so "(1, 2)" splits into an empty piece, the two numbers and
    // another empty piece. Empty pieces are skipped, which makes the parentheses optional.
    std::string separated(text);
    std::ranges::replace_if(separated, [](char c) { return c == '(' || c == ')'; }, ',');
    std::array<float, count> numbers{};
    size_t found = 0;
    for (const std::string& piece : Split(separated, ',')) {
        // Once enough numbers are found, the remaining pieces aren't even parsed: "1, 2, x" is a
        // valid pair.
        if (piece.empty() || found == count) continue;
        const auto number = ParseFloat(piece);
        if (!number) throw std::invalid_argument("\"" + piece + "\" is no number");
        numbers[found++] = *number;
    }
    if (found < count) throw std::invalid_argument("\"" + std::string(text) + "\" holds too few numbers");
    return numbers;
}

std::string WriteNumbers(std::initializer_list<float> numbers) {
    std::string text;
    // The first number brings the opening parenthesis and later ones a comma. {0.25, 2} becomes
    // "(0.3, 2.0)".
    for (const float number : numbers) text += (text.empty() ? "(" : ", ") + FormatNumber(number, "F1");
    return text + ")";
}

/// True if JSON has a form of its own for all that the tree holds.
bool IsPlain(const Value& tree) {
    // One float or record at any depth makes every list and table around it not plain, so ToTree
    // rebuilds that branch and returns plain ones as they are.
    if (auto* items = tree.As<List>()) return std::ranges::all_of(*items, IsPlain);
    if (auto* fields = tree.As<Table>()) return std::ranges::all_of(*fields, IsPlain, &Table::Entry::value);
    return tree.GetKind() != Value::Kind::Float && tree.GetKind() != Value::Kind::Record;
}

Value ToTree(const Value& object) {
    // Most trees are, and needn't be copied.
    if (IsPlain(object)) return object;
    if (object.GetKind() == Value::Kind::Float) return object.ToText();
    if (auto* v = object.As<Vec2>()) return ExportVector2(*v);
    if (auto* v = object.As<Vec3>()) return ExportVector3(*v);
    if (auto* v = object.As<Vec4>()) return ExportVector4(*v);
    if (auto* q = object.As<Quat>()) return ExportQuaternion(*q);
    if (auto* items = object.As<List>()) {
        List list;
        for (const Value& item : *items) list.Add(ToTree(item));
        return list;
    }
    if (auto* fields = object.As<Table>()) {
        Table table;
        for (const auto& [name, value] : *fields) table.Set(name, ToTree(value));
        return table;
    }
    return object;
}

/// False if the type is no vector or rotation.
bool ReadVector(std::string_view text, const FieldType& type, void* target) {
    const auto read = [&]<class T>(T (*import)(std::string_view)) {
        // Types are told apart by the address of their description. The text is parsed only after
        // a match, so a text meant for another kind of member never throws here.
        if (&type != &TypeOf<T>()) return false;
        *static_cast<T*>(target) = import(text);
        return true;
    };
    return read(ImportVector2) || read(ImportVector3) || read(ImportVector4) || read(ImportQuaternion);
}

template <class T>
const T& Expect(const Value& tree, std::string_view name) {
    if (auto* found = tree.As<T>()) return *found;
    throw std::invalid_argument("\"" + tree.ToText() + "\" is no " + std::string(name));
}

}  // namespace

void FromTree(const Value& tree, const FieldType& type, void* target) {
    // Missing members arrive here as none, just like null ones, and leave the target untouched.
    if (tree.IsNone()) return;
    if (type.kind == FieldType::Kind::Record) {
        auto& members = Expect<Table>(tree, "object");
        // The loop follows the fields of the type, not the members in the text, so unknown members
        // are never looked at.
        for (const Field& field : type.target()->Fields())
            FromTree(members[field.name], *field.type, field.address(target));
    } else if (type.kind == FieldType::Kind::Sequence) {
        auto& items = Expect<List>(tree, "array");
        // Emptying the sequence first keeps old items from surviving behind a shorter array.
        type.set(target, List());
        for (size_t i = 0; i < items.Size(); ++i) FromTree(items[i], *type.item(), type.itemAt(target, i));
    } else if (auto* text = tree.As<std::string>(); !text || !ReadVector(*text, type, target)) {
        // Floats end here in both forms, as the number 0.25 or the text "0.25", so set has to take
        // either.
        if (!type.set(target, tree)) throw std::invalid_argument("\"" + tree.ToText() + "\" doesn't fit its member");
    }
}

std::string ExportSingle(float number) {
    // Unlike the parts of vectors, a single float isn't rounded to one decimal: 0.125 stays
    // "0.125".
    return Value(number).ToText();
}
std::string ExportVector2(const Vec2& v) {
    return WriteNumbers({v.x, v.y});
}
std::string ExportVector3(const Vec3& v) {
    return WriteNumbers({v.x, v.y, v.z});
}
std::string ExportVector4(const Vec4& v) {
    return WriteNumbers({v.x, v.y, v.z, v.w});
}
std::string ExportQuaternion(const Quat& q) {
    return WriteNumbers({q.x, q.y, q.z, q.w});
}

float ImportSingle(std::string_view text) {
    return ReadNumbers<1>(text)[0];
}

Vec2 ImportVector2(std::string_view text) {
    const auto [x, y] = ReadNumbers<2>(text);
    return {x, y};
}

Vec3 ImportVector3(std::string_view text) {
    const auto [x, y, z] = ReadNumbers<3>(text);
    return {x, y, z};
}

Vec4 ImportVector4(std::string_view text) {
    const auto [x, y, z, w] = ReadNumbers<4>(text);
    return {x, y, z, w};
}

Quat ImportQuaternion(std::string_view text) {
    const auto [x, y, z, w] = ReadNumbers<4>(text);
    // The text has w last but Quat takes it first. "(0.0, 0.0, 0.0, 1.0)" thus becomes {1, 0, 0,
    // 0}, no rotation.
    return {w, x, y, z};
}

std::string Write(const Value& object) {
    auto text = WriteJson(ToTree(object));
    if (!text) throw std::invalid_argument("the object can't be written as JSON");
    return std::move(*text);
}

static Value Parse(std::string_view text) {
    try {
        return ParseJson(text);
    } catch (const JsonError& error) {
        // Translated so that callers have one exception type to catch for bad syntax and for
        // misfits.
        throw std::invalid_argument(error.what());
    }
}

void Read(std::string_view text, const FieldType& type, void* target) {
    const Value tree = Parse(text);
    // FromTree would take an empty tree for a missing member and return without an error.
    if (!tree) throw std::invalid_argument("the text is no JSON");
    FromTree(tree, type, target);
}

}  // namespace VQ::JSON
