/*
 * Converts described objects to data trees and back, guided by the field names that kSerialized
 * yields. Writing goes through InternalSerialize, which descends into lists and records. Reading
 * first turns the whole tree into an object value with ToObject and its helpers, and then
 * FieldType::set or SetField stores that in the target. Both directions share the registered
 * callbacks and the cached class information, while registered defaults matter for writing alone.
 * Callbacks and defaults affect just the conversions that come after their registration.
 */
#include "core/json/Serialization.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace QZ::Serialization {

namespace {

struct Callbacks {
    Conversion serialize;
    Conversion deserialize;
};

// Types are told apart by address, so TypeOf has to give the same object for a type every time.
Global<std::map<const FieldType*, Callbacks>> callbacks;
Global<std::map<const Class*, Table>> defaults;
// Entries of a map stay where they are, so references from Cache remain valid when other classes
// are added.
Global<std::map<const Class*, CachedClassInfo>> classInfo;

const Callbacks* FindCallbacks(const FieldType& type) {
    const auto found = callbacks->find(&type);
    return found == callbacks->end() ? nullptr : &found->second;
}

/// What kSerialized says about the field: its name in the data, "-" when it stays out, or nothing.
std::string_view FindTag(std::string_view serialized, std::string_view field) {
    // Takes one rule after another. For "level = lvl, cache = -" the field "cache" fails on the
    // first rule and gets "-" from the second.
    while (!serialized.empty()) {
        const std::string_view rule = serialized.substr(0, serialized.find(','));
        const size_t sign = rule.find('=');
        if (sign != rule.npos && Trim(rule.substr(0, sign)) == field) return Trim(rule.substr(sign + 1));
        // The last rule has no comma behind it, so its size plus one would exceed what is left.
        serialized.remove_prefix(std::min(rule.size() + 1, serialized.size()));
    }
    return {};
}

/// Calls visit(key, field) for each field that takes part, those of base classes first.
template <class Visit>
void ForEachField(const Class& type, const Visit& visit) {
    if (type.base) ForEachField(*type.base, visit);
    for (const Field& field : type.fields) {
        // Uses the constant of the class that the recursion has reached; without one, its fields
        // all take part. An untagged "_max_hp" is called "maxhp".
        const std::string_view tag = FindTag(type.serialized.value_or(""), field.name);
        if (tag != "-") visit(tag.empty() ? Replace(field.name, "_", "") : std::string(tag), field);
    }
}

void AddFields(CachedClassInfo& info, const Class& type) {
    ForEachField(type, [&](const std::string& key, const Field& field) {
        const auto same = std::ranges::find(info.fields, key, &std::pair<std::string, Field>::first);
        if (same != info.fields.end()) {
            LogError("Error: Type " + std::string(info.type->name) + " contains conflicting field name " + key);
            // Base classes come first, so the field of the derived class wins but keeps the
            // position of the earlier one.
            same->second = field;
        } else {
            info.fields.emplace_back(key, field);
        }
    });
}

const CachedClassInfo& Cache(const Class& type) {
    // The type is set at once because AddFields needs its name for the error message. The fields
    // are collected on the first request and then reused.
    const auto [cached, isNew] = classInfo->try_emplace(&type, CachedClassInfo{&type, {}});
    if (isNew) AddFields(cached->second, type);
    return cached->second;
}

const CachedClassInfo* FindClassInfo(const Class& type) {
    const CachedClassInfo* info = GetClassInfo(type);
    if (!info) LogInfo("missing serialization attribute " + std::string(type.name));
    return info;
}

// The record is keyed by the fields' own names, the resulting tree by their names in the data.
Value SerializeRecord(const Table& record, const Class& type) {
    const CachedClassInfo* info = FindClassInfo(type);
    if (!info) return "";
    const auto usual = defaults->find(&type);
    Table tree;
    for (const auto& [key, field] : info->fields) {
        const Value& value = record[field.name];
        // Leaves out what equals the registered default of exactly this class. A none isn't
        // compared but passed on, even if the default is none too.
        if (usual != defaults->end() && !value.IsNone() && value == usual->second[field.name]) continue;
        tree.Set(key, InternalSerialize(value, *field.type));
    }
    return tree;
}

/// These are written as texts; smaller and signed numbers as numbers.
bool IsWrittenAsText(const FieldType& type) {
    return &type == &TypeOf<int8_t>() || &type == &TypeOf<uint16_t>() || &type == &TypeOf<uint32_t>() ||
           &type == &TypeOf<uint64_t>();
}

/// Objects are what FieldType::set takes; none leaves the field as it is.
Value ToObject(const Value& tree, const FieldType& type);

Value ToRecord(const Value& tree, const Class& type) {
    const CachedClassInfo* info = FindClassInfo(type);
    if (!info) return {};
    Table record;
    auto* table = tree.As<Table>();
    // Something other than a table gives an empty record, not none, so DeserializeUntyped then
    // succeeds without setting a field.
    if (!table) return record;
    for (const auto& [key, field] : info->fields) {
        const Value value = ToObject((*table)[key], *field.type);
        if (!value.IsNone()) record.Set(field.name, value);
    }
    return record;
}

// Entries that give none are dropped and the rest close up: as integers, [1, null, 3] becomes [1,
// 3].
List ToItems(const List& trees, const FieldType& type) {
    List items;
    for (const Value& tree : trees) {
        const Value item = ToObject(tree, type);
        if (!item.IsNone()) items.Add(item);
    }
    return items;
}

/// {"items": [1,2,3,4,5,6], "ranks": [2,3]} are two rows of three.
List ToRows(const List& items, const List& ranks) {
    // An unreadable rank counts as 0. The product of two 32-bit numbers can't overflow in 64 bits.
    const int64_t rows = ParseInt32(ranks[0].ToText()).value_or(0);
    const int64_t columns = ParseInt32(ranks[1].ToText()).value_or(0);
    const auto count = static_cast<int64_t>(items.Size());
    if (rows * columns != count) {
        LogInfo("Bad!!! size= " + ToText(rows * columns) + " count=" + ToText(count));
    }
    List result;
    // Without this, start would never advance in the loop below.
    if (columns <= 0) return result;
    // A wrong count is logged but still cut into rows: with ranks [2,3], five items give rows of
    // three and two, and of eight items the last two are dropped.
    for (int64_t start = 0; start < count && std::ssize(result.Items()) < rows; start += columns) {
        const Value* row = items.begin() + start;
        result.Add(List(std::vector<Value>(row, row + std::min(columns, count - start))));
    }
    return result;
}

// Accepts a plain list or a table with "items". "ranks" matters when the elements are sequences
// themselves; otherwise the items are read as a plain list.
Value ToSequence(const Value& tree, const FieldType& type) {
    auto* table = tree.As<Table>();
    auto* trees = table ? (*table)["items"].As<List>() : tree.As<List>();
    if (!trees) {
        LogError("Failed to deserialize array of type:" + tree.TypeName());
        return {};
    }
    const FieldType& item = *type.item();
    auto* ranks = table ? (*table)["ranks"].As<List>() : nullptr;
    // For a sequence of sequences of int, item is the inner sequence and item.item() is int, the
    // type of the flat entries.
    if (ranks && item.kind == FieldType::Kind::Sequence) return ToRows(ToItems(*trees, *item.item()), *ranks);
    return ToItems(*trees, item);
}

// The order of the checks matters: none and the text "null" end here, so callbacks never see them,
// and callbacks come before the built-in forms, so they can replace these.
Value ToObject(const Value& tree, const FieldType& type) {
    if (tree.IsNone()) return {};
    const std::string text = tree.ToText();
    if (text == "null") return {};
    if (const Callbacks* own = FindCallbacks(type)) return own->deserialize(tree);
    if (type.item) return ToSequence(tree, type);
    if (type.kind == FieldType::Kind::Record) return ToRecord(tree, *type.target());
    if (type.names) {
        // An unknown member gives none, which leaves the field alone.
        const auto member = type.names()->Parse(text);
        return member ? Value(*member) : Value();
    }
    // Any other text is false rather than none, so "yes" sets the field to false.
    if (&type == &TypeOf<bool>()) return EqualsIgnoringCase(text, "true") || text == "1";
    return tree;
}

// Lets callbacks and setters report failure by throwing; their exceptions end here as a logged
// false.
bool Try(const Function<bool>& read) {
    try {
        return read();
    } catch (const std::exception& error) {
        LogError(std::string("Failed to deserialize: ") + error.what());
        return false;
    }
}

}  // namespace

