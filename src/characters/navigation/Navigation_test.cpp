/*
 * Tests the navigation queries, cuts, bridges, zoned levels and agents on small levels made of
 * blocks. Most set up the scenery, scan or run a frame so that changes reach the mesh, and then
 * put questions to the mesh. Cuts and bridges also need the level's events, which the tests raise
 * by hand in place of a running game.
 */
#include "characters/navigation/AStarPathfindingAbilityBridge.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/navigation/NavmeshCut.h"
#include "characters/navigation/RVOController.h"
#include "characters/navigation/authoring/AStarPathfindingRecastCut.h"
#include "characters/navigation/authoring/AStarPathfindingWalkableArea.h"
#include "characters/navigation/testing/TestLevel.h"
#include "characters/testing/MakeLocalPlayer.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/device/Folders.h"
#include "engine/navigation/Simulator.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/testing/SceneTest.h"
#include "shell/events/EventManager.h"

namespace game {
namespace {

using namespace AStarPathfindingUtils;
using namespace testing;

// A level split at x = 0: positions with a negative x get environment 1, the others environment 2.
// It serves as the zoned level in one test and as the zone map in another.
class TwoZoneLevel : public Component, public IZonedLevel, public IZoneMap {
    DESCRIBE(TwoZoneLevel, Component)
public:
    bool IsOverworldNavMeshRequired() const override { return false; }
    void ScanNavMesh(bool) override { NavigationRoot::Active()->Scan(); }
    std::optional<Zone> FindZone(const Vec3& position) const override {
        return Zone{&GetSceneObject(), eEnvironmentType(position.x < 0 ? 1 : 2)};
    }
};
DESCRIBE_MEMBERS(TwoZoneLevel)

struct NavigationTest : SceneTest {
    // Ground that is cut apart gets different areas, so comparing two of them shows whether a
    // barrier holds. It needs a mesh, since the nearest node is used unchecked.
    static uint32_t AreaAt(const Vec3& point) { return GetNearestNodeOnNavMesh(point)->area; }
};

TEST_F(NavigationTest, TheThreeFamiliesOfQueriesAgree) {
    AddBlock("Obstacle", {0, 1, 0}, {4, 2, 4});
    AddTestLevel(80);
    const Simulator* sim = GetSimulator();

    // The second point is 3 above the ground and still counts as on the mesh. The third lies
    // inside the block, which covers -2 to 2, and the fourth beyond the ground.
    for (const auto& [point, isOnMesh] :
         {std::pair(Vec3(5, 0, 1), true), {{5, 3, 1}, true}, {{1, 0, 0.3}, false}, {{45, 0, 1}, false}}) {
        SCOPED_TRACE(ToText(point));
        EXPECT_EQ(IsPointOnNavMesh(point, sim), isOnMesh);
        EXPECT_EQ(IsPointOnRecastGraph(point), isOnMesh);
        EXPECT_EQ(IsPointOnNavMeshOptimized(point), isOnMesh);
        for (const Vec3& clamped : {CalculatePointOnNavMesh(point, sim, 0.1f), CalculatePointOnRecastGraph(point, 0.1f),
                                    CalculatePointOnNavMeshOptimized(point, 0.1f)}) {
            // Clamping must leave a walkable point exactly as it was, and move the others onto the
            // mesh.
            EXPECT_EQ(clamped == point, isOnMesh);
            EXPECT_TRUE(IsPointOnNavMesh(clamped, sim));
        }
    }

    // The long lines cross the seams of tiles.
    Vec3 from(-30, 0, 0.3);
    // The first line stops half a unit before the block's face at x = -2, the second passes beside
    // the block, and the third runs off the ground. The last has no length and counts as visible.
    for (const auto& [to, exitX] :
         {std::pair(Vec3(30, 0, 0.3), -2.5f), {{30, 0, 27}, 30}, {{-60, 0, 1}, -39.5f}, {from, -30}}) {
        SCOPED_TRACE(ToText(to));
        // A visible line exits at its goal, so the exact comparison of the two table values tells
        // which lines are free.
        const bool isVisible = exitX == to.x;
        EXPECT_EQ(IsVisible(from, to, sim), isVisible);
        EXPECT_EQ(IsVisibleOnRecastGraph(from, to), isVisible);
        EXPECT_EQ(IsVisibleOnNavMeshOptimized(from, to), isVisible);
        EXPECT_NEAR(CalculateExitPoint(from, to, sim).x, exitX, 0.3);
        EXPECT_NEAR(CalculateExitPointOfRecastGraph(from, to).x, exitX, 0.3);
        const Vec3 exit = CalculateExitPointOfNavMeshOptimized(from, to, false, {});
        EXPECT_NEAR(exit.x, exitX, 0.3);
        EXPECT_NEAR(exit.y, 0, 0.001) << "the mesh lies on the ground";
    }

    Vec3 inside(1.5, 0, 0.3);
    EXPECT_FALSE(IsVisible(inside, {9, 0, 0}, sim));
    EXPECT_EQ(CalculateExitPoint(inside, {9, 0, 0}, sim), inside);
    // The clamped call comes last because it moves the start out of the block and writes it back;
    // from there the way to the goal is free.
    EXPECT_EQ(CalculateExitPoint(inside, {9, 0, 0}, sim, true), Vec3(9, 0, 0));
    EXPECT_GT(inside.x, 2);
}

TEST_F(NavigationTest, SceneryThatIsPutUpAfterTheRootGetsAMesh) {
    AddAssetFolder(GetFolders().packaged);
    SceneObject::Create("Level").Add<LevelNavigation>();
    Clone(*LoadAsset<SceneObject>("Levels/Meadow"));
    RunFrames(1);
    EXPECT_TRUE(IsPointOnNavMeshOptimized({0, 0, 0}));
    EXPECT_FALSE(IsPointOnNavMeshOptimized({5, 0, 16})) << "the tower";
}

TEST_F(NavigationTest, WithoutAMeshNothingIsWalkable) {
    Vec3 point(1, 2, 3);
    EXPECT_EQ(GetSimulator(), nullptr);
    // Taking the error here matters for the later check, which expects a single one. The queries
    // in between therefore have to stay silent without a root.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("No navigation root")));
    EXPECT_FALSE(IsPointOnNavMesh(point, nullptr));
    EXPECT_FALSE(IsVisible(point, point, nullptr));
    EXPECT_EQ(CalculatePointOnNavMesh(point, nullptr), point);
    EXPECT_EQ(CalculateExitPoint(point, Vec3(0), nullptr), point);
    EXPECT_THAT(GetRandomPointsOnNavmesh(point, 3, 5), IsEmpty());

    auto& level = AddTestLevel();
    // This is the second way to have no mesh: the root exists, but its scan fails.
    level.GetGraph()->cellSize = 0;
    level.Scan();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("the mesh stays empty")));
    EXPECT_FALSE(IsPointOnNavMesh(point, GetSimulator()));
}

