/*
 * Converts record entries to tables and back, and hashes tables by their content. ScalarFields
 * hands out pointers into the entry, so the same list serves for reading and writing, and the
 * entry handles its remaining data itself. Hashing sorts a copy first, since the JSON text would
 * otherwise depend on the order of insertion.
 */
#include "dungeon/records/RecordCodec.h"

#include "core/bytes/Hash.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"

#include <algorithm>

namespace game {

using namespace QZ;

static void Read(const Table& table, const ScalarField& field) {
    const Value& value = table[field.name];
    // std::visit picks the overload by pointer type, so a type added to ScalarField's variant also
    // needs an overload here, or this won't compile. Each one passes the field's present value as
    // the fallback.
    struct Reader {
        const Value& value;
        void operator()(bool* field) { *field = Dot::Bool("", value, *field); }
        void operator()(float* field) { *field = Dot::Single("", value, *field); }
        void operator()(int64_t* field) { *field = Dot::Long("", value, *field); }
        void operator()(int32_t* field) { *field = Dot::Integer("", value, *field); }
        void operator()(uint32_t* field) { *field = Dot::UInteger("", value, *field); }
        void operator()(std::string* field) { *field = Dot::String("", value, *field); }
    };
    std::visit(Reader{value}, field.value);
}

/// A copy whose tables are in the order of their names, at every depth.
static Value Sorted(const Value& value) {
    if (auto* list = value.As<List>()) {
        List copy;
        // The items keep their order, because it is part of a list's content; only the tables
        // inside them are sorted.
        for (const Value& item : *list) copy.Add(Sorted(item));
        return copy;
    }
    auto* table = value.As<Table>();
    if (!table) return value;
    std::vector<Table::Entry> entries(table->begin(), table->end());
    std::ranges::sort(entries, {}, &Table::Entry::name);
    Table copy;
    for (const auto& [name, item] : entries) copy.Set(name, Sorted(item));
    return copy;
}

Table RecordCodec::GetRecordHashtable(ICharacterRecordEntry& entry) {
    Table table;
    for (const ScalarField& field : entry.ScalarFields())
        std::visit([&](const auto* value) { table.Set(field.name, *value); }, field.value);
    entry.SaveUniqueData(table);
    return table;
}

void RecordCodec::ReadFromHashtable(ICharacterRecordEntry& entry, const Table& table) {
    for (const ScalarField& field : entry.ScalarFields()) Read(table, field);
    // This runs after the scalar fields are set, so an entry may rely on them here.
    entry.LoadUniqueData(table);
}

int32_t RecordCodec::Hash(const Table& table) {
    // Tables that can't be written as JSON all share the hash of the empty text.
    return Hash::StringHash(JSON::Stringify(Sorted(table)).value_or(""));
}

std::map<int32_t, int32_t> RecordCodec::ReadIntMap(const Table& table) {
    std::map<int32_t, int32_t> map;
    for (const auto& [name, value] : table) {
        // Table keys are text, so the numbers must be parsed back: {"0": 2, "x": 5} gives {0: 2}
        // and one warning.
        if (const auto key = ParseInt32(name)) map[*key] = Dot::Integer("", value, 0);
        else Debug::LogWarning("A character record has the key \"{0}\" where a number belongs; it is left out", name);
    }
    return map;
}

}  // namespace game
