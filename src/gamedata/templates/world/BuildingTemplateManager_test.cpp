/*
 * Reads small JSON documents into the building manager and looks the templates up again by id. One
 * document has the full set of tables, the other breaks off in the middle, which shows how far a
 * failed read gets.
 */
#include "gamedata/templates/world/BuildingTemplateManager.h"

#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class Buildings : public SceneTest {
protected:
    BuildingTemplateManager& city = BuildingTemplateManager::Instance();
};

TEST_F(Buildings, ComeFromADocument) {
    EXPECT_TRUE(city.InitFromDataCache(QZ::JSON::Parse(R"({
        "buildings": [{"id": 102, "type": "farm", "slot_id": 1}, {"id": 101, "type": "farm", "slot_id": 1}],
        "wall": [], "blacksmith": [],
        "market": [{"id": 1, "taxes": 5, "refresh_time_1": 6, "refresh_time_2": 18},
                   {"id": 2, "refresh_time_1": 6, "refresh_time_2": -1, "refresh_time_3": 20}],
        "tavern": [], "warehouse": [], "arena": [], "residence": [],
        "farm": [{"id": 101, "name": "Farm", "level": 1, "food_per_second": 3}],
        "mine": [], "bank": [], "agriculture_lab": [], "library": [],
        "port": [{"id": 7, "refresh_cost": 50}]})")));
    // The document has 102 before 101, so this shows that the order comes from the ids and not
    // from the rows.
    EXPECT_EQ(city.GetBuildings()[0]->id, 101);
    EXPECT_EQ(city.GetBuilding(102)->type, "farm");
    EXPECT_EQ(city.GetBuilding(103), nullptr);
    EXPECT_EQ(city.GetFarm(101)->food_per_second, 3);
    EXPECT_EQ(city.GetFarm(101)->level, 1);
    EXPECT_EQ(city.GetPort(7)->refresh_cost, 50);
    EXPECT_THAT(city.GetMarket(1)->refreshTimes, ElementsAre(6, 18));
    // The -1 in refresh_time_2 ends the list, so the 20 behind it is never reached.
    EXPECT_THAT(city.GetMarket(2)->refreshTimes, ElementsAre(6));
}

TEST_F(Buildings, AreReadUpToTheFirstMissingTable) {
    EXPECT_FALSE(city.InitFromDataCache(QZ::JSON::Parse(R"({
        "buildings": [], "wall": [{"id": 1}], "blacksmith": [], "market": [], "tavern": [], "warehouse": [],
        "farm": [{"id": 101}]})")));
    // The texts are compared letter by letter, so a change to the manager's messages has to be
    // made here too.
    EXPECT_THAT(TakeErrors(), ElementsAre("InitArenaTbl: tbl is null", "InitFromDataCahce: init arena table failed"));
    EXPECT_NE(city.GetWall(1), nullptr);
    // The document has this farm, but the manager reads farms after arenas. The check needs a
    // manager without farms at the start, because the other test reads a farm 101 as well.
    EXPECT_EQ(city.GetFarm(101), nullptr);
}

}  // namespace
}  // namespace game
