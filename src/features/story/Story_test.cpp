/*
 * Drives dialogues through DialoguePlayUtil as a player would, with taps, skips and interruptions.
 * The fixture writes the dialogue events and the finish callbacks into one list, heard, so the
 * tests check their order as well as their number.
 */
#include "characters/cameras/CombatCameraBlur.h"
#include "combat/story/StoryDrivers.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/story/DialoguePlayUtil.h"
#include "gamedata/PlayerData.h"
#include "shell/events/EventManager.h"
#include "shell/events/StoryEvents.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using testing::ElementsAre;

TOUR(StoryDialogue) {
    DialoguePlayUtil::Instance().Play(10002);
    Press("StoryDialogue/Frame");
    user.Wait(4);
}

// Two presses lead to the step at which TapsLeadThroughAllSteps finds the player's own name.
TOUR(StoryDialogue, Hero) {
    DialoguePlayUtil::Instance().Play(10002);
    Press("StoryDialogue/Frame");
    Press("StoryDialogue/Frame");
    user.Wait(2);
}

class Story : public GameTest {
protected:
    Story() {
        EventManager::AddListener<OnDialogueEvent>(
            [this](auto& event) { heard.push_back(event.state ? "start" : "end"); });
    }
    // The callback notes the dialogue's id, which shows whose callback ran and where it fell
    // between the events.
    void Play(int32_t id) {
        DialoguePlayUtil::Instance().Play(id, [this, id] { heard.push_back(ToText(id)); });
    }
    void Tap() {
        user.Click("StoryDialogue/Frame");
        user.Wait(0.2f);
    }

    std::vector<std::string> heard;
};

// Dialogue 10002 takes three taps: after two it still plays, and the third ends it.
TEST_F(Story, TapsLeadThroughAllSteps) {
    GetPlayerData().Set("name", "Ash");
    Play(10002);
    Tap();
    Tap();
    EXPECT_EQ(TestUser::Find("Right/Name").Get<TextWidget>()->GetText(), "Ash:");
    EXPECT_TRUE(DialoguePlayUtil::State());
    Tap();
    EXPECT_FALSE(DialoguePlayUtil::State());
    EXPECT_THAT(heard, ElementsAre("start", "end", "10002"));
}

TEST_F(Story, TheFirstOneHasTheBlurredBattleBehindIt) {
    SceneObject& original = SceneObject::CreateTemplate("eye");
    original.Add<Camera>();
    original.Add<CombatCameraBlur>().Mat = &MakeMaterial("GaussianBlur");
    Clone(original);
    const auto& background = *DialoguePlayUtil::Instance().m_BGTexture;
    const Texture* usual = background.GetTexture();
    Play(10002);
    user.Wait(1);
    EXPECT_EQ(background.GetTexture(), usual);
    DialoguePlayUtil::FinishDialogue();

    SceneObject::Create("first").Add<StartFirstStory>().Enter({});
    Play(10002);
    // The picture may change in a later frame, so this waits for it instead of checking at once.
    user.WaitUntil([&] { return background.GetTexture() != usual; });
    DialoguePlayUtil::FinishDialogue();
    user.WaitUntil([&] { return background.GetTexture() == usual; });
}

// The lists must match exactly, so a second callback from the same way out would fail the test.
TEST_F(Story, EveryWayOutCallsBackOnce) {
    const Delegate<void()> waysOut[] = {[&] { user.Click("Container/OnJumpClick"); }, DialoguePlayUtil::FinishDialogue,
                                        [&] { stack.ExitStack(true); }};
    for (const auto& leave : waysOut) {
        heard.clear();
        Play(10002);
        user.Wait(0.2f);
        leave();
        user.Wait(0.2f);
        EXPECT_THAT(heard, ElementsAre("start", "end", "10002"));
        EXPECT_FALSE(DialoguePlayUtil::Instance().IsOpen());
    }
}

// 5 is unknown, so its callback comes at once and 10002 plays on. 10001 then ends 10002, whose end
// and callback come before the new start.
TEST_F(Story, ANewDialogueEndsThePlayingOneButAnUnknownOneDoesNot) {
    Play(10002);
    Play(5);
    Play(10001);
    user.Wait(0.2f);
    EXPECT_THAT(heard, ElementsAre("start", "5", "end", "10002", "start"));
    EXPECT_EQ(TestUser::Find("Left/Name").Get<TextWidget>()->GetText(), "Elder:");
}

// The table holds only the second of two steps, so the dialogue is over before Play returns.
TEST_F(Story, AMissingStepEndsTheDialogue) {
    DeliverTables("Guide", R"({"dialogue": [{"dialogue_id": 3, "step_id": 2, "step_num": 2}]})");
    Play(3);
    EXPECT_THAT(heard, ElementsAre("start", "end", "3"));
    EXPECT_THAT(TakeErrors(), ElementsAre("Dialogue step null in index 1 for 3"));
}

}  // namespace
}  // namespace game
