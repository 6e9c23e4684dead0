/*
 * Turns text ids into texts from the string tables and fills in their arguments. Localize picks
 * between a plain id and a message in the player's data, which has an id and params. A plain id
 * without a text is returned as it is.
 */
#include "playerdata/widgets/DataLocalizationLookup.h"

#include "core/json/Dot.h"
#include "engine/base/text/Format.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hooks.h"

namespace game {

using QZ::Lumox::StringTables;

static bool FindText(const std::string& id, std::string& text) {
    return id.starts_with("ID_") && StringTables::Find(id, text);
}

std::string DataLocalizationLookup::Localize(const std::string& DataId, eLOCALTYPE type) {
    return type == eLOCALTYPE::DataLookup ? LocalizeFromDataLookup(DataId) : LocalizeString(DataId);
}

std::string DataLocalizationLookup::LocalizeString(const std::string& id) {
    std::string text;
    return FindText(id, text) ? text : id;
}

std::string DataLocalizationLookup::LocalizeFormat(const std::string& id, std::span<const Value> args) {
    std::string text;
    if (!FindText(id, text)) return id;
    std::vector<Value> arguments(args.begin(), args.end());
    for (Value& argument : arguments) {
        // Arguments can be ids themselves, so strings are localized before they are filled in.
        if (auto* argumentID = argument.As<std::string>()) argument = LocalizeString(*argumentID);
    }
    try {
        return FormatValues(text, arguments);
    } catch (const FormatError&) {
        return id;
    }
}

std::string DataLocalizationLookup::LocalizeFromDataLookup(const std::string& dataID) {
    const auto& data = DataLookupsCache::Instance();
    Value message;
    if (!data.SearchDataByID(dataID, message)) return "";
    auto* table = message.As<Table>();
    // A value that isn't a table is taken as the text itself, with no id lookup.
    if (!table) {
        std::string text;
        ReadValue(message, text);
        return text;
    }
    const std::string id = (*table)["id"].ToText();
    std::string text;
    // FindText only tests here whether the text exists. Without it the caller gets the data ID,
    // while LocalizeFormat would return the message's id.
    return FindText(id, text) ? LocalizeFormat(id, QZ::Dot::Array("params", message).Items()) : dataID;
}

}  // namespace game
