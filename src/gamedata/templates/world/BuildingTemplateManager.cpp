/*
 * Keeps the values of the city's building levels: one general table for levels of whatever kind,
 * and a table of further values for each special kind. InitFromDataCache fills them from a single
 * JSON document, and the getters then look up a template by its id. The same id leads to the
 * general values in one table and to, say, a farm's own values in another, so the full picture of
 * a level takes two look-ups. Until a document has been read, the look-ups find nothing.
 */
#include "gamedata/templates/world/BuildingTemplateManager.h"

#include "engine/base/Global.h"

namespace game {

BuildingTemplateManager& BuildingTemplateManager::Instance() {
    // A static inside a function is made at the first call, so code that runs before main can use
    // the manager whatever the order in which source files are initialised.
    static Global<BuildingTemplateManager> manager;
    return *manager;
}

bool BuildingTemplateManager::InitFromDataCache(const Value& document) {
    // Without a document no table is touched, so templates from an earlier read can still be
    // found.
    if (!document) {
        QZ::Debug::LogError("InitFromDataCache: tbls is null");
        return false;
    }
    // && stops at the first Read that gives false, so the order written here decides what an
    // incomplete document fills. Nothing is rolled back: without "arena", the tables from
    // buildings to wareHouses have the new rows, while those from residences to ports keep the old
    // ones. An empty array counts as a table, so a kind without rows still needs its key.
    return buildings.Read(document, "buildings", "InitBuildingTbl: tbl is null",
                          "InitFromDataCache: init building table failed") &&
           walls.Read(document, "wall", "InitWallTabl: tbl is null", "InitFromDataCache: init wall table failed") &&
           blackSmiths.Read(document, "blacksmith", "InitBlackSmithTbl: tbl is null",
                            "InitFromDataCache: init blacksmith table failed") &&
           markets.Read(document, "market", "InitMarketTbl: tbl is null",
                        "InitFromDataCache: init market table failed") &&
           taverns.Read(document, "tavern", "InitTavernTbl: tbl is null",
                        "InitFromDataCache: init tavern table failed") &&
           wareHouses.Read(document, "warehouse", "InitWareHouseTbl: tbl is null",
                           "InitFromDataCache: init warehouse table failed") &&
           arenas.Read(document, "arena", "InitArenaTbl: tbl is null", "InitFromDataCahce: init arena table failed") &&
           residences.Read(document, "residence", "InitResidenceTbl: tbl is null",
                           "InitFromDataCache: init residence table failed") &&
           farms.Read(document, "farm", "InitFarmTbl: tbl is null", "InitFromDataCache: init farm table failed") &&
           mines.Read(document, "mine", "InitMineTbl: tbl is null", "InitFromDataCache: init mine table failed") &&
           banks.Read(document, "bank", "InitBankTbl: tbl is null", "InitFromDataCache: init bank table failed") &&
           agricultureLabs.Read(document, "agriculture_lab", "InitAgricultureLabTabl: tbl is null",
                                "InitFromDataCache: init agriculture lab table failed") &&
           libraries.Read(document, "library", "InitLibraryTbl: tbl is null",
                          "InitFromDataCache: init library table failed") &&
           ports.Read(document, "port", "InitPortTbl: tbl is null", "InitFromDataCache: init port table failed");
}

// The id stands for one level, not for a kind of building: 101 and 102 can both be farms. Callers
// that ask for id + 1 to get the next level have to expect null past the highest one.
std::shared_ptr<const BuildingTemplate> BuildingTemplateManager::GetBuilding(int32_t id) const {
    return buildings.Get(id, "GetBuilding: building not found, id = {0}");
}

std::shared_ptr<const CityWallTemplate> BuildingTemplateManager::GetWall(int32_t id) const {
    return walls.Get(id, "GetWall: wall not found, id = {0}");
}

std::shared_ptr<const CityBlackSmithTemplate> BuildingTemplateManager::GetBlackSmith(int32_t id) const {
    return blackSmiths.Get(id, "GetBlackSmith: blacksmith not found, id = {0}");
}

std::shared_ptr<const CityMarketTemplate> BuildingTemplateManager::GetMarket(int32_t id) const {
    return markets.Get(id, "GetMarket: market not found, id = {0}");
}

std::shared_ptr<const CityTavernTemplate> BuildingTemplateManager::GetTavern(int32_t id) const {
    return taverns.Get(id, "GetTavern: tavern not found, id = {0}");
}

std::shared_ptr<const CityWareHouseTemplate> BuildingTemplateManager::GetWareHouse(int32_t id) const {
    return wareHouses.Get(id, "GetWareHouse: warehouse not found, id = {0}");
}

std::shared_ptr<const CityArenaTemplate> BuildingTemplateManager::GetArena(int32_t id) const {
    return arenas.Get(id, "GetArena: arena not found, id = {0}");
}

std::shared_ptr<const CityResidenceTemplate> BuildingTemplateManager::GetResidence(int32_t id) const {
    return residences.Get(id, "GetResidence: redidence not found, id = {0}");
}

// Nothing compares the tables with each other, so an id that GetBuilding knows can be missing
// here. With buildings 101 and 102 of type "farm" but only 101 in the farm table, GetFarm(102)
// gives null.
std::shared_ptr<const CityFarmTemplate> BuildingTemplateManager::GetFarm(int32_t id) const {
    return farms.Get(id, "GetFarm: farm not found, id = {0}");
}

std::shared_ptr<const CityMineTemplate> BuildingTemplateManager::GetMine(int32_t id) const {
    return mines.Get(id, "GetMine: mine not found, id = {0}");
}

std::shared_ptr<const CityBankTemplate> BuildingTemplateManager::GetBank(int32_t id) const {
    return banks.Get(id, "GetBank: bank not found, id = {0}");
}

std::shared_ptr<const CityAgricultureLabTemplate> BuildingTemplateManager::GetAgricultureLab(int32_t id) const {
    return agricultureLabs.Get(id, "GetAgricultureLab: agriculture not found, id = {0}");
}

std::shared_ptr<const CityLibraryTemplate> BuildingTemplateManager::GetLibrary(int32_t id) const {
    return libraries.Get(id, "GetLibrary: library not found, id = {0}");
}

// Ports are read last, so a document that lacks any other table leaves them as they were.
std::shared_ptr<const CityPortTemplate> BuildingTemplateManager::GetPort(int32_t id) const {
    return ports.Get(id, "GetPort: port not found, id = {0}");
}

}  // namespace game
