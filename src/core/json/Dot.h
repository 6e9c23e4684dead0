#pragma once

#include "core/Names.h"
#include "core/json/ArrayUtils.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"

#include <algorithm>
#include <concepts>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// Reads trees by paths: "wallet.gold", "rewards.0.id", "rewards[0].id". The getters convert what they find and give
/// the caller's default when there is nothing that fits, so no reply can make them fail:
///
///     int gold = Dot::Integer("wallet.gold", reply, 0);
///     for (const Hero& hero : Dot::List<Hero>("heroes", reply)) …
namespace QZ::Dot {

/// What the path leads to, which is none when the last name is missing. Null when the path goes on behind a missing
/// value, or has a malformed index. A number or text on the way passes through the rest of the path.
const Value* Search(std::string_view path, const Value& value);
/// The same, with none in place of null. It belongs to the tree.
const Value& Find(std::string_view path, const Value& value);

/// Without a default, what is missing reads as a new list or table, which the caller may fill.
engine::List Array(std::string_view path, const Value& value, const engine::List& otherwise);
engine::List Array(std::string_view path, const Value& value);
engine::Table Object(std::string_view path, const Value& value, const engine::Table& otherwise);
engine::Table Object(std::string_view path, const Value& value);

/// Texts read as numbers and numbers as texts, so 5 and "5" are the same to all of these.
std::string String(std::string_view path, const Value& value, std::string_view otherwise);
/// Fractions are rounded: 2.5 gives 3.
int32_t Integer(std::string_view path, const Value& value, int32_t otherwise);
uint32_t UInteger(std::string_view path, const Value& value, uint32_t otherwise);
/// Numbers from 1E+15 on have no integer text, so they give the default: the server sends such ids as texts.
int64_t Long(std::string_view path, const Value& value, int64_t otherwise);
float Single(std::string_view path, const Value& value, float otherwise);
double Double(std::string_view path, const Value& value, double otherwise);
bool Bool(std::string_view path, const Value& value, bool otherwise);
/// From {"r": 255, "g": 128, "b": 0, "a": 0.5}.
engine::Colour Colour(std::string_view path, const Value& value, const engine::Colour& otherwise);

std::optional<int32_t> EnumNumber(std::string_view path, const Value& value, const EnumNames& names);
/// A member by name or number.
template <NamedEnum E>
E Enum(std::string_view path, const Value& value, E otherwise) {
    auto number = EnumNumber(path, value, NamesOf(E()));
    return number ? static_cast<E>(*number) : otherwise;
}

/// A type that is made from a table, and whose IsValid() tells whether the table made sense.
template <class T>
concept IDotListItem = requires(const T& item) {
    { item.IsValid() } -> std::convertible_to<bool>;
};

/// The valid items of the list at the path; make gets each table and its index.
template <IDotListItem T, class Make>
std::vector<T> MakeItems(std::string_view path, const Value& value, std::vector<T> otherwise, const Make& make) {
    auto* list = Find(path, value).As<engine::List>();
    if (!list) return otherwise;
    std::vector<T> items;
    int32_t index = 0;
    for (const Value& entry : *list) {
        auto* table = entry.As<Table>();
        if (!table) continue;
        T item = make(*table, index++);
        if (item.IsValid()) items.push_back(std::move(item));
    }
    return items;
}

/// Items made as T(table), T(context, table) or T(index, table).
template <IDotListItem T>
std::vector<T> List(std::string_view path, const Value& value, std::vector<T> otherwise = {}) {
    return MakeItems<T>(path, value, std::move(otherwise), [](const Table& table, int32_t) { return T(table); });
}
template <IDotListItem T, class Context>
    requires std::constructible_from<T, Context&, const Table&>
std::vector<T> List(std::string_view path, const Value& value, Context&& context, std::vector<T> otherwise = {}) {
    return MakeItems<T>(path, value, std::move(otherwise),
                        [&](const Table& table, int32_t) { return T(context, table); });
}
template <IDotListItem T>
std::vector<T> IndexedList(std::string_view path, const Value& value, std::vector<T> otherwise = {}) {
    return MakeItems<T>(path, value, std::move(otherwise),
                        [](const Table& table, int32_t index) { return T(index, table); });
}

/// The key of an entry: its name in a table or its index in a list. Parsers take it as the type that they need, and a
/// name that is no number throws when they need one.
class Key {
public:
    explicit Key(std::string_view name) : name(name) {}
    explicit Key(int32_t index) : index(index) {}

