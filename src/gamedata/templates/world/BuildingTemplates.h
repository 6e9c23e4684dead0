#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game {

/// A level of a building in the player's city. The next level has the next id.
struct BuildingTemplate {
    DESCRIBE_RECORD(BuildingTemplate)

    int32_t id = 0;
    std::string name;
    /// "farm", "market" and so on; the building's entry among the player's data has the same name.
    std::string type;
    int32_t current_level = 0;
    // The requirements of the next level.
    int32_t required_player_level = 0;
    int32_t required_hall_level = 0;
    int32_t food_cost = 0;
    int32_t ore_cost = 0;
    std::string model_name;
    /// Its position in the city.
    int32_t slot_id = 0;
    std::string desc;
    std::string upgrade_desc;
};

/// Further values of a building's level, for one kind of building. The ids are those of the BuildingTemplates.
struct CityTemplate {
    int32_t id = 0;
    std::string name;
    int32_t level = 0;
};

struct CityWallTemplate : CityTemplate {
    DESCRIBE_RECORD(CityWallTemplate)

    int32_t damage = 0;
};

struct CityBlackSmithTemplate : CityTemplate {
    DESCRIBE_RECORD(CityBlackSmithTemplate)

    std::string reward_box_name;
    int32_t food_cost = 0;
    int32_t ore_cost = 0;
    int32_t cool_down = 0;
};

struct CityMarketTemplate : CityTemplate {
    DESCRIBE_RECORD(CityMarketTemplate)

    int32_t trade_limit = 0;
    int32_t taxes = 0;
    std::vector<int32_t> refreshTimes;

    /// The row has them one by one, as refresh_time_1 and so on; the first below 0 ends them.
    void ReadMore(const Value& row);
};

struct CityTavernTemplate : CityTemplate {
    DESCRIBE_RECORD(CityTavernTemplate)
};

struct CityWareHouseTemplate : CityTemplate {
    DESCRIBE_RECORD(CityWareHouseTemplate)

    int32_t food_storage_capacity = 0;
    int32_t ore_storage_capacity = 0;
};

struct CityArenaTemplate : CityTemplate {
    DESCRIBE_RECORD(CityArenaTemplate)

    int32_t capacity = 0;
    int32_t reward_exp = 0;
    int32_t time = 0;
};

struct CityResidenceTemplate : CityTemplate {
    DESCRIBE_RECORD(CityResidenceTemplate)

    int32_t gold_per_second = 0;
    int32_t capacity = 0;
};

struct CityFarmTemplate : CityTemplate {
    DESCRIBE_RECORD(CityFarmTemplate)

    int32_t food_per_second = 0;
    int32_t capacity = 0;
};

struct CityMineTemplate : CityTemplate {
    DESCRIBE_RECORD(CityMineTemplate)

    int32_t ore_per_second = 0;
    int32_t capacity = 0;
};

struct CityBankTemplate : CityTemplate {
    DESCRIBE_RECORD(CityBankTemplate)

    int32_t rate = 0;
    int32_t capacity = 0;
};

struct CityAgricultureLabTemplate : CityTemplate {
    DESCRIBE_RECORD(CityAgricultureLabTemplate)

    int32_t rate = 0;
};

struct CityLibraryTemplate : CityTemplate {
    DESCRIBE_RECORD(CityLibraryTemplate)

    int32_t player_exp = 0;
};

/// The port, from which players plunder others.
struct CityPortTemplate : CityTemplate {
    DESCRIBE_RECORD(CityPortTemplate)

    /// How often the player can get other victims, how often plunder, and what other victims cost.
    int32_t refresh_count = 0;
    int32_t action_count = 0;
    int32_t refresh_cost = 0;
};

}  // namespace game