const CachedClassInfo* GetClassInfo(const Class& type) {
    return type.serialized ? &Cache(type) : nullptr;
}

// Searches the cached fields by their own name. A field that lost its key to another one isn't
// among them and gives an empty name too.
std::string GetFieldName(const Class& type, std::string_view field) {
    const CachedClassInfo* info = GetClassInfo(type);
    if (!info) return "";
    for (const auto& [key, described] : info->fields) {
        if (described.name == field) return key;
    }
    return "";
}

void RegisterCallbacks(const FieldType& type, const Conversion& serialize, const Conversion& deserialize) {
    (*callbacks)[&type] = {serialize, deserialize};
}

void RegisterDefault(const Class& type, const Value& usual) {
    // A later default for the same class replaces the earlier one; a value that isn't a table is
    // ignored.
    if (auto* fields = usual.As<Table>()) defaults->insert_or_assign(&type, *fields);
}

Value InternalSerialize(const Value& object, const FieldType& type) {
    if (object.IsNone()) return {};
    // Comes before the built-in forms, so a registered type is written entirely by its own
    // callback, even if it is a list or record.
    if (const Callbacks* own = FindCallbacks(type)) return own->serialize(object);
    if (auto* list = object.As<List>(); list && type.item) {
        List items;
        for (const Value& item : *list) items.Add(InternalSerialize(item, *type.item()));
        return items;
    }
    if (auto* record = object.As<Table>(); record && type.kind == FieldType::Kind::Record) {
        return SerializeRecord(*record, *type.target());
    }
    // Relies on the order of Value::Kind: whatever comes from Object on has no form as data here
    // and is logged.
    if (object.GetKind() >= Value::Kind::Object) {
        LogInfo("missing serialization attribute " + object.TypeName());
        return "";
    }
    // A uint32_t 7 becomes the text "7", an int32_t 7 stays a number. ToObject gives such a text
    // back unchanged and leaves the conversion to FieldType::set.
    return IsWrittenAsText(type) ? Value(object.ToText()) : object;
}

