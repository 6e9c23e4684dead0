#pragma once

#include "gamedata/templates/tables/JsonTable.h"
#include "gamedata/templates/world/BuildingTemplates.h"

namespace game {

/// The levels of all buildings. They come from the table "buildingTables" in the player's data, which the city
/// reads when it opens; until then there are none.
class BuildingTemplateManager {
public:
    static BuildingTemplateManager& Instance();

    /// Stops with an error and false at the first table that the document lacks. Those behind it stay as they were.
    bool InitFromDataCache(const Value& document);

    /// By ascending ids.
    const Templates<BuildingTemplate>& GetBuildings() const { return buildings.GetAll(); }

    // These give null, with a warning, when there is none.
    std::shared_ptr<const BuildingTemplate> GetBuilding(int32_t id) const;
    std::shared_ptr<const CityWallTemplate> GetWall(int32_t id) const;
    std::shared_ptr<const CityBlackSmithTemplate> GetBlackSmith(int32_t id) const;
    std::shared_ptr<const CityMarketTemplate> GetMarket(int32_t id) const;
    std::shared_ptr<const CityTavernTemplate> GetTavern(int32_t id) const;
    std::shared_ptr<const CityWareHouseTemplate> GetWareHouse(int32_t id) const;
    std::shared_ptr<const CityArenaTemplate> GetArena(int32_t id) const;
    std::shared_ptr<const CityResidenceTemplate> GetResidence(int32_t id) const;
    std::shared_ptr<const CityFarmTemplate> GetFarm(int32_t id) const;
    std::shared_ptr<const CityMineTemplate> GetMine(int32_t id) const;
    std::shared_ptr<const CityBankTemplate> GetBank(int32_t id) const;
    std::shared_ptr<const CityAgricultureLabTemplate> GetAgricultureLab(int32_t id) const;
    std::shared_ptr<const CityLibraryTemplate> GetLibrary(int32_t id) const;
    std::shared_ptr<const CityPortTemplate> GetPort(int32_t id) const;

private:
    JsonTable<BuildingTemplate> buildings;
    JsonTable<CityWallTemplate> walls;
    JsonTable<CityBlackSmithTemplate> blackSmiths;
    JsonTable<CityMarketTemplate> markets;
    JsonTable<CityTavernTemplate> taverns;
    JsonTable<CityWareHouseTemplate> wareHouses;
    JsonTable<CityArenaTemplate> arenas;
    JsonTable<CityResidenceTemplate> residences;
    JsonTable<CityFarmTemplate> farms;
    JsonTable<CityMineTemplate> mines;
    JsonTable<CityBankTemplate> banks;
    JsonTable<CityAgricultureLabTemplate> agricultureLabs;
    JsonTable<CityLibraryTemplate> libraries;
    JsonTable<CityPortTemplate> ports;
};

}  // namespace game
