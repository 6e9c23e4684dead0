/*
 * Walks through the activity screens and tests them against a practice server. The tours open a
 * screen and press their way to a page. The tests of ActivityTest tap buttons by path, let frames
 * and replies settle, and then look at the request that was sent, the button's state and the
 * cached player data. Refusals and special answers are set up before the tap that sends the
 * request, and the clock is moved by hand where hours matter.
 */
#include "core/runtime/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestUser.h"
#include "engine/ui/controls/Button.h"
#include "features/activities/ActivityController.h"
#include "features/activities/daily/NormalActivityLogic.h"
#include "features/activities/instances/SpecialActivityController.h"
#include "features/activities/instances/ZVResourseInstanceController.h"
#include "features/activities/limited/GrowPlanController.h"
#include "features/activities/limited/LimitActivityNoticeController.h"
#include "features/activities/limited/TimeActivityPanels.h"
#include "features/activities/limited/TimeActivityStageRows.h"
#include "features/activities/limited/TimeLimitActivityLogic.h"
#include "features/activities/limited/TimeLimitActivityScroll.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hub.h"
#include "ui/testing/GameTest.h"
#include "ui/testing/Tour.h"

#include <string>
#include <vector>

namespace game {

using namespace QZ;

namespace {

using testing::ElementsAre;

// The limited page must be open, and the id must be among the templates, since the stage's
// ui_model is read from there.
void SelectEvent(int32_t id) {
    TestUser::Find("Pages/Limited")
        .Get<TimeLimitActivityLogic>()
        ->SelectItem(id, EventTemplateManager::Instance().GetTimeLimitActivity(id)->ui_model);
}

}  // namespace

// The steps are joined by commas and so run from left to right. At least one has to follow the
// name, or the line would end in a comma.
#define ACTIVITY_TOUR(Name, ...)           \
    TOUR(ActivityView, Name) {             \
        Open("ActivityView"), __VA_ARGS__; \
    }

// The daily page needs no press, but the macro needs a step, so this one just settles.
ACTIVITY_TOUR(Daily, Settle())
ACTIVITY_TOUR(Exchange, Press("LimitedTab"))
ACTIVITY_TOUR(Total, Press("LimitedTab"), SelectEvent(4002))
ACTIVITY_TOUR(Double, Press("LimitedTab"), SelectEvent(1099))
ACTIVITY_TOUR(Ranks, Press("LimitedTab"), SelectEvent(4003))
ACTIVITY_TOUR(Message, Press("LimitedTab"), SelectEvent(4004))
ACTIVITY_TOUR(Offer, Press("GrowTab"))
ACTIVITY_TOUR(Rebates, DataLookupsCache::Instance().CacheData("user_prize_data.daily_login.grow_plan_id", 6005),
              Press("GrowTab"))
ACTIVITY_TOUR(Week, Press("WeekTab"))
TOUR(ActivityRewardUI) {
    Open("ActivityView"), Press("Chests/1");
}
TOUR(LimitActivityNoticeUI) {
    // The notice opens itself through Pop, so there is no Open here.
    LimitActivityNoticeController::Pop();
}
TOUR(ZVResourseInstanceUI) {
    Spare("OnBattleBtnClick"), Open("ZVResourseInstanceUI", "Gold");
}
TOUR(SpecialActivity) {
    Open("SpecialActivity", 9001);
}
TOUR(SpecialActivityShowItemUI) {
    Spare("OnEnterBtnClick"), Open("SpecialActivity", 9001), Press("Level0/itemBtn");
}

namespace {

class ActivityTest : public GameTest {
protected:
    ActivityTest() : GameTest(AllManagers()) {}

