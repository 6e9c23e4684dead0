/*
 * Plays through the task screens, the tracker and the NPC panel against a practice server, and
 * checks requests, player data and visible texts. The tours at the top only open screens; the
 * tests click controls by path as a player would. Most claims go through Ask, which clicks, waits
 * for the reply and hands back the single request sent. Requests, floating texts and errors pile
 * up until they are taken, so a test that checks for their absence has to take the earlier ones
 * first.
 */
#include "core/json/Dot.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/story/DialoguePlayUtil.h"
#include "features/tasks/TaskSystem.h"
#include "features/tasks/UITaskSystemController.h"
#include "features/tasks/screens/NormalTaskListItem.h"
#include "features/tasks/screens/NpcInfoUI.h"
#include "features/tasks/screens/TaskAchievementLogic.h"
#include "features/tasks/screens/TaskNormalLivenessLogic.h"
#include "features/tasks/screens/TaskTracker.h"
#include "scenes/npcs/NpcTaskDataLookup.h"
#include "scenes/testing/MainLandTest.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::SizeIs;

TOUR(NormalTaskView) {
    // These buttons open other features.
    for (const std::string page : {"Main", "Normal", "Branch"}) {
        for (int row = 0; row < 5; ++row) Spare("Pages/" + page + "/List/Tasks/" + ToText(row) + "/Row/State/Go");
    }
    Spare("Pages/Hant/Panel/Task");
    Open("NormalTaskView");
}

// A separate tour, because the screen opens on the page named by its parameter, and on the first
// tab without one.
TOUR(NormalTaskView, Bounty) {
    Spare("Pages/Hant/Panel/Task");
    Open("NormalTaskView", "Hant");
}

TOUR(TaskTracker) {
    for (int row = 0; row < 5; ++row) Spare("Follow/Tasks/" + ToText(row) + "/Row");
    // Adds a tracker only if the container has none, so that there are never two with the same
    // paths.
    if (!ui.hudStaticContainer->FindPath("TaskTracker"))
        Clone(*LoadAsset<SceneObject>("TaskTracker"), ui.hudStaticContainer.Get()).SetName("TaskTracker");
}

TOUR(TaskChase) {
    // The panel takes the task's path in the player's data, not the bare id.
    Open("TaskChase", Table{{"taskid", "tasks.1001"}});
}

std::string StateOf(const std::string& id) {
    return TaskSystem::GetState(id);
}

std::string TextAt(std::string_view path) {
    return TestUser::Find(path).GetBelow<TextWidget>()->GetText();
}

class TaskScreens : public GameTest {
protected:
    TaskScreens() : GameTest(AllManagers()) {}

    void OpenTasks(const std::string& page) {
        Open<UITaskSystemController>("NormalTaskView", page);
        user.Wait(0.5f);
    }
    /// Clicks a control, and returns the one request that this sends.
    practice::ApiRequest Ask(std::string_view path) {
        user.Click(path);
        // The reply has to be in before the wait starts. The half second after it is for the
        // screen to react.
        RunFramesUntil(practice::GameServer::IsIdle);
        user.Wait(0.5f);
        const auto requests = game.TakeRequests();
        EXPECT_THAT(requests, SizeIs(1));
        // A failed EXPECT doesn't stop the test. With no request, at() throws instead of reading
        // past the end.
        return requests.at(0);
    }
};

TEST_F(TaskScreens, QueriesLookOnlyAtTheirType) {
    EXPECT_THAT(TaskSystem::FindTasks("tasks", eTaskType::Branch), ElementsAre("2001", "2002"));
    EXPECT_EQ(TaskSystem::GetCompleteTaskNum(), 1);
    EXPECT_FALSE(TaskSystem::GetTaskAllCompleted());
    EXPECT_EQ(TaskSystem::GetMainTaskNpc()->npc_id, "Npc_Elder");

    // Channel 3 isn't the world channel and must send nothing. Both calls are made before the
    // requests are counted, so the single one found belongs to channel 1.
    TaskSystem::RequestChatTaskFinish(3);
    TaskSystem::RequestChatTaskFinish(1);
    RunFramesUntil(practice::GameServer::IsIdle);
    const auto requests = game.TakeRequests();
    ASSERT_THAT(requests, SizeIs(1));
    EXPECT_EQ(requests[0].path, "/kqrtasks/finish/talkInWorld");
    EXPECT_EQ(requests[0].data["task_id"], Value("3002"));
    EXPECT_EQ(StateOf("3002"), "finished");
}