TEST_F(NavigationTest, RandomPointsLieInTheRingAlsoOnOpenGround) {
    AddTestLevel();
    const Vec3 origin(-9, 0.1, -3);
    // The few large triangles here can touch both the inner and the outer sphere, so points are
    // also drawn outside the ring and then moved to the radius (3 + 1) / 2 = 2.
    const auto points = GetRandomPointsOnNavmesh(origin, 50, 3, 1);
    ASSERT_THAT(points, SizeIs(50));
    for (const Vec3& point : points) EXPECT_THAT(glm::distance(origin, point), AllOf(Gt(1), Le(3)));
    // The ground is 1 below the origin, which is more than the radius of 0.5, so no triangle is
    // found.
    EXPECT_THAT(GetRandomPointsOnNavmesh({-9, 1, -3}, 5, 0.5f), IsEmpty());
}

TEST_F(NavigationTest, APathToAnUnreachableGoalSaysSoAndEndsNearIt) {
    // The wall is thin but runs across the whole level, so the path has to end on the near side of
    // x = 5.
    AddBlock("Obstacle", {5, 1, 0}, {0.05, 2, 50});
    const NavPath path = AddTestLevel().GetGraph()->FindPath({-10, 0, 0}, {10, 0, 0}, 1);
    EXPECT_FALSE(path.isComplete);
    EXPECT_NEAR(path.waypoints.back().x, 4.2, 0.4);
}

