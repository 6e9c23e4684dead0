/*
 * Runs both locomotion components frame by frame in small generated levels and checks where the
 * characters go and what they report. Obstacle blocks are added before AddTestLevel, and a
 * LocomotionComponentAPP gets one frame before its first order. The fixture gathers the positions
 * from PathTargetReachedEvent in one list, which serves as the signal to stop walking and as proof
 * of how many arrivals there were.
 */
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/locomotion/LocomotionComponentHeliak.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/navigation/RVOController.h"
#include "characters/navigation/testing/TestLevel.h"
#include "characters/testing/MakeLocalPlayer.h"
#include "engine/navigation/SquareObstacle.h"
#include "engine/testing/SceneTest.h"
#include "shell/events/EventManager.h"
#include "shell/events/StoryEvents.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {
namespace {

using namespace testing;
using GameUtils::GetDistXZ;

constexpr float kFrame = 1.f / 30;

struct LocomotionTest : SceneTest {
    LocomotionTest() {
        // The event is global: arrivals of all walkers land in the same list, in the order in
        // which they happen.
        EventManager::AddListener<PathTargetReachedEvent>([this](auto& event) { arrivals.push_back(event.position); });
    }

    // With hasAgent false there is no RVOController, so the walker has nothing to make it avoid
    // others.
    static LocomotionComponentAPP& AddWalker(const Vec3& position, bool hasAgent = true) {
        auto& object = SceneObject::Create("walker");
        object.SetPosition(position);
        if (hasAgent) object.Add<RVOController>();
        auto& locomotion = object.Add<LocomotionComponentAPP>();
        locomotion.Initialize();
        return locomotion;
    }

    static Vec3 PlaceOf(const Component& walker) { return walker.GetSceneObject().GetPosition(); }

    // Gives up after 1500 frames, which is 50 seconds at 30 frames a second. The list must be
    // empty at the start, or the loop ends at once.
    void WalkUntilArrival(const Component& walker) {
        for (int frame = 0; frame < 1500 && arrivals.empty(); ++frame) {
            RunFrame(kFrame);
            const Vec3 place = PlaceOf(walker);
            // Checked in each frame, so that a shortcut through an obstacle fails even if the
            // walker arrives in the end.
            ASSERT_LT(GetDistXZ(place, AStarPathfindingUtils::GetNearest(place).clampedPosition), 0.5) << ToText(place);
        }
        // Demands exactly one arrival, at the very place where the walker stands; a timeout leaves
        // the list empty and fails too. The exchange clears the list for the next trip.
        ASSERT_THAT(std::exchange(arrivals, {}), ElementsAre(PlaceOf(walker)));
    }

