/*
 * Finds the rows of a JSON table and copies them into records by means of the type's field
 * descriptions.
 */
#include "gamedata/templates/JsonTable.h"

#include "core/json/Dot.h"

namespace game {

using namespace QZ;

const List* FindRows(const Value& document, std::string_view key, std::string_view missing, std::string_view failed) {
    const auto* rows = Dot::Find(key, document).As<List>();
    if (!rows) {
        Debug::LogError(missing);
        Debug::LogError(failed);
    }
    return rows;
}

// The record must really be of the given type, since field addresses are worked out from a bare
// pointer. Fields that the row lacks keep their values.
void ReadFields(const Value& row, const Class& type, void* record) {
    for (const Field& field : type.fields) {
        if (const Value& value = Dot::Find(field.name, row)) field.type->set(field.address(record), value);
    }
}

}  // namespace game
