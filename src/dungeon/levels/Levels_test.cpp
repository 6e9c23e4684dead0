/*
 * Tests the level components in small scenes built by hand: finding zones, filling them with the
 * server's choices, restoring lightmaps, scanning the navigation mesh, fading info texts and
 * publishing the wind. Each test creates its objects, runs frames where a component has to start
 * or update, and then checks the scene, the rendering settings or the logged errors.
 */
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/navigation/PermeableObstacle.h"
#include "characters/navigation/authoring/GlobalNavHelper.h"
#include "characters/navigation/testing/TestLevel.h"
#include "dungeon/levels/GameInfoLogic.h"
#include "dungeon/levels/LevelDescriptor.h"
#include "dungeon/levels/LevelHelper.h"
#include "dungeon/levels/Lightmaps.h"
#include "dungeon/levels/SceneryComponents.h"
#include "dungeon/quests/InteractionSet.h"
#include "dungeon/services/SocketData.h"
#include "engine/navigation/NavigationRoot.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/widgets/Label.h"
#include "practice/GameServer.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"

namespace game {
namespace {

using namespace testing;

// Gives each test a "Level Root" with the child "Zones", which is the path that the level
// components search. The root is declared before the zones because members are initialised in that
// order and the zones' object is created below the root.
class LevelTest : public SceneTest {
protected:
    ZoneDescriptor& AddZone(const std::string& name, const Vec3& position) {
        auto& zone = SceneObject::Create(name, &zones);
        zone.SetPosition(position);
        return zone.Add<ZoneDescriptor>();
    }