TEST_F(NavigationTest, ACutClosesMovesAndOpens) {
    AddTestLevel();
    auto& door = SceneObject::Create("door");
    auto& cut = door.Add<NavmeshCut>();
    // A strip 1 wide and 50 long divides the level in two.
    cut.rectangleSize = {1, 50};
    EventManager::Raise(PopulateZonesPlayingEvent());
    RunFrames(1);
    EXPECT_NE(AreaAt({-5, 0, 0}), AreaAt({5, 0, 0}));

    door.SetPosition({10, 0, 0});
    RunFrames(1);
    EXPECT_TRUE(IsVisible({-5, 0, 0}, {5, 0, 1}, GetSimulator()));
    EXPECT_NE(AreaAt({5, 0, 0}), AreaAt({15, 0, 0}));
    ObstacleList edges;
    // The range is squared. The long sides of the strip, at x = 9.5 and 10.5, are 0.5 away, and
    // 0.25 is below 0.3; the short sides are 25 away and stay out.
    GetSimulator()->GetStaticAndDynamicObstacles(edges, {10, 0, 0}, 0.3f);
    EXPECT_THAT(edges, SizeIs(2)) << "the moved cut's own edges are active";

    cut.isActive = false;
    RunFrames(1);
    EXPECT_TRUE(IsVisible({5, 0, 0}, {15, 0, 1}, GetSimulator()));
    cut.isActive = true;
    RunFrames(1);
    EXPECT_FALSE(IsVisible({5, 0, 0}, {15, 0, 1}, GetSimulator()));
    DestroyNow(&door);
    RunFrames(1);
    EXPECT_TRUE(IsVisible({5, 0, 0}, {15, 0, 1}, GetSimulator()));
}

TEST_F(NavigationTest, DestroyingABridgeLeavesTheOthersLinks) {
    std::vector<SceneObject*> bridges;
    for (const float z : {-5.f, 5.f}) {
        AddBlock("Obstacle", {0, 1, z}, {50, 2, 1});
        bridges.push_back(&SceneObject::Create("bridge"));
        bridges.back()->SetPosition({0, 0, z});
        // Stretched along z, the bridge reaches across its wall, which is 1 thick. The two walls
        // leave three separate regions, around z = -10, 0 and 10.
        bridges.back()->SetLocalScale({1, 1, 4});
        bridges.back()->Add<AStarPathfindingAbilityBridge>();
    }
    AddTestLevel();
    const auto isLinked = [](float a, float b) {
        return AStarPathfindingAbilityBridge::IsLinked(AreaAt({0, 0, a}), AreaAt({0, 0, b}));
    };
    EXPECT_FALSE(isLinked(-10, 0));
    EventManager::Raise(LevelStartEvent());
    EXPECT_TRUE(isLinked(-10, 0) && isLinked(0, -10) && isLinked(0, 10));
    // Links join direct neighbours and aren't followed further, although the middle region is
    // linked to both outer ones.
    EXPECT_FALSE(isLinked(-10, 10));
    DestroyNow(bridges[0]);
    EXPECT_FALSE(isLinked(-10, 0));
    EXPECT_TRUE(isLinked(0, 10));
}

