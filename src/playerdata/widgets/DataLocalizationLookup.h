#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <span>
#include <string>

namespace game {

ENUM(eLOCALTYPE, Normal = 0, DataLookup)

/// Turns what the server sends into text that players read. Ids of texts begin with "ID_"; what isn't one, or isn't in
/// the string tables, stands for itself.
class DataLocalizationLookup {
public:
    /// Of an id or, with eLOCALTYPE::DataLookup, of the message at a path.
    static std::string Localize(const std::string& DataId, eLOCALTYPE type = eLOCALTYPE::Normal);

    static std::string LocalizeString(const std::string& id);
    /// Fills the text of the id with the arguments, of which those that are ids are localised as well.
    static std::string LocalizeFormat(const std::string& id, std::span<const Value> args);
    /// A message at a path of the player's data: {"id": "ID_GOT_ITEM", "params": [3, "ID_ITEM_SWORD"]}, or a plain
    /// value.
    /// "" when there is nothing, and the path itself when the id isn't known.
    static std::string LocalizeFromDataLookup(const std::string& dataID);
};

}  // namespace game