    template <engine::Integer T>
    operator T() const {
        const auto number = index ? index : ParseInt64(name);
        if (!number || !std::in_range<T>(*number)) throw std::invalid_argument("not a number: " + std::string(name));
        return static_cast<T>(*number);
    }
    operator std::string() const { return index ? ToText(*index) : std::string(name); }

private:
    std::string_view name;
    std::optional<int64_t> index;
};

/// Parsers are called as parse(value, key) or parse(value).
template <class Parser>
auto Parse(const Parser& parse, const Value& value, const Key& key) {
    if constexpr (std::invocable<const Parser&, const Value&, const Key&>) return parse(value, key);
    else return parse(value);
}
template <class Parser>
using Parsed = decltype(Parse(std::declval<Parser>(), Value(), Key(0)));

/// Calls collect(item, key) for each entry of the table or list at the path, with what the parser made of it. False
/// when the path leads nowhere.
template <class Parser, class Collector>
bool Collect(std::string_view path, const Value& value, const Parser& parse, const Collector& collect) {
    const Value* found = Search(path, value);
    if (!found) return false;
    if (auto* table = found->As<Table>()) {
        for (const auto& [name, entry] : *table) collect(Parse(parse, entry, Key(name)), Key(name));
    } else if (auto* list = found->As<engine::List>()) {
        int32_t index = 0;
        for (const Value& entry : *list) {
            const Key key(index++);
            collect(Parse(parse, entry, key), key);
        }
    } else if (!found->IsNone()) {
        LogError("Collect: invalid object type " + found->TypeName());
    }
    return true;
}

/// The parser's result for each entry; the default only if nothing is at the path.
template <class Parser>
std::vector<Parsed<Parser>> List(std::string_view path, const Value& value, std::vector<Parsed<Parser>> otherwise,
                                 const Parser& parse) {
    std::vector<Parsed<Parser>> items;
    const bool found = Collect(path, value, parse, [&](auto item, const Key&) { items.push_back(std::move(item)); });
    return found ? items : otherwise;
}
template <class Parser>
std::vector<Parsed<Parser>> Array(std::string_view path, const Value& value, std::vector<Parsed<Parser>> otherwise,
                                  const Parser& parse) {
    return List(path, value, std::move(otherwise), parse);
}

/// Brings the items up to date. match(item, key) tells which one an entry stands for: that one is replaced, or removed
/// when the parser gives a missing result. Entries that match none are added.
template <class T, class Parser, class Match>
std::vector<T>& List(std::string_view path, const Value& value, std::vector<T>& items, const Parser& parse,
                     const Match& match) {
    Collect(path, value, parse, [&](auto item, const Key& key) {
        const auto old = std::ranges::find_if(items, [&](const T& present) { return match(present, key); });
        if (ArrayUtils::IsMissing(item)) {
            if (old != items.end()) items.erase(old);
            return;
        }
        const auto take = [&]() -> T {
            if constexpr (std::same_as<decltype(item), std::optional<T>>) return std::move(*item);
            else return std::move(item);
        };
        if (old != items.end()) *old = take();
        else items.push_back(take());
    });
    return items;
}

/// Merges the source into the destination and gives that: tables name by name, anything else is replaced.
Value DeepCopy(const Value& source, const Value& destination);

/// Shared empty values, for use as defaults. Don't add anything to them.
engine::List EmptyArray();
engine::Table EmptyObject();

}  // namespace QZ::Dot