TEST_F(TaskScreens, ADailyTaskIsClaimedAndFillsTheBar) {
    OpenTasks("Normal");
    EXPECT_EQ(TextAt("Normal/List/Tasks/0/Row/State/Progress"), "[00FF00]5[-]/5");
    EXPECT_TRUE(TestUser::Find("NormalTab").FindPath("Dot")->IsActive());

    EXPECT_EQ(Ask("Normal/List/Tasks/0/Row/State/Claim").data["task_id"], Value("3001"));
    EXPECT_EQ(StateOf("3001"), "completed");
    EXPECT_EQ(TestUser::Find("Liveness").Get<TaskNormalLivenessLogic>()->m_CurrLivenessLabel->GetText(), "60");
    // The dot depends on finished tasks of the tab's type, so it goes out once 3001, the only one,
    // is completed.
    EXPECT_FALSE(TestUser::Find("NormalTab").FindPath("Dot")->IsActive());
    EXPECT_THAT(TakeFloatingTexts(), IsSupersetOf({"Task complete: Pocket Money", "Received 600 gold"}));
}

TEST_F(TaskScreens, ARewardThatRaisesTheLevelIsNamedAsPromised) {
    OpenTasks("Normal");
    // The reply raises the level along with the claim. The texts must still name the amounts for
    // the level the player had when tapping.
    game.Answer("/kqrtasks/complete", {{"level", 31}, {"tasks", Table{{"3001", Table{{"state", "completed"}}}}}});
    Ask("Normal/List/Tasks/0/Row/State/Claim");
    EXPECT_THAT(TakeFloatingTexts(), IsSupersetOf({"Received 120 experience", "Received 600 gold"}));
}

TEST_F(TaskScreens, ASecondTapClaimsNothingWhileTheFirstWaits) {
    OpenTasks("Normal");
    auto& row = *TestUser::Find("Normal/List/Tasks/0/Row").Get<NormalTaskListItem>();
    // Calls the handler directly, with no frame in between, so the second call comes while the
    // first request is still unanswered.
    row.OnCompleteBtnClick();
    row.OnCompleteBtnClick();
    RunFramesUntil(practice::GameServer::IsIdle);
    EXPECT_THAT(game.TakePaths(), ElementsAre("/kqrtasks/complete"));
}

TEST_F(TaskScreens, ARefusedClaimSaysWhy) {
    OpenTasks("Normal");
    game.Fail("/kqrtasks/complete", "^Not now");
    Ask("Normal/List/Tasks/0/Row/State/Claim");
    // A refused claim must leave the state alone, so that the reward can be claimed again.
    EXPECT_EQ(StateOf("3001"), "finished");
    ASSERT_TRUE(stack.GetDialog().Option());
    // The caret of the server's message isn't shown to the player.
    EXPECT_EQ(stack.GetDialog().Option()->body, "Not now");
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("Not now")));
}

TEST_F(TaskScreens, LargeRewardsAreNamedToTheLastCoin) {
    // The list holds an amount per level, and level 1 takes the first. 20000001 is above 2^24,
    // where a float can no longer hold every whole number: it would come out as 20000000.
    DeliverTables("Task", R"({"tasks": [{"task_id": "9", "task_type": 1, "gold": [20000001, 0]}]})");
    TaskSystem::ShowTaskRewardsMessage(9, 1);
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Received 20000001 gold"));
}

TEST_F(TaskScreens, ARefusedChestClosesAgain) {
    OpenTasks("Normal");
    Ask("Normal/List/Tasks/0/Row/State/Claim");
    // Drops the texts of the claim, so that the later check for no texts concerns only the chest.
    TakeFloatingTexts();
    const auto& chests = TestUser::Find("Liveness").Get<TaskNormalLivenessLogic>()->m_Chests;
    EXPECT_EQ(chests[0].StageData.ReceiveState, eReceiveState::have);
    EXPECT_EQ(chests[2].StageData.ReceiveState, eReceiveState::cannot);
    game.Fail("/kqrtasks/livenessReward", "^Not now");
    EXPECT_EQ(Ask("Liveness/Chests/1").data["stage_id"], Value("710102"));
    // The same chest object is read after the refusal: it must be claimable again, not marked as
    // received.
    EXPECT_EQ(chests[1].StageData.ReceiveState, eReceiveState::can);
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("Not now")));
}

TEST_F(TaskScreens, TheGrowthChestMovesOnByOneStage) {
    OpenTasks("Main");
    EXPECT_EQ(Ask("Growth/Chests/Chest").data["stage_id"], Value("700101"));
    // The label already shows the goal of the stage after the claimed one.
    EXPECT_EQ(TestUser::Find("Growth").Get<TaskAchievementLogic>()->m_ProgressLabel->GetText(), "70/200");
    EXPECT_EQ(QZ::Dot::Integer("res.hc.v", GetPlayerData(), 0), 350);
}

TEST_F(TaskScreens, AHuntIsGivenUpOnlyAfterAsking) {
    OpenTasks("Hant");
    // Cancels first, then confirms. Nothing takes the requests after the cancel, so if it had sent
    // one, Ask would count two and fail.
    for (const bool isSure : {false, true}) {
        user.Click("Panel/GiveUp");
        user.Wait(0.5f);
        if (isSure) EXPECT_EQ(Ask("Buttons/OK").path, "/kqrtasks/giveup");
        else user.Click("Buttons/Cancel");
        user.Wait(0.5f);
    }
    EXPECT_EQ(TextAt("Hant/Empty"), "You have no bounty.");
}

