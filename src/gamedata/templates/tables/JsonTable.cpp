/*
 * Does the part of reading JSON tables that doesn't depend on the template's type, so that
 * JsonTable only has to build, sort and look up its records.
 */
#include "gamedata/templates/tables/JsonTable.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"

namespace game {

using namespace QZ;

const List* FindRows(const Value& document, std::string_view key, std::string_view missing, std::string_view failed) {
    // An empty list is still a list and gives no error, so it can empty a table.
    const auto* rows = Dot::Find(key, document).As<List>();
    if (!rows) {
        Debug::LogError(missing);
        Debug::LogError(failed);
    }
    return rows;
}

void ReadFields(const Value& row, const Class& type, void* record) {
    for (const Field& field : type.fields) {
        const Value& value = Dot::Find(field.name, row);
        // The record keeps its default here.
        if (!value) continue;
        // Fractions are rounded, as in the server's other whole numbers.
        const bool isWhole = field.type == &TypeOf<int32_t>();
        field.type->set(field.address(record), isWhole ? Value(Dot::Integer("", value, 0)) : value);
    }
}

}  // namespace game
