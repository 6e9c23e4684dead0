/*
 * Tests the welfare screens against a practice server, from the tap on a button to the request,
 * the reply and the red points. The tours at the top just open each page. The fixture moves the
 * clock to a fitting hour, opens a page and returns the request that a tap causes. Tests that need
 * a refusal, a delay or a special answer set it on the server before the tap. Several expected
 * values depend on the practice player's starting state, such as three earlier sign-ins.
 */
#include "core/runtime/Time.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/welfare/OnlineGift.h"
#include "features/welfare/SevendayAwardController.h"
#include "features/welfare/ThresholdRewardPages.h"
#include "features/welfare/WeekendAwardController.h"
#include "features/welfare/WelfareManager.h"
#include "features/welfare/screens/EveryDayAwardController.h"
#include "features/welfare/screens/FirstChargeController.h"
#include "features/welfare/screens/OnlineGiftController.h"
#include "features/welfare/screens/SignInController.h"
#include "features/welfare/screens/WelfareController.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "practice/Handler.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

// The second argument selects the page within the welfare window.
TOUR(WelfareHudView) {
    Open("WelfareHudView", "firstOpen");
}
TOUR(WelfareHudView, Daily) {
    Open("WelfareHudView", "Everyday");
}
TOUR(WelfareHudView, SevenDays) {
    Open("WelfareHudView", "Sevenday");
}
TOUR(WelfareHudView, Weekend) {
    Open("WelfareHudView", "Weekend");
}
TOUR(WelfareHudView, Level) {
    Open("WelfareHudView", "Level");
}
TOUR(WelfareHudView, Fight) {
    Open("WelfareHudView", "Fight");
}
TOUR(FirstChargeUI) {
    Open("FirstChargeUI");
}
TOUR(OnlineGiftUI) {
    Open("OnlineGiftUI");
}

namespace {

using namespace QZ;
using testing::Each, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

// Shared steps for the tests below. Claim is the usual way to press a button; tests that tap twice
// or expect two requests take the requests themselves.
class WelfareTest : public GameTest {
protected:
    WelfareTest() : GameTest(AllManagers()) {}

    /// Advances the clock to the start of the next hour that matches.
    static void SkipTo(const Delegate<bool()>& fits) {
        // Cuts the time to the full hour before the loop adds hours: 7500 becomes 7200, and the
        // first time tested is 10800. The clock thus moves on even if the current hour fits
        // already. The condition must become true at some full hour, or the loop doesn't end.
        Time::SetNow(Time::Now() - Time::Now() % 3600);
        do Time::SetNow(Time::Now() + 3600);
        while (!fits());
    }

    /// Presses a button, and returns the one request that this sends.
    practice::ApiRequest Claim(std::string_view path) {
        // Lets the time pass in which a page ignores a second tap, such as the 0.3 seconds in
        // ThresholdRewardLogic.
        user.Wait(0.6f);
        // Drops what was sent while the page opened, so that just the requests of this tap are
        // counted.
        game.TakeRequests();
        user.Click(path);
        RunFramesUntil(practice::GameServer::IsIdle);
        // The reply's callbacks and the updated page need some frames after the server is idle.
        RunFrames(3);
        auto requests = game.TakeRequests();
        std::erase_if(requests, [](const auto& request) { return !request.path.starts_with("/sign_in/"); });
        // No request is permitted too. The result then has an empty path, with which tests prove
        // that a tap sent nothing.
        EXPECT_LE(requests.size(), 1);
        return requests.empty() ? practice::ApiRequest() : requests.front();
    }

    // The page must be below the welfare screen. Tests that don't use the result pass Component as
    // the type.
    template <class Page>
    Page& OpenPage(const char* name) {
        auto& screen = Open<WelfareController>("WelfareHudView", name);
        user.Wait(0.6f);
        return *screen.GetSceneObject().GetBelow<Page>();
    }

    WelfareManager& welfare = WelfareManager::Instance();
};

TEST_F(WelfareTest, SignsInOnceAndThenMakesUpAsManyDaysAsVipAllows) {
    // Late in the month, enough days are missed for the VIP limit to decide: 20 - 3 - 1 = 16 days,
    // but only three make-ups.
    SkipTo([] { return Time::LocalDay() == 20; });
    auto& page = OpenPage<SignInController>("SignIn");
    EXPECT_EQ(Claim("m_Grid/3").path, "/sign_in/signin");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(HasSubstr("Received")));
    for (const char* cell : {"m_Grid/4", "m_Grid/5", "m_Grid/6"})
        EXPECT_EQ(Claim(cell).path, "/sign_in/additionalSignIn");
    // Three earlier sign-ins, today's and three make-ups are 7, and no make-up is left.
    EXPECT_EQ(page.m_HaveNumLabel->GetText() + "/" + page.m_ResidueNumLabel->GetText(), "7/0");
    EXPECT_FALSE(WelfareController::Instance()->m_SigninRewardRedPoint->IsActive());
    // Another missed day is still there, but a tap on it must not send a claim.
    EXPECT_EQ(Claim("m_Grid/7").path, "");
}

