/*
 * Works out a building's stock from the player's data: ReadProduction takes the last collection
 * from there and the speed from the tables, and IsResProductNeedShow adds what has grown since.
 */
#include "scenes/city/CityBuildingData.h"

#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/world/BuildingTemplates.h"
#include "scenes/city/CityViewController.h"

namespace game {

using namespace QZ;

Value GetCityData() {
    return Dot::Find(CityBuildingDataRule::BUILDING_SERVER, GetPlayerData());
}

bool CityBuildingData::IsResProductNeedShow() const {
    const double seconds = static_cast<double>(Time::Now()) - static_cast<double>(lResProductTime);
    // With 4 left and a speed of 2, three seconds give 10, which isn't enough yet; four give 12.
    return nResProductData + nResProductSpeed * seconds > CityBuildingDataRule::BUILDING_RES_TIPS_DISPLAY_MIN_NUM;
}

void CityBuildingData::TakeLooks(const BuildingTemplate& row) {
    strModelName = row.model_name;
    strName = row.name;
    strDesc = row.desc;
    strUpgradeDesc = row.upgrade_desc;
}

void CityBuildingData::ReadProduction() {
    // Needs strType and nConfigID, which pick the entry and the speed.
    const Value entry = Dot::Find(strType, GetCityData());
    nResProductData = Dot::Integer("capacity", entry, -1);
    lResProductTime = Dot::Long("last_collect_time", entry, 0);
    nResProductSpeed = CityViewController::GetResProductSpeed(strType, nConfigID);
}

}  // namespace game
