/*
 * Runs a pixie made by CreatePixie through simulated frames beside a hero, and checks where it
 * rests, how it keeps clear of a wall and when it stops leading. The fixture builds the pixie
 * first and then lets a few frames pass, so each test starts with a running one.
 */
#include "characters/testing/WorldTest.h"
#include "dungeon/cinematics/LocomotionComponentPixie.h"
#include "dungeon/cinematics/PixieLogicComponent.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "shell/events/LevelEvents.h"

namespace game {
namespace {

struct PixieTest : WorldTest {
    PixieTest() { RunFrames(5, kFrame); }

    float DistanceToHero() const { return GameUtils::GetDistXZ(pixie.GetPosition(), hero.GetPosition()); }

    // Must stay above the two references below, which are initialized from it in the order of
    // declaration.
    SceneObject& pixie = *PixieLogicComponent::CreatePixie(&hero, "Pixie");
    PixieLogicComponent& logic = *pixie.Get<PixieLogicComponent>();
    LocomotionComponentPixie& wings = *pixie.Get<LocomotionComponentPixie>();
};

TEST_F(PixieTest, RestsBesideTheHeroAndSaysWhatToDo) {
    wings.ResetLocomotion();
    EXPECT_NEAR(DistanceToHero(), 3.5, 0.01);
    EXPECT_LT(eye.Get<Camera>()->WorldToViewport(pixie.GetPosition()).x, 0.5) << "on the left side of the view";
    EXPECT_TRUE(pixie.Get<ShowChatBubble>()->IsShown());

    // The hero jumps away, so the distance after one frame is the gap that the next 60 frames have
    // to close.
    hero.SetPosition({0, 0, -8});
    RunFrames(1, kFrame);
    const float lag = DistanceToHero();
    RunFrames(60, kFrame);
    EXPECT_LT(DistanceToHero(), lag);
    EXPECT_NEAR(DistanceToHero(), 3.5, 0.2);
}

TEST_F(PixieTest, StaysInFrontOfWalls) {
    wings.SetPointAtLocomotion(&SceneObject::Create("behind the wall"));
    auto& goal = SceneObject::Create("goal");
    goal.SetPosition({10, 0, 0});
    // The wall is 2 away from the hero here (3.5 - 1.5), and the expected 3.1 puts the pixie 1.6
    // from him.
    hero.SetPosition({1.5f, 0, 0});
    wings.aboveHeadHeight = 0;
    wings.SetPointAtLocomotion(&goal);
    wings.ResetLocomotion();
    // The wall begins at 3.5, and the pixie is 0.4 wide.
    EXPECT_NEAR(pixie.GetPosition().x, 3.1, 0.05);
}

TEST_F(PixieTest, LeadsAheadWhileTheHeroWaits) {
    auto& chest = SceneObject::Create("chest");
    chest.SetPosition({0, 0, 15});
    logic.DoLeadingMode(&chest);
    ASSERT_TRUE(wings.IsLocomotionStyle(PixieLocomotionStyle::leading));
    float farthest = 0;
    // Ends with the leading, or after 200 frames if that never ends, so a failure can't hang the
    // test.
    for (int i = 0; i < 200 && wings.IsLocomotionStyle(PixieLocomotionStyle::leading); ++i) {
        RunFrame(kFrame);
        farthest = std::max(farthest, DistanceToHero());
    }
    EXPECT_NEAR(farthest, 6, 0.5) << "then the player would be sent after it, but there is no quest";
    EXPECT_TRUE(wings.IsLocomotionStyle(PixieLocomotionStyle::cameraRelative));
    EXPECT_LT(DistanceTo(Vec3(0)), 0.5) << "the hero has stayed";

    logic.DoLeadingMode(&chest);
    // The hero's new destination reaches NewDestinationSet while the pixie is still gaining its
    // lead.
    targeting.SetMovementTarget(Vec3(-10, 0, 0));
    RunFrames(3, kFrame);
    EXPECT_FALSE(wings.IsLocomotionStyle(PixieLocomotionStyle::leading)) << "the player has another plan";
}

}  // namespace
}  // namespace game
