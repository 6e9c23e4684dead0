#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <span>
#include <string>

namespace game {

ENUM(eLOCALTYPE, Normal = 0, DataLookup)

/// Localises text ids and messages of the server. Text ids begin with "ID_"; other texts and unknown ids stay as they
/// are.
class DataLocalizationLookup {
public:
    /// Localises an id or, with eLOCALTYPE::DataLookup, the message at a path of the player's data.
    static std::string Localize(const std::string& DataId, eLOCALTYPE type = eLOCALTYPE::Normal);

    static std::string LocalizeString(const std::string& id);
    /// Formats the id's text with the arguments. Arguments that are ids are localised, too.
    static std::string LocalizeFormat(const std::string& id, std::span<const Value> args);
    /// A message at a path of the player's data: {"id": "ID_GOT_ITEM", "params": [3, "ID_ITEM_SWORD"]}, or a plain
    /// value. Returns "" if there is no value, and the path itself if the id is unknown.
    static std::string LocalizeFromDataLookup(const std::string& dataID);
};

}  // namespace game
