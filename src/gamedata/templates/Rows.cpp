/*
 * Turns texts from the tables into numbers. A bad id is logged and gives nothing, since its row
 * can't be filed; other bad numbers quietly become 0.
 */
#include "gamedata/templates/Rows.h"

#include "core/runtime/Debug.h"

namespace game {

std::optional<int32_t> GetId(const flatbuffers::String* id, std::string_view table) {
    const std::string text = GetString(id);
    const auto number = engine::ParseInt32(text);
    if (!number) QZ::Debug::LogError("{0}: the id \"{1}\" is no number, so the row is left out", table, text);
    return number;
}

int32_t GetNumber(const flatbuffers::String* text) {
    return engine::ParseInt32(GetString(text)).value_or(0);
}

}  // namespace game