TEST_F(NavigationTest, AZonedLevelIsBuiltFromItsWalkableAreas) {
    auto& level = SceneObject::Create("Level Root");
    // The level stays inactive until it is complete, so that startsWithGraph and the zones are in
    // place when the components are enabled.
    level.SetActive(false);
    auto& root = level.Add<LevelNavigation>();
    root.startsWithGraph = false;
    level.Add<TwoZoneLevel>();
    auto& zones = SceneObject::Create("Zones", &level);
    auto& floor = NewAsset<Mesh>("floor");
    floor.vertices = {{0, 0, 0}, {0, 0, 64}, {64, 0, 64}, {64, 0, 0}};
    // This order of the corners makes both triangles face up.
    floor.SetTriangles({0, 1, 2, 0, 2, 3});
    for (const float x : {0.f, 64.f}) {
        auto& zone = SceneObject::Create("zone", &zones);
        zone.SetPosition({x, 0, 0});
        auto& area = SceneObject::Create("area", &zone);
        area.Add<MeshRenderer>().mesh = &floor;
        area.Add<AStarPathfindingWalkableArea>();
    }
    int scans = 0;
    EventManager::AddListener<NavMeshScanEvent>([&](auto&) { ++scans; });
    level.SetActive(true);
    EXPECT_TRUE(WillNavMeshBeBuiltFromInputMeshOnLevelBegin());

    EventManager::Raise(PopulateZonesPlayingEvent());
    EXPECT_EQ(scans, 1);
    // Two floors of 64 by 64, placed at x = 0 and 64, cover 128 by 64, and the middle of that is
    // (64, 0, 32).
    EXPECT_EQ(root.GetGraph()->forcedBoundsCenter, Vec3(64, 0, 32));
    EXPECT_EQ(root.GetGraph()->tileSizeX, 266);
    EXPECT_TRUE(IsVisible({5, 0, 5}, {120, 0, 60}, GetSimulator()));
    EXPECT_EQ(level.FindName("area"), nullptr);

    AddBlock("Ground", {32, -0.5, 32}, {300, 1, 300});
    auto& hole = AStarPathfindingRecastCut::InitCylinder();
    hole.SetPosition({20, 0, 20});
    hole.SetLocalScale({2, 5, 3});
    // Both horizontal sides become 3, the larger of 2 and 3, so that the cylinder stays round.
    EXPECT_EQ(hole.Get<AStarPathfindingRecastCut>()->CreateTempGameObject(FindLayer("Obstacle"))->GetLocalScale(),
              Vec3(3, 0.5, 3));
    EXPECT_TRUE(CreateAPPNavMesh(true, zones.FindPath("zone"), &zones, false, 0, true));
    EXPECT_TRUE(IsPointOnNavMeshOptimized({60, 0, 60}));
    EXPECT_FALSE(IsPointOnNavMeshOptimized({70, 0, 60})) << "only the centre tile is built";
    EXPECT_FALSE(IsPointOnNavMeshOptimized({20, 0, 20}));
}

TEST_F(NavigationTest, AnAgentClimbsARampAndReportsGroundAndZones) {
    auto& ramp = AddBlock("Ground", {10, 1, 0}, {20, 0.1, 10});
    ramp.SetAngles({0, 0, 10});
    AddTestLevel();
    SceneObject::Create("Level Root").Add<TwoZoneLevel>();
    ramp.SetTag("Stone");
    auto& hero = SceneObject::Create("hero");
    hero.SetPosition({-2, 3, 0});
    MakeLocalPlayer(hero);
    std::vector<std::string> heard;
    RVOController::GroundTypeChangedEvent().Add([&](auto&, auto& tag) { heard.push_back(tag); });
    RVOController::ZoneChangedEvent().Add([&](auto& zone) { heard.push_back(std::to_string(int(zone.environment))); });

    auto& agent = hero.Add<RVOController>();
    RunFrames(1);
    EXPECT_NEAR(hero.GetPosition().y, 0.1, 0.02);
    agent.Move({3, 0, 0});
    RunFrames(41);
    EXPECT_NEAR(hero.GetPosition().x, 10, 0.4);
    // The ramp's top is about 1.05 high at x = 10, and the agent stands 0.1 above the surface, as
    // it did on the flat ground.
    EXPECT_NEAR(hero.GetPosition().y, 1.15, 0.15);
    // Both events write to one list, which also checks their order: the zone at the start, the
    // other one past x = 0, and then the ramp, which rises out of the ground near x = 4.
    EXPECT_THAT(heard, ElementsAre("1", "2", "Stone"));
}

}  // namespace
}  // namespace game
