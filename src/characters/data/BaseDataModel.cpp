/*
 * Gives data models their random ids and collects the fields named by ServerDataFields into a
 * table for the server.
 */
#include "characters/data/BaseDataModel.h"

#include "characters/stats/GenericFormulaValue.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"

namespace game {

DESCRIBE_MEMBERS(BaseDataModel, id)

void BaseDataModel::CreateId() {
    // Catalogs use 0 for "no model".
    do {
        // The cast can give a negative id, and nothing here checks that it is unique.
        id = static_cast<int32_t>(GetRandom()());
    } while (id == 0);
}

Table BaseDataModel::GetServerData() const {
    Table data;
    for (const std::string_view field : ServerDataFields()) {
        const Value value = GetField(*this, field);
        const auto* formula = value.As<GenericFormulaValueModel>();
        // Formulas are replaced by their text.
        data.Set(field, formula ? Value(formula->Formula()) : value);
    }
    return data;
}

}  // namespace game