// The second attempt shows that a refusal frees the cell again; if it stayed marked as signed,
// Claim would return an empty path.
TEST_F(WelfareTest, ARefusedSignInShowsNoRewardAndCanBeRepeated) {
    game.Fail("/sign_in/signin", "^Not now");
    OpenPage<SignInController>("SignIn");
    for (int attempt = 1; attempt <= 2; ++attempt) {
        EXPECT_EQ(Claim("m_Grid/3").path, "/sign_in/signin") << attempt;
        // The error dialog has to be closed before the cell can be tapped again.
        user.Click(GetTransformPath(UIStack::Instance()->GetDialog().acceptButton->GetSceneObject()));
    }
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("Not now")));
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());
    EXPECT_FALSE(TestUser::Find("m_Grid/3").Get<SignInCell>()->Received->IsActive());
}

TEST_F(WelfareTest, ATapDuringAClaimDoesNothing) {
    SkipTo([] { return Time::LocalDay() == 20; });
    // Delays the reply and taps a second time before waiting for the server. The list of paths
    // must hold exactly one entry, so the second tap may neither repeat the claim nor start
    // another.
    const auto pressTwice = [&](const char* first, const char* second, const char* path) {
        user.Wait(0.6f);
        game.TakeRequests();
        game.Delay(path, std::chrono::milliseconds(300));
        user.Click(first);
        user.Wait(0.4f);
        user.Click(second);
        RunFramesUntil(practice::GameServer::IsIdle);
        RunFrames(3);
        EXPECT_THAT(game.TakePaths(), ElementsAre(path));
    };
    auto& page = OpenPage<SignInController>("SignIn");
    pressTwice("m_Grid/3", "m_Grid/4", "/sign_in/signin");
    // Three earlier sign-ins and one new one; the tap on the next cell must not have added a
    // make-up.
    EXPECT_EQ(page.m_HaveNumLabel->GetText(), "4");

    Open<UIController>("FirstChargeUI");
    pressTwice("Btn", "Btn", "/sign_in/drawFirstCharge");
    // The second tap must not be taken as a wish to top up either, which would open this view.
    EXPECT_EQ(GlobalMenuManager::Instance()->GetMenu("ChargeView"), nullptr);
}

TEST_F(WelfareTest, ARefusedGiftCanBeClaimedAgain) {
    struct Gift {
        const char* page;
        const char* button;
        const char* path;
    };
    // The Sunday button can be clicked on Sunday only, and the other gifts in the table don't
    // depend on the weekday.
    SkipTo([] { return Time::LocalWeek() == 0; });
    game.Fail("", "^Not now");
    for (const auto& [page, button, path] : {Gift{"Everyday", "Scroll/1/Btn", "/sign_in/drawDailyLoginReward"},
                                             {"Sevenday", "Items/1/Btn", "/sign_in/drawSevenDayReward"},
                                             {"Weekend", "SundayBtn", "/sign_in/drawWeekendReward"},
                                             {"", "Btn", "/sign_in/drawFirstCharge"}}) {
        if (*page) OpenPage<Component>(page);
        else Open<UIController>("FirstChargeUI");
        // Each button must send the same claim twice. This covers both ways to undo the early
        // mark: the seven-day item restores its stage, and the weekend page clears its flag.
        for (int attempt = 1; attempt <= 2; ++attempt) {
            EXPECT_EQ(Claim(button).path, path) << attempt;
            user.Click(GetTransformPath(UIStack::Instance()->GetDialog().acceptButton->GetSceneObject()));
        }
        // Closes the page so that the next gift starts from a fresh screen.
        GlobalMenuManager::Instance()->CloseAllOpeningUI();
    }
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("Not now")));
}

// The claim callbacks must work without their screen. The message about the reward is the player's
// only sign of success once the page is closed.
TEST_F(WelfareTest, AGiftIsToldAlthoughThePlayerHasGoneBack) {
    struct Gift {
        const char* page;
        const char* button;
        const char* path;
    };
    for (const auto& [page, button, path] : {Gift{"SignIn", "m_Grid/3", "/sign_in/signin"},
                                             {"Everyday", "Scroll/1/Btn", "/sign_in/drawDailyLoginReward"},
                                             {"", "Btn", "/sign_in/drawFirstCharge"}}) {
        if (*page) OpenPage<Component>(page);
        else Open<UIController>("FirstChargeUI");
        user.Wait(0.6f);
        // Without the delay, the reply could arrive before the screens are closed, and the test
        // would prove nothing.
        game.Delay(path, std::chrono::milliseconds(300));
        user.Click(button);
        GlobalMenuManager::Instance()->CloseAllOpeningUI();
        RunFrames(3);
        RunFramesUntil(practice::GameServer::IsIdle);
        RunFrames(3);
        EXPECT_THAT(TakeFloatingTexts(), testing::Contains(HasSubstr("Received"))) << path;
    }
}

