/*
 * Tests the level's bookkeeping on small scenes and tables built in code: locators and mine spots,
 * cells around an observer, routes between main lands, and zones around the hero. The first three
 * tests call the classes directly, while the zone test runs frames until the hero has walked far
 * enough. The order of the set-up lines matters in the locator and cell tests, as their results
 * depend on it.
 */
#include "gamedata/testing/DeliverTables.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/level/Zones.h"
#include "scenes/npcs/GroupCellManager.h"
#include "scenes/paths/WorldMapPathFinder.h"
#include "scenes/testing/MainLandTest.h"

namespace game {
namespace {

using testing::ElementsAre, testing::Optional;

SceneObject& AddLocator(const std::string& name, SceneObject& group) {
    return SceneObject::Create(name, &group).Add<LocatorComponent>().GetSceneObject();
}

TEST_F(SceneTest, MineSpotsAreTakenInTheirOrderAndLocatorsOutliveTheirPredecessors) {
    LocatorManager& locators = LocatorManager::Instance();
    SceneObject& group = SceneObject::Create("WestMine");
    SceneObject& old = AddLocator("B", group);
    AddLocator("A", group);
    const SceneObject& successor = AddLocator("B", group);
    // Disabling the old B removes its registration only if the name still leads to it. The
    // successor has taken the name over, so it must still be found.
    old.SetActive(false);
    EXPECT_EQ(locators.GetLocator("WestMine_B"), &successor);

    // B comes first because it was registered first, not by its name. Its second registration
    // reuses the spot, so only two spots exist.
    EXPECT_EQ(locators.GetVaildMineLocator(1), "WestMine_B");
    EXPECT_EQ(locators.GetVaildMineLocator(1), "WestMine_A");
    // Roads -1 and 3 are out of range, road 0 has no spots, and both spots of road 1 are taken.
    for (const int road : {-1, 0, 1, 3}) EXPECT_EQ(locators.GetVaildMineLocator(road), "") << road;
    locators.ReleaseMineLocator(1, "WestMine_A");
    EXPECT_EQ(locators.GetVaildMineLocator(1), "WestMine_A");
}

TEST_F(SceneTest, CellsAreShownAroundTheObserver) {
    GroupCellManager cells;
    std::vector<std::string> changes;
    cells.onShow = [&](const std::string& id, bool state) { changes.push_back((state ? "+" : "-") + id); };
    EXPECT_EQ(cells.ObjectIn("middle", {-9.5f, 0, 9.5f}).FormatCellKey(), "0,0");
    cells.ObjectIn("east", {25, 0, 0});
    cells.Update(Vec3(0));
    cells.ObjectIn("west", {-10.5f, 0, 0});
    cells.Update({10, 0, 0});
    // East is shown from 25 units away while west is hidden from 20.5, so the cell decides and not
    // the plain distance.
    EXPECT_THAT(changes, ElementsAre("+middle", "+east", "-west"));
}

TEST_F(SceneTest, TheShortestRouteIsFound) {
    constexpr int32_t no = WorldMapPathFinder::kNoLink;
    const WorldMapPathFinder::Weights weights = {
        {no, 10, 20, 30, no}, {10, no, 5, 10, no}, {20, 5, no, no, 30}, {30, 10, no, no, 20}, {no, no, 30, 20, no}};
    // The route over 1 costs 5 + 10 = 15; those over 0 and 4 cost 50 each.
    EXPECT_THAT(WorldMapPathFinder::shortpan(weights, 2, 3), Optional(ElementsAre(2, 1, 3)));
    const WorldMapPathFinder::Weights diamond = {{0, 1, 1, 0}, {0, 0, 0, 1}, {0, 0, 0, 1}, {0, 0, 0, 0}};
    // Both routes cost 2, and the one over the lower index is expected. The 0 from node 0 to node
    // 3 must not count as a free direct link.
    EXPECT_THAT(WorldMapPathFinder::shortpan(diamond, 0, 3), Optional(ElementsAre(0, 1, 3)));
    EXPECT_FALSE(WorldMapPathFinder::shortpan(diamond, 3, 0));

    DeliverTables("Scene", R"json({"mainlands": [
        {"mainland_name": "A", "transfer_points": "Cave:Dungeon:(0,0,0);North:B:(0,0,0)"}, {"mainland_name": "B"}]})json");
    WorldMapPathFinder finder;
    finder.InitMap();
    EXPECT_THAT(finder.GetPath("A", "B"), Optional(ElementsAre(WorldPathNode{"A", "North"})));
    EXPECT_FALSE(finder.GetPath("A", "Dungeon"));
}

TEST_F(MainLandTest, ZonesFollowTheHeroAndStayOnOutsideOfAll) {
    SceneObject& root = SceneObject::Create("ZoneLoaders");
    const auto addZone = [&](float z) {
        SceneObject& loader = SceneObject::Create("loader", &root);
        loader.SetPosition({0, 0, z});
        loader.Add<ZoneBoundary>().m_RectangleSize = {8, 4, 0};
        SceneObject& zone = SceneObject::Create("zone");
        zone.SetActive(false);
        loader.Add<ZoneLoader>().m_Zones = {&zone};
        return &zone;
    };
    // With a depth of 4, the zones span z from -5 to -1 and from 7 to 11. At z above 15 the hero
    // is outside of both, and the road must stay on.
    const SceneObject* square = addZone(-3);
    const SceneObject* road = addZone(9);
    root.Add<ZoneLoaderManager>();
    RunFrames(3, kFrame);
    EXPECT_TRUE(square->IsActive() && !road->IsActive());
    Logic().LocatorPathFinding("Mainland_Harbour", "MidMine_D");
    PlayUntil([] { return Hero().GetPosition().z > 15; });
    EXPECT_TRUE(!square->IsActive() && road->IsActive());
}

}  // namespace
}  // namespace game
