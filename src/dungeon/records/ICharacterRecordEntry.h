#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace game {

/// A field that is stored under its own name.
struct ScalarField {
    std::string_view name;
    std::variant<bool*, float*, int64_t*, int32_t*, uint32_t*, std::string*> value;
};

/// A part of a character's record, stored as one table.
class ICharacterRecordEntry {
public:
    virtual ~ICharacterRecordEntry() = default;

    /// Sets the values of a new character.
    virtual void Initialize() {}
    /// Called before each save.
    virtual void PrepareData() {}
    virtual std::vector<ScalarField> ScalarFields() = 0;
    /// Writes the data that isn't in scalar fields.
    virtual void SaveUniqueData(Table& /*table*/) {}
    /// The table is empty when there is no data.
    virtual void LoadUniqueData(const Table& /*table*/) {}
};

}  // namespace game
