/*
 * Turns the text columns of table rows into numbers, lists and item counts, with absent fields
 * read as empty texts.
 */
#include "gamedata/templates/tables/Rows.h"

#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"

namespace game {

// An absent id becomes an empty text, which is no number, so it is logged and refused like a
// malformed one.
std::optional<int32_t> GetId(const flatbuffers::String* id, std::string_view table) {
    const std::string text = GetString(id);
    const auto number = engine::ParseInt32(text);
    if (!number) QZ::Debug::LogError("{0}: the id \"{1}\" is no number, so the row is left out", table, text);
    return number;
}

int32_t GetNumber(const flatbuffers::String* text) {
    return engine::ParseInt32(GetString(text)).value_or(0);
}

std::vector<std::string> GetParts(const flatbuffers::String* text) {
    return text && text->size() > 0 ? engine::Split(text->string_view(), ',') : std::vector<std::string>();
}

OrderedMap<int32_t, int32_t> GetItems(std::initializer_list<std::pair<const flatbuffers::String*, int32_t>> columns,
                                      std::string_view duplicateError) {
    OrderedMap<int32_t, int32_t> items;
    for (const auto& [item, quantity] : columns) {
        const int32_t id = GetNumber(item);
        // Ends the loop instead of skipping the column: (5, 1), (0, 0), (7, 2) gives only item 5.
        if (id < 1 || quantity < 1) break;
        // For (5, 1), (5, 3) item 5 keeps its place and gets the count 3.
        if (!items.Set(id, quantity)) QZ::Debug::LogError(duplicateError, id);
    }
    return items;
}

}  // namespace game
