/*
 * Checks the click guide's countdown, its ending and its forced mode, and the closing of the skill
 * close-up. The guide tests build their widgets in a fixture, while the close-up is cloned from
 * its asset. Simulated waits and clicks drive both.
 */
#include "combat/hud/DelayClickGuide.h"
#include "combat/hud/skills/SkillCinematicUI.h"
#include "engine/testing/UITest.h"
#include "engine/ui/widgets/Sprite.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

// Sets up two buttons on either side of the centre that share one click counter, and a guide with
// a pointer template and a background.
class DelayClickGuideTest : public UITest {
protected:
    DelayClickGuideTest() {
        for (const auto& [name, x] : {std::pair("first", -200), std::pair("second", 200)}) {
            Button& button = AddWidget(name, {x, 0}).GetSceneObject().Add<Button>();
            button.onClick.Add([this] { ++clicks; });
            buttons.push_back(&button);
        }
        guide = &AddWidget("guide", {0, 400}).GetSceneObject().Add<DelayClickGuide>();
        guide->guideFX = &SceneObject::CreateTemplate("Pointer").Add<ParticleSystem>();
        guide->background = &SceneObject::Create("background", &guide->GetSceneObject());
    }

    std::vector<Ref<Button>> buttons;
    Ref<DelayClickGuide> guide;
    int clicks = 0;
};

TEST_F(DelayClickGuideTest, PointsAfterTheDelayAndEndsAtAClickOnAnyButton) {
    // Index 9 is beyond the two buttons, so the guide has to choose "second".
    guide->StartGuide(buttons, 9, 1, false);
    guide->Paused = true;
    // This is longer than the delay of 1 second, so only the pause can keep the guide waiting.
    user.Wait(2);
    EXPECT_EQ(guide->State(), DelayClickGuide::eState::Waiting);
    guide->Paused = false;
    user.Wait(1.1f);
    EXPECT_TRUE(root.FindPath("second/secondGuideFX"));
    // Clicks the button that isn't pointed at, since any button of the set ends the guide.
    user.Click("first");
    EXPECT_EQ(guide->State(), DelayClickGuide::eState::Idle);
    EXPECT_FALSE(root.FindPath("second/secondGuideFX"));
    // The fixture's own listener is the one left, which shows that the guide has removed its
    // listener.
    EXPECT_EQ(buttons[0]->onClick.Count(), 1u);
}

TEST_F(DelayClickGuideTest, AForcedGuidePassesItsClickOn) {
    guide->StartGuide(buttons, 0, 0, true);
    user.Wait(0.1f);
    EXPECT_TRUE(guide->background->IsActive());
    user.Click("guide");
    // The click landed on the guide, so the count shows that it reached the target, and just once.
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(guide->GetSceneObject().IsActive());
}

using SkillCinematicTest = GameTest;

TEST_F(SkillCinematicTest, ClosesAfterItsDurationAndCallsBackOnce) {
    auto& closeUp = *Clone(*LoadAsset<SceneObject>("SkillCinematicUI"), &ui.GetSceneObject()).Get<SkillCinematicUI>();
    int closings = 0;
    closeUp.Play("P001", "Slash", [&] { ++closings; });
    EXPECT_EQ(closeUp.CharacterTextureName(), "Cinematic_P001_Hero");
    // The close-up has to be open after 1 second and closed by 3 seconds in total, with a single
    // callback.
    user.Wait(1);
    EXPECT_TRUE(closeUp.IsOpen());
    user.Wait(2);
    EXPECT_EQ(closings, 1);
}

}  // namespace

TOUR(SkillCinematicUI) {
    auto& closeUp = *Clone(*LoadAsset<SceneObject>("SkillCinematicUI"), &ui.GetSceneObject()).Get<SkillCinematicUI>();
    // Set before Play, so that the close-up starts with a duration of zero.
    closeUp.settings.at(0)->duration = 0;
    closeUp.Play("P001", "Slash", {});
}

}  // namespace game