    std::vector<Vec3> arrivals;
};

TEST_F(LocomotionTest, WalksThroughAMazeWithEitherSteering) {
    // The two long walls cover z from -20 to 12 and from -12 to 20. They overlap around z = 0, so
    // the straight way to the goal is blocked twice.
    AddBlock("Obstacle", {-4, 1, -4}, {1, 2, 32});
    AddBlock("Obstacle", {4, 1, 4}, {1, 2, 32});
    AddBlock("Obstacle", {10, 1, -6}, {3, 2, 3}).SetAngles({0, 30, 0});
    AddTestLevel();
    const Vec3 goal(15, 0, 2);
    // Both ways of steering are tried with an agent, and the one on sight also without.
    for (const auto& [onSight, hasAgent] : {std::pair(true, true), {false, true}, {true, false}}) {
        SCOPED_TRACE(PrintToString(std::pair(onSight, hasAgent)));
        auto& walker = AddWalker({-10, 0, 0}, hasAgent);
        walker.useCalculateVelocityOnSightOnly = onSight;
        walker.SetMaxSpeed(6);
        RunFrame(kFrame);
        walker.SetDestination(goal);
        // SetDestination only asks for a search, so the path is still pending right after the
        // call.
        EXPECT_TRUE(walker.PathPending());
        WalkUntilArrival(walker);
        EXPECT_LT(GetDistXZ(PlaceOf(walker), goal), 0.3);
        // The walker should end up facing larger z, as it does when it comes round the second
        // wall's end at z = -12.
        EXPECT_GT(walker.GetSceneObject().GetForward().z, 0.3);
        EXPECT_EQ(walker.RemainingDistance(), 0);
        // The next walker would otherwise find this one standing on the goal.
        DestroyNow(&walker.GetSceneObject());
    }
}

TEST_F(LocomotionTest, ReachesEveryPointAmongScatteredObstacles) {
    // Stays 2 units inside the edges of the level, which is 80 wide and so reaches from -40 to 40.
    const auto anywhere = [] { return Vec3(GetRandom().Range(-38.f, 38.f), 0, GetRandom().Range(-38.f, 38.f)); };
    for (int i = 0; i < 60; ++i)
        AddBlock("Obstacle", anywhere(), {GetRandom().Range(1.f, 9.f), 4, 2}).SetAngles({0, i * 37, 0});
    AddTestLevel(80);
    // A random block may cover the origin, so the walker starts at a point on the mesh near it.
    auto& walker = AddWalker(AStarPathfindingUtils::CalculatePointOnNavMeshOptimized({0, 0, 0}, 0.2f));
    walker.SetMaxSpeed(8);
    RunFrame(kFrame);
    for (int trip = 0; trip < 30; ++trip) {
        const Vec3 goal = anywhere();
        // Blocks can enclose a goal completely; such a trip is skipped, not failed.
        if (!walker.CanPathTo(goal)) continue;
        walker.SetDestination(goal);
        // A goal inside a block is moved onto the mesh, so the arrival is measured against the
        // clamped point and not against the goal.
        const Vec3 clamped = walker.Destination();
        WalkUntilArrival(walker);
        ASSERT_LT(GetDistXZ(PlaceOf(walker), clamped), 0.5) << "trip " << trip;
    }
}

TEST_F(LocomotionTest, FortyWalkersCrossASquareWithoutPassingThroughAnything) {
    AddBlock("Obstacle", {0, 1, 0}, {3, 2, 3});
    AddTestLevel();
    std::vector<LocomotionComponentAPP*> walkers;
    // Forty steps of 9 degrees fill a circle of radius 14, with neighbours about 2.2 apart. Each
    // walker heads for the opposite point, so all of them want to cross the middle at the same
    // time.
    for (int i = 0; i < 40; ++i) walkers.push_back(&AddWalker(AngleAxis(9.f * float(i), worldUp) * Vec3(0, 0, 14)));
    RunFrame(kFrame);
    for (auto* walker : walkers) walker->SetDestination(-PlaceOf(*walker));

    float closest = 100;
    for (int frame = 0; frame < 1500 && arrivals.size() < walkers.size(); ++frame) {
        RunFrame(kFrame);
        for (size_t i = 0; i < walkers.size(); ++i) {
            const Vec3 place = PlaceOf(*walkers[i]);
            // The block reaches 1.5 from the centre on both axes. A place is outside it when at
            // least one coordinate is larger than that.
            ASSERT_GT(std::max(std::abs(place.x), std::abs(place.z)), 1.5);
            for (size_t k = 0; k < i; ++k) closest = std::min(closest, GetDistXZ(place, PlaceOf(*walkers[k])));
        }
    }
    EXPECT_THAT(arrivals, AllOf(SizeIs(40), Each(Truly([](const Vec3& place) { return glm::length(place) > 13; }))));
    // Leaves 0.1 for agents that press into each other in the crowd.
    EXPECT_GT(closest, 0.7) << "two radii are 0.8";
}

TEST_F(LocomotionTest, AStraightRunStopsAtWallsUnlessAvoidanceIsOff) {
    AddTestLevel();
    SceneObject::Create("barrier").Add<SquareObstacle>().size = {1, 10};
    auto& walker = AddWalker({-3, 0, 0});
    RunFrame(kFrame);
    walker.GoStraightLineToDestination({10, 0, 0});
    RunFrames(20);
    // The barrier is 1 wide, so its near face is at x = -0.5 and the walker is held just in front
    // of it.
    EXPECT_NEAR(PlaceOf(walker).x, -0.53, 0.02);
    EXPECT_EQ(walker.RemainingDistance(), std::numeric_limits<float>::max());
    // The run goes on by itself: without avoidance the same order carries the walker through the
    // barrier.
    walker.TurnOnAvoidance(false);
    RunFrames(60);
    EXPECT_GT(PlaceOf(walker).x, 9);
    EXPECT_THAT(arrivals, IsEmpty());
    walker.HardStop();
    EXPECT_EQ(walker.CurrentSpeed(), 0);
}

TEST_F(LocomotionTest, ADraggedFingerRefusesALongDetour) {
    // The wall covers z from -40 to 36 in a level that ends at 40, which leaves one gap at the far
    // end.
    AddBlock("Obstacle", {0, 1, -2}, {1, 2, 76});
    AddTestLevel(80);
    auto& hero = AddWalker({-5, 0, -10});
    MakeLocalPlayer(hero.GetSceneObject());
    RunFrame(kFrame);
    hero.TouchStarted();
    hero.SetDestinationImediately({-2, 0, -10});
    EXPECT_TRUE(hero.WasMostRecentDestinationRequestAccepted());
    // The accepted path was 3 long, so up to about 43 would pass. The way round the wall is about
    // 93: some 46 up to the gap, across, and 46 back.
    hero.SetDestinationImediately({5, 0, -10});
    EXPECT_FALSE(hero.WasMostRecentDestinationRequestAccepted());
    hero.TouchEnded();
    // Lifting the finger also ends the straight run that replaced the refused path.
    EXPECT_EQ(hero.RemainingDistance(), 0);

    // A tap is not a drag, so the same detour is now accepted.
    hero.TouchTap();
    hero.SetDestinationImediately({5, 0, -10});
    EXPECT_TRUE(hero.WasMostRecentDestinationRequestAccepted());
    EXPECT_THAT(hero.RemainingDistance(), AllOf(Gt(90), Lt(110)));
}

TEST_F(LocomotionTest, DestinationsAreSnappedOverriddenAndCancelled) {
    struct Push : Tracked, IMovementOverride {
        void Remove() override { isRemoved = true; }
        bool isRemoved = false;
    } first, second;
    AddTestLevel();
    auto& walker = AddWalker(Vec3(0), false);
    RunFrame(kFrame);
    walker.SetDestination({0, 0, 0.2});
    // A goal only 0.2 away is replaced by a step of 0.6 along x, the direction that
    // destinationOffset starts with.
    EXPECT_TRUE(Approximately(walker.Destination(), {0.6, 0, 0}));

    walker.Stop();
    walker.AddMovementOverride(&first);
    walker.AddMovementOverride(&second);
    // The second effect has already replaced the first. Removing the first again must not release
    // the second, so the destination below is still ignored.
    walker.RemoveMovementOverride(&first);
    walker.SetDestination({9, 0, 0});
    EXPECT_TRUE(first.isRemoved);
    EXPECT_FALSE(walker.PathPending());

    walker.RemoveMovementOverride(&second);
    walker.SetDestinationImediately({9, 0, 0});
    // This event leaves the path alone, with 9 still to go; the next one cancels it.
    EventManager::Raise(CinematicEvent{.switches = {.AllowNormalNPCBehaviour = true}});
    EXPECT_NEAR(walker.RemainingDistance(), 9, 0.01);
    EventManager::Raise(CinematicEvent{.switches = {.AllowPlayerNavigation = true}});
    EXPECT_EQ(walker.RemainingDistance(), 0);

    walker.LookAtPosition(Vec3(-5, 3, 0), true);
    RunFrames(100);
    // The point lies towards negative x, which is a yaw of 270 degrees; its height of 3 does not
    // matter. The tolerance is there because the turn slows down as it nears its end.
    EXPECT_NEAR(walker.GetSceneObject().GetAngles().y, 270, 1.5);

    NavigationRoot::Active()->RemoveGraphs();
    walker.SetDestination({9, 0, 0});
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("No nav msh exists!")));
    EXPECT_THAT(arrivals, SizeIs(1));
}

TEST_F(LocomotionTest, TheEnginesAgentWalksAroundAnObstacle) {
    // The block covers z from -5 to 5 and so cuts the straight line between start and goal.
    AddBlock("Obstacle", {0, 1, 0}, {2, 2, 10});
    AddTestLevel();
    auto& object = SceneObject::Create("walker");
    object.SetPosition({-6, 0, 0});
    ILocomotionComponent& walker = object.Add<LocomotionComponentHeliak>();
    walker.Initialize();
    EXPECT_FALSE(walker.HasLineOfSight({6, 0, 0}, nullptr));
    walker.SetDestination({6, 0, 0});
    RunFrames(300, kFrame);
    EXPECT_LT(GetDistXZ(object.GetPosition(), {6, 0, 0}), walker.ArrivalThreshold());
    // Being near enough is not all: the agent must also have come to rest.
    EXPECT_EQ(walker.Velocity(), Vec3(0));
}

}  // namespace
}  // namespace game
