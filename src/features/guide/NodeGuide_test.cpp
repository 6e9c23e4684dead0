/*
 * Plays chains of guide steps against a practice server and checks which step is current, which
 * links are saved as completed, and whether the player ends up free. The tours before the fixture
 * only open the mask and the threat tip in fixed states. A test passes its rows to Start, which
 * delivers them as tables and opens the guide; clicks on the mask and waiting then move the chain
 * on. TakeSaves empties the list of sent requests, so each call reports only what was sent after
 * the one before.
 */
#include "features/common/MainMenuState.h"
#include "features/guide/GuideNodeManager.h"
#include "features/guide/MengBanController.h"
#include "features/guide/mask/GuideNodeMengbanHelper.h"
#include "features/guide/mask/UIHighThretenController.h"
#include "features/guide/nodes/SampleChain.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/boot/GameEngine.h"
#include "shell/boot/GameStateManager.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/stack/GuideHooks.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

TOUR(GuideMask) {
    Open("NormalTaskView", "Normal");
    Spare("m_Container/Hole");
    MengBanController::Instance().SetMiddle(*TestUser::Find("Chests/1").Get<Widget>(),
                                            int32_t(eTipAnchorType::downright), "Open the chest!");
}

TOUR(GuideMask, Monologue) {
    Open("NormalTaskView", "Normal");
    MengBanController& mask = MengBanController::Instance();
    // The same hole is given twice, here from the top left corner of a 720 x 1280 picture and in
    // SetMiddle from the middle of the screen. They agree because 24 + 672 / 2 = 360 is half the
    // width, giving x = 0, and 640 - (215 + 230 / 2) = 310 gives y. Change both together.
    mask.mengbanHelper->Set(720, 1280, 24, 215, 672, 230);
    mask.SetMiddle({0, 310, 0}, {672, 230}, 0, "", true);
    mask.SetMonolog(0, -180, 540, "Daily tasks fill this bar. Each mark on the way opens a chest.");
    mask.SetBigIcon(-210);
}

TOUR(ThreatTip) {
    UIHighThretenController::Instance().Play(Vec3(0), {});
}

class NodeGuide : public GameTest {
protected:
    NodeGuide() : GameTest(AllManagers()) {
        auto& engine = SceneObject::Create("GameEngine").Add<GameEngine>();
        // Disabled because only its IsFTE flag is needed: the player is logged in already.
        engine.SetEnabled(false);
        GameStateManager::Instance()->StopState();
        engine.IsFTE = true;
        GetMainMenuState().isGetIncome = true;
    }

    void Start() {
        // Drops the requests made so far, so that TakeSaves reports only what is sent from here
        // on.
        game.TakeRequests();
        guide.Open();
        RunFramesUntil([&] { return guide.IsOpen(); });
    }
    // Takes the rows as JSON objects separated by commas, without the brackets around them. The
    // tables must arrive before the guide opens, and the last second gives the first steps time to
    // run.
    void Start(const std::string& nodes) {
        DeliverTables("Guide",
                      R"({"words": [{"id": 901099, "type": "MessageDialogue_4"}], "guideNodes": [)" + nodes + "]}");
        Start();
        user.Wait(1);
    }
    // Waits on after the ID has changed, to give the step's command time to take effect before the
    // test clicks.
    void AwaitStep(int32_t id) {
        user.WaitUntil([&] { return guide.CurrentStepID() == id; });
        user.Wait(1);
    }
    /// The lists of completed links that were sent since the last call.
    std::vector<std::string> TakeSaves() {
        // A save may still be on its way, and would be missed if the list were taken at once.
        RunFramesUntil(practice::GameServer::IsIdle);
        std::vector<std::string> saves;
        // This takes requests of other paths too, so a later call can't find them any more.
        for (const auto& request : game.TakeRequests()) {
            if (request.path == "/users/guide_saveCompleted") saves.push_back(request.data["guideNodeInfo"].ToText());
        }
        return saves;
    }
    // Checks the three things a guide can leave behind: an open mask, blocked input and a stopped
    // clock.
    void ExpectFreePlayer() {
        user.Wait(1);
        EXPECT_FALSE(MengBanController::Instance().IsOpen());
        EXPECT_FALSE(InputBlockerManager::Instance().isBlocking());
        EXPECT_EQ(GetClock().scale, 1);
    }

    GuideNodeManager& guide = GuideNodeManager::GetInstance();
};

