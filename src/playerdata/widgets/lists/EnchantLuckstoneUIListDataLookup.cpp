/*
 * Builds one entry for each luckstone level from the player's inventory and the luckstone
 * settings, caches them as the list's own data and centres the row on the first level that the
 * player has. OnStarted must keep its order: the page's size and data are set before the base
 * class starts, and centring comes last.
 */
#include "playerdata/widgets/lists/EnchantLuckstoneUIListDataLookup.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Clamp.h"
#include "engine/base/text/Format.h"

namespace game {

DESCRIBE_MEMBERS(EnchantLuckstoneUIListDataLookup, MaxLevel, LuckstoneEconomyId)

void EnchantLuckstoneUIListDataLookup::OnStarted() {
    PageSettingsValue& page = EditCurrentPage();
    page.Size.x = float(MaxLevel + 1);

    auto& data = DataLookupsCache::Instance();
    Table inventory;
    List luckstones;
    const bool isKnown = data.SearchDataByID("inventory", inventory) && data.SearchDataByID("luckStone", luckstones);
    Table levels;
    for (int level = 0; level <= MaxLevel; ++level) {
        levels.Set(std::to_string(level), isKnown ? MakeLevel(level, inventory, luckstones) : MakeLevel(level, {}, {}));
    }
    // Removed first, since merging would keep old entries.
    data.CacheData(page.DataID, nullptr);
    data.CacheData(page.DataID, levels);

    Super::OnStarted();
    CenterOnSlot(FindFirstOwnedLevel());
}

Table EnchantLuckstoneUIListDataLookup::MakeLevel(int level, const Table& inventory, const List& luckstones) const {
    const std::string economyID = LuckstoneEconomyId + std::to_string(level);
    const bool isPlaceHolder = level == 0;
    std::string inventoryID;
    int64_t count = 0;
    for (const auto& [key, item] : inventory) {
        // Level 0 matches nothing, so its count stays 0 and its id empty.
        if (isPlaceHolder || QZ::Dot::String("economy_id", item, "") != economyID) continue;
        // Stacks are added up in 64 bits and clamped later; the id kept is that of the last stack.
        count += QZ::Dot::Integer("num", item, 0);
        inventoryID = QZ::Dot::String("inventory_id", item, "");
    }
    // The settings have no entry for level 0, so level 1 uses index 0.
    const Value& settings = isPlaceHolder ? Value() : luckstones[level - 1];
    const Value& localization = QZ::Dot::Find("localization", settings);
    return {{"economy_id", economyID + "_UI"},
            {"inventory_id", inventoryID},
            {"num", ToText(ClampToInt32(count))},
            {"system", isPlaceHolder ? "LuckStonePlaceHolder" : "LuckStone"},
            {"localization", localization ? localization : Value("")},
            {"sellGold", QZ::Dot::String("sell_gold", settings, "")}};
}

int EnchantLuckstoneUIListDataLookup::FindFirstOwnedLevel() const {
    // Reads a fixed path, so the page's DataID must be the same one for the levels to be found.
    const Value levels = GetLookupData<Value>("enchant.luckstoneTypes");
    for (int level = 0; level <= MaxLevel; ++level) {
        if (QZ::Dot::Integer(Format("{0}.num", level), levels, 0) != 0) return level;
    }
    // Without any stones, the row centres on the placeholder.
    return 0;
}

}  // namespace game