TEST_F(TaskScreens, TheTrackerPutsFinishedTasksFirstAndPointsAtThemWhenIdle) {
    SceneObject& tracker = Clone(*LoadAsset<SceneObject>("TaskTracker"), ui.hudStaticContainer.Get());
    // Long enough without input for the guide effect to appear.
    user.Wait(6);
    std::vector<std::string> ids;
    for (const auto& item : tracker.GetBelow<TaskFollowScroll>()->GetDataItems()) ids.push_back(item.task_id);
    // Being finished counts before the order of types: the daily task 3001 stands second, ahead of
    // 1001.
    EXPECT_THAT(ids, ElementsAre("1004", "3001", "2001", "1001", "1003"));
    EXPECT_NE(TestUser::Find("RowGuideFX").GetBelow<Sprite>(), nullptr);

    // Row 1 is 3001, a finished daily task. ProcessTaskFinished therefore opens the task screen on
    // its "Normal" page, and the tap also removes the guide.
    user.Click("Follow/Tasks/1/Row");
    user.Wait(0.5f);
    EXPECT_EQ(tracker.FindName("RowGuideFX"), nullptr);
    EXPECT_TRUE(TestUser::Find("Pages").FindPath("Normal")->IsActive());
}

TEST_F(TaskScreens, TheTrackerWaitsWhileADialogueLiesOverIt) {
    auto& mainScreen = SceneObject::Create("Main", ui.hudStaticContainer.Get()).Add<UIController>();
    mainScreen.Open();
    SceneObject& tracker = Clone(*LoadAsset<SceneObject>("TaskTracker"), &mainScreen.GetSceneObject());
    DialoguePlayUtil::Instance().Play(10002);
    // The same six seconds bring up the guide in the test before. Here the dialogue must hold it
    // back, and a further six seconds after its end must show it.
    user.Wait(6);
    EXPECT_EQ(tracker.FindName("RowGuideFX"), nullptr);
    DialoguePlayUtil::FinishDialogue();
    user.Wait(6);
    EXPECT_NE(tracker.FindName("RowGuideFX"), nullptr);
}

TEST_F(TaskScreens, HandingInLeadsToTheNextTaskOfThatNpc) {
    // The same click does two things. In the first round the Elder's panel accepts the task, which
    // ends up finished and starts a dialogue; in the second, the Smith's panel hands it in,
    // without a dialogue.
    for (const std::string after : {"finished", "completed"}) {
        Open<NpcInfoUI>("TaskChase", Table{{"taskid", "tasks.1001"}});
        user.Wait(0.5f);
        EXPECT_EQ(TextAt("Panel/Npc"), after == "finished" ? "Elder" : "Smith");
        Ask("Panel/Task");
        EXPECT_EQ(StateOf("1001"), after);
        EXPECT_EQ(DialoguePlayUtil::State(), after == "finished");
        DialoguePlayUtil::FinishDialogue();
    }
    // Nothing in the test opens this panel. It has to come up by itself after the task is handed
    // in.
    RunFramesUntil([] { return FindShownView("TaskChase") != nullptr; });
    EXPECT_EQ(TextAt("Panel/Name"), "The Smith's Letter");
}

class TasksOnTheLand : public MainLandTest {
protected:
    static std::string MarkOf(const std::string& npc) {
        const auto* mark = Logic().GetEnemyController(npc)->GetSceneObject().GetBelow<NpcTaskDataLookup>();
        // An NPC without a mark gives an empty string, so a comparison fails instead of the test
        // crashing. The NPC itself must already exist.
        return mark ? mark->DefaultDataID() : "";
    }
};

TEST_F(TasksOnTheLand, TheMarkFollowsTheTaskAndThePlayerIsLedThere) {
    auto& data = DataLookupsCache::Instance();
    // Takes 1004 out of the player's data, so that it can't claim a mark.
    data.CacheData("tasks.1004", Value());
    // Task 1001 can be accepted. The Elder's other task is still running.
    PlayUntil([] { return MarkOf("Npc_Elder") == "tasks.1001"; });
    // Once finished, 1001 belongs to the NPC who takes it back. Its mark moves to the Smith, and
    // the Elder's falls back to 1003. No frame runs before the checks, so the marks must follow
    // the data at once.
    data.CacheData("tasks.1001.state", "finished");
    EXPECT_EQ(MarkOf("Npc_Elder"), "tasks.1003");
    EXPECT_EQ(MarkOf("Npc_Smith"), "tasks.1001");

    TaskSystem::ProcessTask("1001", "finished");
    const Vec3 smith = Logic().GetEnemyController("Npc_Smith")->GetSceneObject().GetPosition();
    PlayUntil([&] { return glm::distance(Hero().GetPosition(), smith) < 4; });
}

}  // namespace
}  // namespace game