    void Settle() {
        // A reply may set off another request or an animation, so one wait isn't enough. Ten
        // rounds give at least a second of frames and wait for the server in between.
        for (int i = 0; i < 10; ++i) {
            RunFrame(0.1f);
            RunFramesUntil(practice::GameServer::IsIdle);
        }
    }
    void Tap(const std::string& path) {
        // The first wait lets the button appear, the second lets the reply to the tap arrive.
        Settle();
        user.Click(path);
        Settle();
    }
    /// Expects exactly one request since the last check, and returns one of its fields.
    std::string TakeField(const std::string& path, const std::string& name) {
        // Taking the requests empties the list, so the next check starts afresh. No request,
        // several requests or another path give a text that matches no expected id, and the test
        // then fails with it.
        const auto requests = game.TakeRequests();
        return requests.size() == 1 && requests[0].path == path ? requests[0].data[name].ToText() : "another request";
    }
    // Prepares an error as the answer for this path, so it has to be called before the tap that
    // asks for it.
    void Refuse(const std::string& path) { game.Answer(path, {{"@error", "^No"}, {"fatal", false}, {"retry", false}}); }
    static bool CanPress(const std::string& path) { return TestUser::Find(path).Get<Button>()->IsClickable(); }
    static void SetLocalHour(int day, double hour) {
        // Goes back to the last local midnight and forward from there. At 15:00, day 1 and hour 9
        // give -15 + 24 + 9 = 18 hours ahead. Day 0 with an hour that has passed turns the clock
        // back.
        Time::SetNow(Time::Now() - Time::LocalTimeOfDay().TotalSeconds() + (24 * day + hour) * 3600);
    }
};

TEST_F(ActivityTest, AChestIsClaimedOnce) {
    Open<ActivityController>("ActivityView");
    EXPECT_TRUE(NormalActivityLogic::GetHaveChestReward());
    Tap("Chests/1");
    Tap("ReceiveBtn");
    // This also shows that opening the screen and the chest sent nothing, as the claim must be the
    // only request.
    EXPECT_EQ(TakeField("/sign_in/drawLivenessReward", "stageId"), "600302");
    EXPECT_FALSE(CanPress("ReceiveBtn"));
    EXPECT_FALSE(NormalActivityLogic::GetHaveChestReward());
    EXPECT_EQ(BalanceResourceUtil::GetUserDiamond(), 310);
}

TEST_F(ActivityTest, ARefusedChestCanBeClaimedAgain) {
    Refuse("/sign_in/drawLivenessReward");
    Open<ActivityController>("ActivityView");
    Tap("Chests/1");
    Tap("ReceiveBtn");
    EXPECT_TRUE(CanPress("ReceiveBtn"));
    // The refusal must not mark the chest as claimed, neither on the button nor in the state
    // behind it.
    EXPECT_TRUE(NormalActivityLogic::GetHaveChestReward());
}

TEST_F(ActivityTest, WhatIsOpenComesFirstAndUsedUpPlaysLast) {
    // The rows are asked for anew at each call, so a change of the clock or the cache shows at
    // once.
    const auto getFirst = [] { return NormalActivityLogic::GetRows().at(0).id; };
    SetLocalHour(1, 23);
    // The counts are written to the cache directly, which spares the test from playing both
    // activities twice.
    DataLookupsCache::Instance().CacheData("special_activity",
                                           Table{{"9001", Table{{"c_times", 2}}}, {"9002", Table{{"c_times", 2}}}});
    EXPECT_EQ(getFirst(), 9010);
    // Only the hour changes here: with the same counts 9010 leads at 23:00 and 3 at 12:30.
    SetLocalHour(1, 12.5);
    EXPECT_EQ(getFirst(), 3) << "the world boss has plays left";
}

TEST_F(ActivityTest, AnExchangeUsesItsStageUpAndTheBackKeyLeavesTheWholeScreen) {
    // A Ref can be asked whether the view still exists, which a plain reference couldn't tell
    // after the view has closed.
    const Ref view = &Open<ActivityController>("ActivityView");
    Tap("LimitedTab");
    EXPECT_FALSE(CanPress("Stages/1/Claim"));
    Tap("Stages/0/Claim");
    EXPECT_EQ(TakeField("/activities/drawStageReward", "stageId"), "400101");
    // The stage that was just claimed can't be claimed twice.
    EXPECT_FALSE(CanPress("Stages/0/Claim"));
    // One stroke is enough, although a tab other than the first is open.
    user.Strike(Key::Escape);
    Settle();
    EXPECT_FALSE(view);
}

TEST_F(ActivityTest, RanksAreNamedFromTheStageBefore) {
    std::vector<std::string> texts;
    for (const auto& stage : EventTemplateManager::Instance().GetTimeLimitActivityStages(4003))
        texts.push_back(TimeActivityExchangeTypeFightRankScrollItem::GetRankText(*stage));
    // The last text takes its beginning from the stage before, which ends at 3, and its end from
    // its own stage, which is 10.
    EXPECT_THAT(texts, ElementsAre("1", "2", "3", "3-10"));
}

TEST_F(ActivityTest, AGrowPlanIsBoughtAndPaysItsRebates) {
    Open<ActivityController>("ActivityView");
    // The purchase has to be confirmed with OK. The check after the loop shows that the three taps
    // together sent a single request.
    for (const char* button : {"GrowTab", "OnInvestBtnClick", "OK"}) Tap(button);
    EXPECT_EQ(TakeField("/sign_in/buyGrowPlan", "planId"), "6004");
    Tap("Rebates/0/ReceiveBtn");
    EXPECT_EQ(TakeField("/sign_in/drawGrowPlanReward", "achievementId"), "600401");
    EXPECT_EQ(BalanceResourceUtil::GetUserDiamond(), 300);
    EXPECT_FALSE(GrowPlanController::GetReceived(6));

    // From here on the server refuses, so the second rebate shows what a failed claim leaves
    // behind.
    Refuse("/sign_in/drawGrowPlanReward");
    Tap("Rebates/1/ReceiveBtn");
    // The refusal is logged as an error, which is expected and so taken out here.
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("drawGrowPlanReward")));
    EXPECT_TRUE(CanPress("Rebates/1/ReceiveBtn"));
    // The rebate that was refused is still waiting, so the red point stays.
    EXPECT_TRUE(GrowPlanController::GetRedpointEnabled());
}