// A single link of nine steps. Step 101 holds it back until level 1. Step 106 needs the focus on
// NormalTaskView and otherwise falls back to 105, whose half second of waiting lets it try again.
constexpr char kTourOfTheTasks[] = R"(
    {"step_id": 101, "next_id": 102, "condition_cmd": "GetLevel", "c_need_parameter": "1", "execute_cmd": "WaitTime", "e_parameter": "2"},
    {"step_id": 102, "fore_id": 101, "next_id": 103, "execute_cmd": "Monolog"},
    {"step_id": 103, "fore_id": 102, "next_id": 104, "execute_cmd": "TouchMengBan", "e_parameter": "0,0,0,0"},
    {"step_id": 104, "fore_id": 103, "next_id": 105, "execute_cmd": "OpenView", "e_parameter": "NormalTaskView"},
    {"step_id": 105, "fore_id": 104, "next_id": 106, "execute_cmd": "WaitTime", "e_parameter": "0.5"},
    {"step_id": 106, "fore_id": 105, "next_id": 107, "roll_back_id": 105, "condition_cmd": "GetFocusView", "c_need_parameter": "NormalTaskView", "execute_cmd": "ViewForbidOther", "e_parameter": "Pages/NormalTab"},
    {"step_id": 107, "fore_id": 106, "next_id": 108, "execute_cmd": "Monolog"},
    {"step_id": 108, "fore_id": 107, "next_id": 109, "execute_cmd": "TouchMengBan", "e_parameter": "24,225,672,205"},
    {"step_id": 109, "fore_id": 108, "execute_cmd": "ViewForbidOther", "e_parameter": "backButton"})";

TEST_F(NodeGuide, LeadsANewPlayerOnceAndOnlyToTheMarkedControl) {
    Start(kTourOfTheTasks);
    user.Wait(3);
    // The level isn't set yet, so step 101 doesn't begin and no step is current.
    EXPECT_EQ(guide.CurrentStepID(), 0);

    // Now 101 waits its two seconds and 102 adds the monologue; 103 is the first step that needs a
    // touch.
    DataLookupsCache::Instance().CacheData("level", 1);
    AwaitStep(103);
    user.Click("TouchMask/Touch");
    AwaitStep(106);
    // This tab lies outside the hole, so the mask takes the click and the test user reports it by
    // throwing.
    EXPECT_THROW(user.Click("Pages/HantTab"), std::runtime_error);
    // A dialog in between must not make the guide lose its place.
    stack.GetDialog().Confirm("Leave?");
    user.Wait(1);
    stack.GetDialog().OnCancelButtonClick();
    user.Wait(1);
    // The hole passes the click on to the tab below it, which is why the Normal page is active
    // afterwards.
    user.Click("GuideMask/m_Container/Hole");
    AwaitStep(108);
    EXPECT_TRUE(TestUser::Find("Pages").FindPath("Normal")->IsActive());
    user.Click("TouchMask/Touch");
    AwaitStep(109);
    user.Click("GuideMask/m_Container/Hole");
    ExpectFreePlayer();
    // A link is saved once, under the ID of its first step.
    EXPECT_THAT(TakeSaves(), ElementsAre("101"));

    // Neither new rows nor the next session restart the guide.
    DeliverTables();
    user.Wait(3);
    Start();
    user.Wait(3);
    EXPECT_EQ(guide.CurrentStepID(), 0);

    // A reply without the list must not be taken for an empty list, or the finished guide would
    // start again.
    game.Answer("/users/guide_getCompleted", Table());
    Start();
    user.Wait(3);
    EXPECT_EQ(guide.CurrentStepID(), 0) << "a reply without the list";

    // Disconnect(true) also forgets the completed link, so the chain runs again from its start and
    // stops at 103 for a touch.
    guide.Disconnect(true);
    Start();
    GetGuideHooks().FocusViewName = "JQMainMenu";
    AwaitStep(103);
}

TEST_F(NodeGuide, WaitsUntilAMessageOrQuestionIsAnswered) {
    Start(R"({"step_id": 1, "next_id": 2, "execute_cmd": "WaitTime", "e_parameter": "2"},
             {"step_id": 2, "fore_id": 1, "execute_cmd": "TouchMengBan", "e_parameter": "0,0,0,0"})");
    // The dialog opens while step 1 is still waiting: Start has used one of its two seconds. Five
    // more seconds would be plenty to reach step 2, but its mask must stay away as long as the
    // question is open.
    stack.GetDialog().Confirm("Leave?");
    user.Wait(5);
    EXPECT_FALSE(MengBanController::Instance().IsOpen());
    // Opening the guide again under the dialog leaves it preparing, and only the answer lets it go
    // on to step 2.
    guide.Open();
    RunFramesUntil(practice::GameServer::IsIdle);
    user.Wait(1);
    EXPECT_TRUE(guide.IsPreparing()) << "or another window would open first";
    stack.GetDialog().OnCancelButtonClick();
    AwaitStep(2);
    user.Click("TouchMask/Touch");
    EXPECT_THAT(TakeSaves(), ElementsAre("1"));
}

