/*
 * Names the members of the building templates for the description macros, and reads the market's
 * refresh times, which a row spreads over numbered columns.
 */
#include "gamedata/templates/world/BuildingTemplates.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"

namespace game {

// The base's id, name and level are listed again for each kind. The market's refreshTimes isn't
// listed, as no single column holds it; ReadMore collects it.
DESCRIBE_MEMBERS(BuildingTemplate, id, name, type, current_level, required_player_level, required_hall_level, food_cost,
                 ore_cost, model_name, slot_id, desc, upgrade_desc)
DESCRIBE_MEMBERS(CityWallTemplate, id, name, level, damage)
DESCRIBE_MEMBERS(CityBlackSmithTemplate, id, name, level, reward_box_name, food_cost, ore_cost, cool_down)
DESCRIBE_MEMBERS(CityMarketTemplate, id, name, level, trade_limit, taxes)
DESCRIBE_MEMBERS(CityTavernTemplate, id, name, level)
DESCRIBE_MEMBERS(CityWareHouseTemplate, id, name, level, food_storage_capacity, ore_storage_capacity)
DESCRIBE_MEMBERS(CityArenaTemplate, id, name, level, capacity, reward_exp, time)
DESCRIBE_MEMBERS(CityResidenceTemplate, id, name, level, gold_per_second, capacity)
DESCRIBE_MEMBERS(CityFarmTemplate, id, name, level, food_per_second, capacity)
DESCRIBE_MEMBERS(CityMineTemplate, id, name, level, ore_per_second, capacity)
DESCRIBE_MEMBERS(CityBankTemplate, id, name, level, rate, capacity)
DESCRIBE_MEMBERS(CityAgricultureLabTemplate, id, name, level, rate)
DESCRIBE_MEMBERS(CityLibraryTemplate, id, name, level, player_exp)
DESCRIBE_MEMBERS(CityPortTemplate, id, name, level, refresh_count, action_count, refresh_cost)

void CityMarketTemplate::ReadMore(const Value& row) {
    // Appends to refreshTimes, so it expects a template whose list is still empty. Columns with 6,
    // 18 and no third give {6, 18}; 0 is kept as a time.
    for (int number = 1;; ++number) {
        // A missing column counts as -1, so a gap in the numbering ends the list too.
        const int32_t time = QZ::Dot::Integer("refresh_time_" + ToText(number), row, -1);
        if (time < 0) return;
        refreshTimes.push_back(time);
    }
}

}  // namespace game