bool InternalDeserialize(const Value& tree, const FieldType& type, void* target) {
    return Try([&] {
        const Value object = ToObject(tree, type);
        // Throwing brings a misfit to the log in Try. A none skips the setter and gives false
        // without a message from here.
        if (!object.IsNone() && !type.set(target, object)) throw std::invalid_argument("a value doesn't fit its type");
        return !object.IsNone();
    });
}

bool DeserializeUntyped(std::string_view key, const Table& table, Object& result) {
    return Try([&] {
        const Value record = table.Contains(key) ? ToRecord(table[key], result.GetClass()) : Value();
        auto* fields = record.As<Table>();
        if (!fields) return false;
        for (const auto& [name, value] : *fields) {
            // Fields are set directly in the result, so those before a misfit keep their new
            // values.
            if (!SetField(result, name, value)) throw std::invalid_argument("a value doesn't fit the field " + name);
        }
        return true;
    });
}

static bool IsTree(const FieldType& type) {
    return &type == &TypeOf<Value>() || &type == &TypeOf<List>() || &type == &TypeOf<Table>();
}

void CopyFields(const Class& type, void* destination, void* source) {
    // Goes to the description directly, not to the cache, so it also works for classes without
    // kSerialized, and both of two fields with the same key are copied.
    ForEachField(type, [&](const std::string&, const Field& field) {
        void* to = field.address(destination);
        void* from = field.address(source);
        // Clones get lists and tables of their own; here both go on sharing them.
        if (IsTree(*field.type)) field.type->set(to, field.type->get(from));
        else field.type->copy(to, from, CopyMap());
    });
}

}  // namespace QZ::Serialization