TEST_F(WelfareTest, TheDailyRedPointFollowsTheVigorHours) {
    // Marks the login and VIP gifts as claimed, so that just the vigor gift can switch the red
    // point. Keys that this update lacks keep their values.
    welfare.EverydayAwardData->OnMerge(
        Table{{"daily_login", Table{{"is_draw_daily_reward", true}, {"is_draw_daily_vip", true}}}});
    std::vector<int> hours;
    for (int hour = 0; hour < 24; ++hour) {
        // Each round goes on to the next hour, so the loop covers one whole day from midnight.
        SkipTo([&] { return Time::LocalNow().Hour() == hour; });
        if (welfare.GetIsHaveEverydayAward()) hours.push_back(hour);
    }
    // The gift is on offer from 12 to 14 and from 18 to 20, with the end hour excluded.
    EXPECT_THAT(hours, ElementsAre(12, 13, 18, 19));

    // The rows build on each other. An expiry in 36 hours counts as 1 day, not 2; an expiry of 0
    // must leave that 1 in place; and one that passed 5 seconds ago gives 0.
    for (const auto& [expiry, days] : {std::pair(Time::Now() + 36 * 3600, 1), {0, 1}, {Time::Now() - 5, 0}}) {
        welfare.EverydayAwardData->OnMerge(Table{{"monthly_vip", Table{{"expire_time", expiry}}}});
        EXPECT_EQ(welfare.EverydayAwardData->ResidueMonthCardDay, days);
    }
}

TEST_F(WelfareTest, AClaimedDailyGiftDropsToTheEnd) {
    // At 9 the vigor gift isn't on offer, which is why it stands last in the expected order.
    SkipTo([] { return Time::LocalNow().Hour() == 9; });
    auto& page = OpenPage<EveryDayAwardController>("Everyday");
    const auto types = [&] {
        std::vector<std::string> order;
        for (const EverydayAward& award : page.Scroll->GetDataItems()) order.push_back(award.Type);
        return order;
    };
    EXPECT_THAT(types(), ElementsAre("month_card", "daily_login", "daily_vip", "alliance_month_card", "daily_vigor"));
    EXPECT_EQ(Claim("Scroll/1/Btn").path, "/sign_in/drawDailyLoginReward");
    EXPECT_EQ(types().back(), "daily_login");
    EXPECT_EQ(BalanceResourceUtil::GetUserGold(), 13000);
    // The same position now holds another gift: daily_login has moved to the end, so daily_vip has
    // gone up from index 2 to 1.
    EXPECT_EQ(Claim("Scroll/1/Btn").path, "/sign_in/drawVipDailyReward");
    EXPECT_EQ(BalanceResourceUtil::GetUserDiamond(), 320);
}

// The server's push resets the flag, and the open page must follow without being opened again. The
// claim before it makes sure that there is a change to see.
TEST_F(WelfareTest, GiftsComeBackAtMidnightWhileTheirPageIsOpen) {
    const auto& page = OpenPage<EveryDayAwardController>("Everyday");
    Claim("Scroll/1/Btn");
    EXPECT_EQ(page.Scroll->GetDataItems().back().Type, "daily_login");
    game.Push("PushManager", "sync",
              Table{{"user_prize_data", Table{{"daily_login", Table{{"is_draw_daily_reward", false}}}}}});
    // The gift has to return from the end of the list to its old place at index 1.
    RunFramesUntil([&] { return page.Scroll->GetDataItems()[1].Type == "daily_login"; });
    RunFrames(2);
    EXPECT_TRUE(TestUser::Find("Scroll/1/Btn").Get<Button>()->IsClickable());
}

TEST_F(WelfareTest, SevenDayGiftsOpenWithTheLoginDays) {
    auto& page = OpenPage<SevendayAwardController>("Sevenday");
    std::vector<bool> claimable;
    for (const auto& day : page.Items) claimable.push_back(day->Btn->IsClickable());
    // The practice player has three login days and has claimed the first gift, so days 2 and 3 are
    // open.
    EXPECT_THAT(claimable, ElementsAre(false, true, true, false, false, false, false));
    // Items count from 0, so Items/1 is day 2, whose id is 6001 followed by 02.
    EXPECT_EQ(Claim("Items/1/Btn").data["achievementId"].ToText(), "600102");
    // Day 3 is still open here; after the next claim, nothing is left within the three login days.
    EXPECT_TRUE(SevendayAwardController::GetReceiveable());
    Claim("Items/2/Btn");
    EXPECT_FALSE(SevendayAwardController::GetReceiveable());
}