// The target of step 3 is a button of a message that the game itself opens, not of a screen the
// guide has opened. The message appears during the half second of step 2, and the click through
// the hole must reach its callback.
TEST_F(NodeGuide, LeadsToTheButtonOfAMessage) {
    bool isAnswered = false;
    Start(R"({"step_id": 1, "next_id": 2, "execute_cmd": "TouchMengBan", "e_parameter": "0,0,0,0"},
             {"step_id": 2, "fore_id": 1, "next_id": 3, "execute_cmd": "WaitTime", "e_parameter": "0.5"},
             {"step_id": 3, "fore_id": 2, "execute_cmd": "ForbidOther", "e_parameter": "OK"})");
    user.Click("TouchMask/Touch");
    MessageDialog::Ask({.content = "Buy?"}, [&] { isAnswered = true; });
    AwaitStep(3);
    user.Click("GuideMask/m_Container/Hole");
    EXPECT_TRUE(isAnswered);
    ExpectFreePlayer();
}

TEST_F(NodeGuide, FailedCommandsSkipOrGiveTheLinkUp) {
    // Step 1 has five numbers where four or six are wanted, and skips to 3. The "soon" of step 3
    // isn't a number, and without a skip_to_id the link is given up, but still saved as completed.
    // The clock check in ExpectFreePlayer shows that the pause of step 2 was passed over.
    Start(R"({"step_id": 1, "next_id": 2, "execute_cmd": "TouchMengBan", "e_parameter": "1,2,3,4,5", "skip_to_id": 3},
             {"step_id": 2, "fore_id": 1, "next_id": 3, "execute_cmd": "GamePause", "e_parameter": "1"},
             {"step_id": 3, "fore_id": 2, "execute_cmd": "WaitTime", "e_parameter": "soon"})");
    EXPECT_THAT(TakeErrors(), ElementsAre("TouchMengBan split.Length!=6 && !=4", StartsWith("DispatchExecute ")));
    EXPECT_THAT(TakeSaves(), ElementsAre("1"));
    ExpectFreePlayer();
}

TEST_F(NodeGuide, EndlessRollBacksAndCyclesEnd) {
    // Step 2 rolls back to itself and is followed by step 1, so neither outcome of its condition
    // leads out of the chain. The guide has to end it within RollbackMaxNum frames.
    Start(R"({"step_id": 1, "next_id": 2, "execute_cmd": "None"},
             {"step_id": 2, "fore_id": 1, "next_id": 1, "roll_back_id": 2, "condition_cmd": "GetLevel", "c_receipt_type": "<", "c_need_parameter": "5"})");
    RunFrames(GuideNodeManager::RollbackMaxNum);
    EXPECT_THAT(TakeSaves(), ElementsAre("1"));
}

// Leaves the player stuck: the clock stands still, input is blocked, and step 3 waits for a
// condition that isn't met here. Step 7 is the start of a second link that waits for level 99.
constexpr char kPausedBehindAMask[] = R"(
    {"step_id": 1, "next_id": 2, "execute_cmd": "GamePause", "e_parameter": "1"},
    {"step_id": 2, "fore_id": 1, "next_id": 3, "execute_cmd": "ForceForbid", "e_parameter": "1"},
    {"step_id": 3, "fore_id": 2, "condition_cmd": "GetPartnerNum"},
    {"step_id": 7, "condition_cmd": "GetLevel", "c_need_parameter": "99"})";

TEST_F(NodeGuide, AnImpatientPlayerCanLeaveForGood) {
    Start(kPausedBehindAMask);
    EXPECT_EQ(GetClock().scale, 0);
    // Eleven clicks on the blocked screen bring up the question whose OK button ends the guide.
    for (int clicks = 0; clicks < 11; ++clicks) user.Click("TouchMask/Touch");
    user.Wait(1);
    user.Click("Buttons/OK");
    ExpectFreePlayer();
    // Leaving completes both links, joined by a percent sign, even the one at 7 that had never
    // begun.
    EXPECT_THAT(TakeSaves(), ElementsAre("1%7"));
}

TEST_F(NodeGuide, TheEndOfTheSessionLeavesNothingBehind) {
    Start(kPausedBehindAMask);
    // Ending the session in the middle of a step must start the clock and lift the block as well.
    guide.Disconnect(true);
    ExpectFreePlayer();
    EXPECT_EQ(guide.CurrentStepID(), 0);
}

TEST_F(NodeGuide, AReopenedLinkNeedsASecondCompletion) {
    SampleChain::TestDo();
    const auto node = guide.GetNode(10007);
    guide.SetLinkOnceUndone(node, true, false);
    guide.SetLinkCompleted(node, true, true);
    guide.SetLinkCompleted(node, true, true);
    // The first saved list is empty and the second holds the link, so one completion after the
    // reopening isn't enough. The link is saved as 10001 although the calls name its node 10007.
    EXPECT_THAT(TakeSaves(), ElementsAre("", "10001"));
    EXPECT_THROW(SampleChain::TestDo(), std::invalid_argument);
}

}  // namespace
}  // namespace game