TEST_F(ActivityTest, ARebateCountsEvenIfThePlayerLeavesBeforeTheReply) {
    // Puts the plan into the cache as if it had been bought.
    DataLookupsCache::Instance().CacheData("user_prize_data.daily_login.grow_plan_id", 6004);
    auto& view = Open<ActivityController>("ActivityView");
    Tap("GrowTab");
    // The handler is called directly, since Tap would wait for the reply and the view has to close
    // before it comes.
    TestUser::Find("Rebates/0").Get<GrowPlanAwardItem>()->OnReceiveBtnClick();
    view.Close();
    Settle();
    // The state is read from the controller's static side, because the view is gone by now.
    EXPECT_EQ(GrowPlanController::GetReceiveState(600401, 1), eReceiveState::have);
}

TEST_F(ActivityTest, ARefusedRefreshLeavesTheActivitiesOnTheirPages) {
    // The first visit uses the data from the login and sends no request.
    auto& firstVisit = Open<ActivityController>("ActivityView");
    Settle();
    firstVisit.Close();
    Settle();
    // Ten minutes later the data counts as old, so the second visit asks the server, and both
    // requests are refused.
    Time::SetNow(Time::Now() + 600);
    Refuse("/activities/getDailyInfo");
    Refuse("/activities/getTimeLimitInfo");
    Open<ActivityController>("ActivityView");
    Settle();
    EXPECT_TRUE(TestUser::Find("Pages/Daily").Get<NormalActivityLogic>()->m_ChestRoot->IsActive());
    Tap("Cancel");
    Tap("LimitedTab");
    // A refused refresh must leave the rows from the login in the list.
    EXPECT_GT(TestUser::Find("Pages/Limited").Get<TimeLimitActivityLogic>()->m_Scroll->GetItemCount(), 0);
}

TEST_F(ActivityTest, TheNoticeStaysSilentUntilMidnight) {
    SetLocalHour(1, 9);
    int closings = 0;
    // The callback counts closings through a reference, so it shows that ticking the hint doesn't
    // count as one and that the back button counts once.
    LimitActivityNoticeController::Pop([&] { ++closings; });
    Tap("OnCloseHintBtnClick");
    Tap("backButton");
    EXPECT_EQ(closings, 1);
    // Day 0 is the day of the notice itself, now late in the evening.
    SetLocalHour(0, 23);
    EXPECT_FALSE(LimitActivityNoticeController::ActivityNoticeEnabled());
    // Half an hour past the next midnight the silence is over, although less than 24 hours have
    // gone by since the notice.
    SetLocalHour(1, 0.5);
    EXPECT_TRUE(LimitActivityNoticeController::ActivityNoticeEnabled());
}

TEST_F(ActivityTest, AnInstancePagesItsLevelsAndKeepsTheChoiceUnlocked) {
    const auto& view = Open<ZVResourseInstanceController>("ZVResourseInstanceUI", "Gold");
    Tap("Level0");
    // This is the score of the first level, kept for comparison with the one below.
    EXPECT_EQ(view.m_ScoreLabel->GetText(), "5000/15000");
    // Two pages on, Level2 is still locked. Tapping it must not choose it, so the score stays that
    // of the first level.
    for (const char* button : {"OnRightButtonClick", "OnRightButtonClick", "Level2"}) Tap(button);
    EXPECT_EQ(view.m_LevelItems[2]->m_UnlockLevel->GetText(), "From level 50");
    EXPECT_EQ(view.m_ScoreLabel->GetText(), "5000/15000");
}

TEST_F(ActivityTest, ASpecialActivityStartsTheChosenLevel) {
    // The start needs an answer of its own, set up before the button is pressed.
    game.Answer("/specialactivity/startChallenge", {{"started", true}});
    Open<SpecialActivityController>("SpecialActivity", 9001);
    Tap("Level1/itemBtn");
    Tap("OnEnterBtnClick");
    // The buttons count from 0 and the ids here from 1, so Level1 stands for the id that ends in
    // 02.
    EXPECT_EQ(TakeField("/specialactivity/startChallenge", "id"), "900102");
}

}  // namespace

}  // namespace game