// Calls the handler directly, since the page can't send such an id. The largest int32_t must not
// yield items or resources.
TEST_F(WelfareTest, ThePracticeServerGivesNothingForADamagedId) {
    const auto* claim = practice::Handler::Find("/sign_in/drawSevenDayReward");
    const Table reply = claim->Answer({{"achievementId", INT32_MAX}}, GetPlayerData(), {});
    EXPECT_FALSE(reply["inventory"] || reply["res"]);
}

TEST_F(WelfareTest, AWeekendGiftWaitsForItsDay) {
    // LocalWeek counts from Sunday as 0, so 3 is Wednesday, when neither gift is on offer.
    SkipTo([] { return Time::LocalWeek() == 3; });
    EXPECT_FALSE(WeekendAwardController::GetReceiveable());
    SkipTo([] { return Time::LocalWeek() == 0; });
    EXPECT_FALSE(OpenPage<WeekendAwardController>("Weekend").SatBtn->IsClickable());
    // Sunday's gift is the second stage of activity 6002, hence 600202.
    EXPECT_EQ(Claim("SundayBtn").data["achievementId"].ToText(), "600202");
    EXPECT_FALSE(WeekendAwardController::GetReceiveable());
}

TEST_F(WelfareTest, TheFirstChargeGiftIsClaimedOnce) {
    auto& screen = Open<FirstChargeController>("FirstChargeUI");
    EXPECT_EQ(Claim("Btn").path, "/sign_in/drawFirstCharge");
    // The total is read from the player's data, so it also proves that the reply was merged.
    EXPECT_EQ(BalanceResourceUtil::GetUserGold(), 22500);
    EXPECT_FALSE(screen.Btn->IsClickable());
}

TEST_F(WelfareTest, TheOnlineGiftMovesOnAndStartsOverAtALogin) {
    Open<OnlineGiftController>("OnlineGiftUI");
    EXPECT_EQ(Claim("Receive").data["achievementId"].ToText(), "600601");
    EXPECT_EQ(OnlineGift::GetCurrentStageIndex(), 1);
    // The next stage's countdown has just begun, so nearly its full time is left; the tolerance
    // covers the seconds that the test itself takes.
    EXPECT_NEAR(OnlineGift::GetCountdown().time, OnlineGift::GetCurrentTotalTime(), 10);
    // The new stage is still counting down, so the tap must send nothing.
    EXPECT_EQ(Claim("Receive").path, "");

    // 3725 seconds are 1 hour, 2 minutes and 5 seconds.
    DataLookupsCache::Instance().CacheData("user_prize_data.daily_login.next_ts_online", Time::Now() + 3725);
    EXPECT_EQ(OnlineGift::GetCountdown().text, "01:02:05");
    game.LogInAgain();
    EXPECT_EQ(OnlineGift::GetCurrentStageIndex(), 0);
}

TEST_F(WelfareTest, ALevelRewardPutsItsRedPointOut) {
    const auto& screen = Open<WelfareController>("WelfareHudView", "Level");
    EXPECT_TRUE(screen.m_LevelRewardRedPoint->IsActive());
    const auto request = Claim("Stages/1/Claim");
    EXPECT_EQ(request.path, "/sign_in/drawLevelReward");
    // Threshold claims pass the id as stageId, unlike the claims in WelfareManager, which use
    // achievementId.
    EXPECT_EQ(request.data["stageId"].ToText(), "300102");
    // The point was lit by this one stage, so its cached claim must put the point out.
    EXPECT_FALSE(screen.m_LevelRewardRedPoint->IsActive());
}

TEST_F(WelfareTest, ADisputedRatingIsReported) {
    // The answer must not be fatal, because OnGetReward calls OnRefused only for other failures.
    game.Answer("/sign_in/drawFightReward",
                {{"@error", "ID_LUMOX_ERROR_NO_FITFIGHT"}, {"fatal", false}, {"retry", false}});
    Open<WelfareController>("WelfareHudView", "Fight");
    user.Wait(0.6f);
    game.TakeRequests();
    user.Click("Stages/0/Claim");
    RunFramesUntil(practice::GameServer::IsIdle);
    RunFrames(3);
    // The report is sent only once the refusal has arrived, so the server has to become idle a
    // second time.
    RunFramesUntil(practice::GameServer::IsIdle);
    EXPECT_THAT(game.TakePaths(), ElementsAre("/sign_in/drawFightReward", "/sign_in/reportAttributes"));
    // A refused claim isn't cached, so the reward stays open for another attempt.
    EXPECT_TRUE(FightRewardLogic::HasRewardCanGet());
}

}  // namespace

}  // namespace game