    SceneObject& root = SceneObject::Create("Level Root");
    SceneObject& zones = SceneObject::Create("Zones", &root);
};

TEST_F(LevelTest, FindsTheZoneOfAPositionByItsGridCell) {
    AddZone("west", {-64, 0, 0}).environmentType = eEnvironmentType::Swamp;
    // Half a unit off the corner still counts as the corner, whereas the next zone, at 65 instead
    // of 64, is too far off.
    AddZone("middle", {0.5, 0.5, 0.5});
    AddZone("crooked", {65, 0, 0});
    AddZone("helper", {0, 0, 64}).GetSceneObject().Add<GlobalNavHelper>();
    const auto& level = root.Add<LevelDescriptor>();
    const auto nameAt = [&](const Vec3& position) {
        const ZoneDescriptor* zone = level.GetZoneForPosition(position);
        return zone ? zone->GetName() : "none";
    };
    // Cells are 64 units wide and the height doesn't matter. An x of -1 lies in the cell from -64
    // to 0, so negative positions must be rounded down and not towards zero.
    EXPECT_EQ(nameAt({-1, 30, 63.9f}), "west");
    EXPECT_EQ(nameAt({63.9f, 0, 0}), "middle");
    EXPECT_EQ(nameAt({64, 0, 0}), "none") << "its zone is a whole unit off the corner";
    EXPECT_EQ(nameAt({0, 0, 70}), "none") << "what helps the navigation is no zone";
    EXPECT_EQ(level.FindZone({-10, 0, 10})->environment, eEnvironmentType::Swamp);
    EXPECT_FALSE(level.FindZone({500, 0, 0}));
}

TEST_F(LevelTest, AnnouncesItsZonesAndLightsTheirRenderersWhenItStarts) {
    auto& wall = SceneObject::Create("wall", &zones).Add<MeshRenderer>();
    auto& data = wall.GetSceneObject().Add<LightMapDataComponent>();
    data.lightmapIndex = 1;
    data.lightmapScaleOffset = {0.5, 0.5, 0.25, 0};
    auto& level = root.Add<LevelDescriptor>();
    auto& baked = NewAsset<Texture>("baked");
    // The first lightmap is left empty, so the wall's index of 1 has to reach the second one.
    level.levelLightMaps = {{}, {&baked}};
    int announced = 0;
    EventManager::AddListener<PopulateZonesPlayingEvent>([&](auto&) { ++announced; });
    // The second frame shows that the event isn't raised again.
    RunFrames(2);
    EXPECT_EQ(announced, 1);
    ASSERT_EQ(GetRendering().lightmaps.size(), 2u);
    EXPECT_EQ(GetRendering().lightmaps[1].colour, &baked);
    EXPECT_EQ(wall.lightmapIndex, 1);
    EXPECT_EQ(wall.lightmapPlace, Vec4(0.5, 0.5, 0.25, 0));
    EXPECT_EQ(wall.GetSceneObject().Get<LightMapDataComponent>(), nullptr);
}

TEST_F(LevelTest, TheServersDataMustFitTheZone) {
    ZoneDescriptor& bare = AddZone("bare", Vec3(0));
    ZoneDescriptor& twice = AddZone("twice", Vec3(64, 0, 0));
    // Both objects keep the default index 0, which makes the search for numbered objects throw.
    // The bare zone fails in another way: it has no object with the number 5.
    for (const char* name : {"a", "b"}) SceneObject::Create(name, &twice.GetSceneObject()).Add<IndexedZoneComponent>();
    QZ::Lumox::SocketData data;
    data.Spawners = {{.SpawnerIndex = 5}};
    for (ZoneDescriptor* zone : {&bare, &twice}) {
        LevelDescriptor::PopulateSpawners(*zone, data);
        EXPECT_THAT(TakeErrors(),
                    ElementsAre(StartsWith("Exception in Populating Spawners"), HasSubstr("out of sync")));
    }
}

TEST_F(LevelTest, AZoneForWhichTheServerHasChosenNothingIsEmpty) {
    const practice::GameServer game;
    ZoneDescriptor& zone = AddZone("zone", Vec3(0));
    auto& sets = SceneObject::Create("Sets", &zone.GetSceneObject());
    sets.Add<InteractionSetGroupComponent>();
    for (const int index : {0, 1}) {
        auto& set = SceneObject::Create("set", &sets);
        set.Add<InteractionSetComponent>();
        set.Add<IndexedZoneComponent>().SetIndex(index);
    }
    QZ::Lumox::SocketData data;
    // The index -1 matches neither of the sets 0 and 1, so both have to go.
    data.InteractionSetIndex = -1;
    LevelDescriptor::PopulateSpawners(zone, data);
    RunFrame(0.1f);
    EXPECT_THAT(sets.GetChildren(), IsEmpty());
}

TEST_F(LevelTest, LightmapsOutlastTheSceneTheyWereBakedFor) {
    auto& baked = NewAsset<Texture>("baked");
    std::vector<MeshRenderer*> walls;
    // The indices stand for three cases: no lightmap, one that is in the list, and one beyond its
    // end, as the list below has a single entry.
    for (const int index : {-1, 0, 3}) {
        walls.push_back(&SceneObject::Create("wall").Add<MeshRenderer>());
        walls.back()->lightmapIndex = index;
    }
    GetRendering().lightmaps = {{.colour = &baked}};
    LightmapParams::StoreAll();
    EXPECT_EQ(walls[0]->GetSceneObject().Get<LightmapParams>(), nullptr);
    auto& broken = SceneObject::Create("broken").Add<MeshRenderer>();
    // An index this large must be turned down before the list is resized to hold it.
    broken.GetSceneObject().Add<LightmapParams>().lightmapIndex = 2'000'000'000;

    // Clearing the list and the indices imitates a newly loaded scene, in which only the stored
    // components still know the lightmaps.
    GetRendering().lightmaps.clear();
    for (MeshRenderer* wall : walls) wall->lightmapIndex = -1;
    LightmapParams::RestoreAll(LightmapsMode::Directional, true);
    // The highest accepted index is 3, which makes four entries. Those that no renderer stored,
    // such as 2, stay empty.
    ASSERT_EQ(GetRendering().lightmaps.size(), 4u);
    EXPECT_EQ(GetRendering().lightmaps[0].colour, &baked);
    EXPECT_FALSE(GetRendering().lightmaps[2].colour);
    EXPECT_EQ(walls[2]->lightmapIndex, 3);
    EXPECT_EQ(broken.lightmapIndex, -1);
}

TEST_F(LevelTest, AScanOfTheNavigationMeshLeavesOutExcludedZonesAndDecoration) {
    AddTestLevel();
    auto& level = root.Add<LevelHelper>();
    level.zonesExcludedFromNavMesh = {"closed"};
    auto& closed = AddZone("closed", Vec3(0)).GetSceneObject();
    auto& open = AddZone("open", Vec3(64, 0, 0)).GetSceneObject();
    auto& hidden = AddZone("hidden", Vec3(0)).GetSceneObject();
    hidden.SetActive(false);
    auto& decoration = SceneObject::Create("SetDressing", &open);
    auto& bridge = SceneObject::Create("bridge");
    bridge.SetActive(false);
    SceneObject::Create("gap").Add<PermeableObstacle>().renderOnlyDuringNavGeneration = &bridge;

    // The mesh shows which objects were scanned: a block in an excluded zone leaves no hole.
    AddBlock("Obstacle", {5, 1, 5}, {4, 2, 4}).SetParent(&closed);
    // The excluded zone is inactive during this scan, so its block is left out and the point in
    // the middle of the block can be walked on.
    level.ScanNavMesh(true);
    using namespace AStarPathfindingUtils;
    EXPECT_TRUE(IsPointOnNavMeshOptimized({5, 0, 5}));
    // Without switching, the excluded zone stays active and its block makes a hole at the same
    // point.
    level.ScanNavMesh(false);
    EXPECT_FALSE(IsPointOnNavMeshOptimized({5, 0, 5}));

    // After the scans the zone and the decoration are active again, and the bridge is inactive
    // again. The zone that was inactive from the start was never touched.
    EXPECT_TRUE(closed.IsActive() && decoration.IsActive());
    EXPECT_FALSE(hidden.IsActive() || bridge.IsActive());
    // Zones at x = 0 and x = 64 with a size of 64 reach from 0 to 128. In y a zone is centred on
    // its position, which gives -32 to 32.
    EXPECT_EQ(level.CalculateAllZonesMinMax().min, Vec3(0, -32, 0));
    EXPECT_EQ(level.CalculateAllZonesMinMax().max, Vec3(128, 32, 64));
}

TEST_F(LevelTest, ANewInfoTextTakesThePlaceOfOneThatFades) {
    const auto& label = SceneObject::Create("GameInfoLabel").Add<Label>();
    auto& info = SceneObject::Create("info").Add<GameInfoLogic>();
    RunFrame(0.1f);
    info.OnGameInfoChange("First", 3, 1);
    // This is 2.8 seconds into a text shown for 3, so the fade hasn't begun. Eight more frames
    // lead to 3.6 seconds, about the middle of the fade that takes 1 second.
    RunFrames(28, 0.1f);
    EXPECT_EQ(label.GetAlpha(), 1);
    RunFrames(8, 0.1f);
    EXPECT_NEAR(label.GetAlpha(), 0.5, 0.2);
    info.OnGameInfoChange("Second", 1, 1);
    // The second text must be fully visible at once, and not take over the half-faded state of the
    // first.
    RunFrames(5, 0.1f);
    EXPECT_EQ(label.GetAlpha(), 1);
    EXPECT_EQ(label.GetText(), "Second");
    RunFrames(20, 0.1f);
    EXPECT_EQ(label.GetAlpha(), 0);
    EXPECT_EQ(label.GetText(), "");
}

TEST_F(LevelTest, TheWindIsPublishedWhenItTurns) {
    auto& wind = SceneObject::Create("wind");
    wind.Add<WindMaker>();
    ShaderValues& shaders = GetRendering().shaderValues;
    // The first frame publishes the unturned wind, so the next one has to notice the change of
    // rotation.
    RunFrame(0.1f);
    wind.SetAngles({0, 90, 0});
    RunFrame(0.1f);
    const Vec4 north(0, 0, 1, 0);
    // A quarter turn about the y axis takes north, (0, 0, 1), to (1, 0, 0). The opposite turn
    // takes it to (-1, 0, 0).
    EXPECT_NEAR((shaders.Get<Mat4>("_InverseWindDirection") * north).x, 1, 0.001);
    EXPECT_NEAR((shaders.Get<Mat4>("_WindDirection") * north).x, -1, 0.001);
    // The zero matrix serves as a mark: it would be overwritten if moving the object without
    // turning it published the wind again.
    shaders.Set("_WindDirection", Mat4(0));
    wind.SetPosition({5, 0, 0});
    RunFrame(0.1f);
    EXPECT_EQ(shaders.Get<Mat4>("_WindDirection"), Mat4(0));
}

}  // namespace
}  // namespace game
