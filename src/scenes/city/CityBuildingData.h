#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"

#include <cstdint>
#include <string>

namespace game {

struct BuildingTemplate;

namespace CityBuildingDataRule {
inline constexpr char BUILDING_TYPE_FARM[] = "farm";
inline constexpr char BUILDING_TYPE_MINE[] = "mine";
inline constexpr char BUILDING_TYPE_RESIDENCE[] = "residence";
inline constexpr char BUILDING_TYPE_PORT[] = "port";
inline constexpr char BUILDING_TYPE_MARKET[] = "market";
/// The key of all city data, in replies and in the player's data.
inline constexpr char BUILDING_SERVER[] = "buildings";
inline constexpr char BUILDING_RENDER_SETTING[] = "CityView_CloseLook_RenderSettings";
/// Seconds for which a replaced model is kept.
inline constexpr float BUILDING_DESTROY_DELAY_TIME = 5;
/// A building asks to be emptied when it holds more than this.
inline constexpr int64_t BUILDING_RES_TIPS_DISPLAY_MIN_NUM = 10;
}  // namespace CityBuildingDataRule

/// What the server says of the player's city.
Value GetCityData();

/// The data of the building in one slot of the city. It outlives the model, which changes with the level.
struct CityBuildingData {
    int32_t nSlotID = 0;
    /// Its row in the building table.
    int32_t nConfigID = -1;
    /// 0 while it isn't built.
    int32_t nLevel = -1;
    std::string strType;
    std::string strModelName;
    std::string strName;
    std::string strDesc;
    std::string strUpgradeDesc;
    /// The amount that was left at the last collection.
    int32_t nResProductData = -1;
    /// The production per second.
    int32_t nResProductSpeed = 0;
    /// The time of the last collection, in server seconds.
    int64_t lResProductTime = 0;

    bool IsResProductNeedShow() const;
    void TakeLooks(const BuildingTemplate& row);
    /// Reads the stock from the player's data.
    void ReadProduction();
};

struct CityBuildingLevelUpRequireData {
    int32_t nPlayerLevel = 0;
    int32_t nTownHallLevel = 0;
    int32_t nFood = 0;
    int32_t nOre = 0;
};

}  // namespace game
