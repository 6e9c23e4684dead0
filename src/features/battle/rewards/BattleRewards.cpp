/*
 * Turns reward tables from the player's data into ShowItemData, one by one or as a list, and
 * formats their multipliers.
 */
#include "features/battle/rewards/BattleRewards.h"

#include "core/json/Dot.h"
#include "features/common/items/UIGameItem.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

using namespace QZ;

ShowItemData BattleRewards::ReadEntry(const Value& entry, std::string_view defaultType) {
    return {.type = Dot::String("type", entry, defaultType),
            .id = Dot::String("data", entry, ""),
            .count = static_cast<double>(Dot::Integer("quantity", entry, 1)),
            .multiple = Dot::Single("mul", entry, 1)};
}

std::optional<std::vector<ShowItemData>> BattleRewards::ReadList(std::string_view dataID,
                                                                 std::string_view defaultType) {
    const auto entries = DataLookup::GetLookupData<Value>(dataID);
    // No list gives nullopt, while an empty list gives an empty vector, so callers can tell the
    // two apart.
    if (!entries.As<List>()) return std::nullopt;
    std::vector<ShowItemData> items;
    for (const Value& entry : *entries.As<List>()) items.push_back(ReadEntry(entry, defaultType));
    return items;
}

std::string BattleRewards::FormatMultiple(float multiple) {
    // ReadEntry uses 1 for a missing "mul", so such rewards get no text.
    return multiple == 1 ? "" : Format(UIGameItem::MULTIPLE_FORMAT, multiple);
}

}  // namespace game
