/*
 * Turns loosely typed values into numbers, rows of numbers, booleans, turns and text, and reports
 * false when a value doesn't fit. It also holds what bound method calls need: Run calls the method
 * with stored arguments or the event's, and ForCopy moves a call into a cloned tree, using
 * CopyValue to rebuild the lists and tables among its arguments. AllowPeerMethods marks the
 * methods of a description that peers may call.
 */
#include "engine/base/Convert.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <unordered_map>

namespace engine {

bool WholeNumberFrom(const Value& value, int64_t& number) {
    if (auto* text = value.As<std::string>()) {
        auto parsed = ParseInt64(*text);
        if (parsed) number = *parsed;
        return parsed.has_value();
    }
    if (auto* whole = value.As<int64_t>()) {
        number = *whole;
        return true;
    }
    // This is 2^63, the first double past the largest int64_t. Casting it or anything larger would
    // be undefined.
    constexpr double kBeyondInt64 = 9223372036854775808.0;
    // What is no number becomes NaN, which is unequal to itself and so fails the next test, as 1.5
    // does; 3.0 passes.
    double exact = value.ToNumber(std::nan(""));
    if (exact != std::trunc(exact) || std::abs(exact) >= kBeyondInt64) return false;
    number = static_cast<int64_t>(exact);
    return true;
}

bool NumberFrom(const Value& value, double& number) {
    if (auto* text = value.As<std::string>()) {
        auto parsed = ParseDouble(*text);
        if (parsed) number = *parsed;
        return parsed.has_value();
    }
    if (value.IsNumber()) number = value.ToNumber();
    return value.IsNumber();
}

bool NumbersFrom(const Value& value, std::span<float> numbers) {
    auto* list = value.As<List>();
    if (!list || list->Size() != numbers.size()) return false;
    // Checks all items before the first is written, so a refused list leaves the target untouched.
    if (!std::ranges::all_of(*list, &Value::IsNumber)) return false;
    for (size_t i = 0; i < numbers.size(); ++i) numbers[i] = static_cast<float>((*list)[i].ToNumber());
    return true;
}

bool Convert<bool>::FromValue(const Value& value, bool& result) {
    if (auto* same = value.As<bool>()) {
        result = *same;
        return true;
    }
    // Other kinds are judged by their text: "True" is taken, 2 is not.
    auto parsed = ParseBool(value.ToText());
    if (parsed) result = *parsed;
    return parsed.has_value();
}

Value Convert<Quat>::ToValue(const Quat& value) {
    return Value::Of(value);
}

bool Convert<Quat>::FromValue(const Value& value, Quat& result) {
    if (auto* same = value.As<Quat>()) {
        result = *same;
        return true;
    }
    Vec3 angles;
    if (!Convert<Vec3>::FromValue(value, angles)) return false;
    result = FromEuler(angles);
    return true;
}

bool Convert<std::string>::FromValue(const Value& value, std::string& result) {
    // Relies on the order of Kind: what comes after Text is refused, except for objects.
    if (value.GetKind() > Value::Kind::Text && value.GetKind() != Value::Kind::Object) return false;
    result = value.ToText();
    return true;
}

namespace {

/// Copies trees in their shape: a table that stands in two places, or in itself, does so in the copy, too.
class TreeCopier {
public:
    explicit TreeCopier(const CopyMap& objects) : objects(objects) {}

    Value Copy(const Value& value) {
        // Objects are never cloned here. A reference leads to the copy that the map knows, or
        // stays with the original.
        if (auto object = value.AsRef<Object>()) return objects.Find(object.Get());
        if (auto* list = value.As<List>()) {
            return CopyOnce(*list, [&](List& copy) {
                for (const Value& item : *list) copy.Add(Copy(item));
            });
        }
        if (auto* table = value.As<Table>()) {
            return CopyOnce(*table, [&](Table& copy) {
                for (const auto& [name, item] : *table) copy.Set(name, Copy(item));
            });
        }
        return value;
    }

private:
    template <class Tree, class Fill>
    Value CopyOnce(const Tree& original, Fill fill) {
        Tree copy;
        // The copy is entered before it is filled, so a table that contains itself finds it and
        // the recursion ends. This needs the entry and `copy` to share one tree, or the entry
        // would stay empty.
        const auto [known, isNew] = trees.try_emplace(original.GetIdentity(), copy);
        if (!isNew) return known->second;
        fill(copy);
        // `known` can't be used any more: filling may have added trees, and a rehash invalidates
        // iterators.
        return copy;
    }

    const CopyMap& objects;
    // Lasts for one CopyValue call, so a tree that two calls meet is copied twice.
    std::unordered_map<const void*, Value> trees;
};

}  // namespace

Value CopyValue(const Value& value, const CopyMap& copies) {
    return TreeCopier(copies).Copy(value);
}

bool FieldTraits<std::vector<bool>>::Set(void* field, const Value& value) {
    auto* list = value.As<List>();
    if (!list) return false;
    std::vector<bool> items;
    for (const Value& item : *list) {
        // The vector packs its items into bits, so there is no bool& to convert into directly.
        bool converted;
        if (!Convert<bool>::FromValue(item, converted)) return false;
        items.push_back(converted);
    }
    *static_cast<std::vector<bool>*>(field) = std::move(items);
    return true;
}

Value BoundCall::Run(std::span<const Value> event) const {
    if (!object) return {};
    // A template can bind a method to an event that it raises itself.
    constexpr int kDeepest = 50;
    // Counts the nested bound calls of a thread, whatever their methods: 50 may run inside each
    // other, the next one throws.
    static thread_local int depth = 0;
    if (depth == kDeepest) {
        throw std::logic_error(object->GetLogName() + " calls " + std::string(method.name) + " without end");
    }
    // The destructor also counts down when the method throws, so events work again after the
    // error.
    struct Call {
        Call() { ++depth; }
        ~Call() { --depth; }
    } call;
    return method.call(object.Get(), arguments.empty() ? event : arguments);
}

BoundCall BoundCall::ForCopy(const CopyMap& copies) const {
    BoundCall copy{object ? copies.Find(object.Get()) : nullptr, method, {}};
    for (const Value& argument : arguments) copy.arguments.push_back(CopyValue(argument, copies));
    return copy;
}

bool operator==(const BoundCall& a, const BoundCall& b) {
    // The function pointer stands for the method; its name isn't compared.
    return a.object == b.object && a.method.call == b.method.call && a.arguments == b.arguments;
}

void ThrowWrongArgument(size_t index, const Value& value) {
    throw std::invalid_argument("argument " + std::to_string(index + 1) + " doesn't fit the method: it is " +
                                value.TypeName() + " \"" + value.ToText() + '"');
}

void AllowPeerMethods(Class& description, std::string_view names) {
    for (const std::string& name : Split(names, ',')) {
        // Methods of a base class are only checked here: the base has its own kPeerMethods.
        if (!description.FindMethod(Trim(name)))
            throw std::logic_error(std::string(description.name) + "::kPeerMethods names no method: " + name);
        // Searches the class's own methods only, so they must be filled in before this runs.
        auto own = std::ranges::find(description.methods, Trim(name), &Method::name);
        if (own != description.methods.end()) own->forPeers = true;
    }
}

}  // namespace engine
