/*
 * Plays the running mine as a player would: it taps coins, miners and buttons and checks the
 * scene, the labels and the requests that go out. The practice server answers, except where a test
 * sets an answer for a path beforehand. As replies and movements take time, the tests play on
 * until a condition holds before they check the rest. The coins stay at the five from the login,
 * which makes their numbers and amounts predictable.
 */
#include "characters/moves/Move.h"
#include "characters/moves/MoveController.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Time.h"
#include "features/chat/screens/ChatPreviewPanel.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "mining/coins/JQDorinLogic.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/menu/JQMainMenuController.h"
#include "mining/scene/JQMinerManagerForFilter.h"
#include "mining/scene/JQMinerMoveController.h"
#include "mining/visit/JQVisitDorinLogic.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/streaming/HudLoadManager.h"
#include "scenes/testing/MainLandTest.h"
#include "shell/events/EventManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/ScreenCheck.h"

namespace game {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using MoveState = JQMinerMoveBaseLogic::MoveState;

/// The running game, with the main menu over the mine.
class Mine : public MainLandTest {
protected:
    Mine() {
        // Freezes the coins at the five from the login.
        const Value pool = DataLookupsCache::CloneData(MineUtil::Read<Value>("player.producePool"));
        // Must be set before JQDorinLogic opens, so that no poll brings other coins. The pool is a
        // clone, because collecting coins changes the player's data while the answer has to stay
        // the same.
        game.Answer("/miner/cyclicalOutputDiamond", Table{{"player", Table{{"producePool", pool}}}});
        JQDorinLogic::Instance().Open();
    }

    static JQMainMenuController& Menu() { return *FindShownView("JQMainMenu")->Get<JQMainMenuController>(); }
    static void Merge(std::string_view json) { DataLookupsCache::Instance().CacheData(QZ::JSON::Parse(json)); }
    static double Balance() { return MineUtil::Read<double>("res.diamond.v"); }
    static Table Refusal(const char* error) { return {{"@error", error}, {"fatal", false}, {"retry", false}}; }

    // Collects the miners in the scene by their ids. Characters without a miner's controller are
    // skipped, and so are miners whose MoveLogic isn't set yet. The pointers hold only while the
    // miner is in the scene, so the map is built anew for each question.
    static std::map<int64_t, JQMinerMoveController*> Workers() {
        std::map<int64_t, JQMinerMoveController*> workers;
        for (const auto& character : PlayerManager::sPlayerControllers()) {
            auto* miner = character->GetSceneObject().GetBelow<JQMinerMoveController>();
            if (miner && miner->MoveLogic) workers[miner->MinerId()] = miner;
        }
        return workers;
    }
    // The reference must not be used after this miner has left the scene.
    static JQMinerMoveBaseLogic& WaitForWorker(int64_t id) {
        PlayUntil([&] { return Workers().contains(id); });
        return *Workers().at(id)->MoveLogic;
    }

    static bool IsTouchable(const CoinBubble& bubble) { return bubble.IsWaiting() && bubble.trigger->IsEnabled(); }
    void Tap(const CoinBubbleView& view, int index) {
        // A coin that isn't waiting yet, or whose trigger is off, would not take the click.
        PlayUntil([&] { return IsTouchable(*view.listDorin.at(index)); });
        user.Click(view.GetName() + "/Coin" + ToText(index));
    }
    void Visit(int64_t uid) {
        JQMineRoadDataManager::Instance().VisitPlayerMine(uid);
        // The visited mine has four coins; until they are shown, there is nothing to tap.
        PlayUntil([&] { return Menu().visitDorinView->GetShowCoinNum() == 4; });
    }
};

TEST_F(Mine, AMinerWalksDigsCarriesAndUnloads) {
    const JQMinerMoveBaseLogic& work = WaitForWorker(501);
    const SceneObject& body = Workers().at(501)->GetSceneObject();
    const auto waitFor = [&](MoveState state) {
        // A miner may stop to slack in the middle of its work, and then the current move would not
        // be the one that belongs to the state.
        PlayUntil([&] { return work.CurMoveState() == state && !work.IsLazy(); });
        return body.Get<MoveController>()->CurrentMove()->GetName();
    };
    const auto distanceTo = [&](const char* locator) {
        return glm::distance(body.GetPosition(), LocatorManager::Instance().GetLocator(locator)->GetPosition());
    };
    // The states are awaited in the order of one round: dig, carry the load to the store, unload,
    // and walk back to the mine.
    EXPECT_EQ(waitFor(MoveState::ON_DUG), "SKILL_dug");
    EXPECT_LT(distanceTo("MidMine_A"), 1.5f);
    EXPECT_EQ(waitFor(MoveState::BOTTOM_LEFT), "SKILL_slowwalk");
    EXPECT_EQ(waitFor(MoveState::ON_UNLOAD), "SKILL_unload");
    EXPECT_LT(distanceTo("MidWareHouse_A"), 1.5f);
    EXPECT_EQ(waitFor(MoveState::BOTTOM_RIGHT), "Locomation");
    // The map is sorted by id, so the order here doesn't depend on who came first.
    EXPECT_THAT(Workers(), ElementsAre(testing::Key(501), testing::Key(502), testing::Key(503), testing::Key(504)));
}

TEST_F(Mine, AMinerWaitsForAFreeDigSpot) {
    auto& locators = LocatorManager::Instance();
    const JQMinerMoveBaseLogic& work = WaitForWorker(503);
    // The call itself takes a spot, so the loop needs no body. It ends when no spot is left, which
    // the empty name tells.
    while (!locators.GetVaildMineLocator(1).empty()) {
    }
    user.Wait(10);
    // With every spot taken, the miner stays in the state of walking to the mine and doesn't dig.
    EXPECT_EQ(work.CurMoveState(), MoveState::BOTTOM_RIGHT);
    // One free spot is enough for the waiting miner to go on.
    locators.ReleaseMineLocator(1, "WestMine_F");
    PlayUntil([&] { return work.CurMoveState() == MoveState::ON_DUG; });
}

TEST_F(Mine, ATapScaresASlackerAndOneThatLeavesInItsFrightIsGone) {
    JQMinerMoveBaseLogic& work = WaitForWorker(502);
    work.Slack();
    PlayUntil([&] { return work.IsLazy(); });
    // The position is at the miner's feet, so the click goes one unit higher, to the body.
    ClickWorld(Workers().at(502)->GetSceneObject().GetPosition() + Vec3(0, 1, 0));
    EXPECT_FALSE(work.IsLazy());
    // Comes right after the tap, while the fright is still going on. The miner must go all the
    // same and not return to work.
    EventManager::Raise(OnMinerLeavingEvent{.mid = 502});
    user.Wait(2);
    EXPECT_FALSE(Workers().contains(502));
    // The scare is still reported to the server, although the miner is gone.
    PlayUntil([&] { return !TakeFields("/miner/minerInteraction").empty(); });
}

TEST_F(Mine, TheMinersComeBackWhenTheLandIsEnteredAgain) {
    WaitForWorker(501);
    Logic().OnSceneEnter(MineUtil::Read<Value>("mainlands"));
    // Without this wait, the next line would find the old 501 and prove nothing.
    PlayUntil([] { return Workers().empty(); });
    WaitForWorker(501);
}

TEST_F(Mine, TouchedCoinsAreCollectedAndTheBalanceGrows) {
    const double before = Balance();
    Tap(*Menu().dorinView, 0);
    Tap(*Menu().dorinView, 2);
    // The touched coins are worth 1.25 and 2.5. Both are exact in binary, so the sum can be
    // compared with ==.
    PlayUntil([&] { return Balance() == before + 1.25 + 2.5; });
    std::vector<Value> ids;
    // The two coins may go out in one request or in two, so the ids of all requests are gathered.
    for (const Table& fields : TakeFields("/miner/collectDiamond"))
        for (const Value& id : QZ::Dot::Array("didArray", fields)) ids.push_back(id.ToText());
    // The views count coins from 0 and the ids start at 1, so the taps on 0 and 2 ask for 1 and 3.
    EXPECT_THAT(ids, ElementsAre(Value("1"), Value("3")));
    EXPECT_EQ(Menu().dorinView->GetShowCoinNum(), 3);
}

TEST_F(Mine, ACoinThatWasNotBookedComesBackWithTheNextPoll) {
    game.Answer("/miner/collectDiamond", Refusal("collectDiamond:diamond has been resLimit"));
    Tap(*Menu().dorinView, 0);
    PlayUntil([] { return !TakeFloatingTexts().empty(); });
    // The coin disappears although the server refused it. The pool still contains it, so the next
    // poll brings the number back from 4 to 5.
    EXPECT_EQ(Menu().dorinView->GetShowCoinNum(), 4);
    PlayUntil([] { return Menu().dorinView->GetShowCoinNum() == 5; });
}

TEST_F(Mine, AFullStoreRefusesTheTouch) {
    Merge(R"({"res": {"diamond": {"v": 10000}}})");
    Tap(*Menu().dorinView, 0);
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Your coin store is full."));
    // The touch is refused before the coin leaves, so it can be tapped again.
    EXPECT_TRUE(IsTouchable(*Menu().dorinView->listDorin[0]));
}

TEST_F(Mine, TheBoostRaisesThePowerUntilItEnds) {
    EXPECT_EQ(Menu().totalSuanliLabel->GetText(), "603");
    const int32_t now = QZ::Time::Now();
    // The data come before the event, so that whoever hears it already finds the buff's times
    // there.
    DataLookupsCache::Instance().CacheData("player.currentBuff", Table{{"startTime", now}, {"expireTime", now + 3600}});
    EventManager::Raise(ActivateBuffEvent{.StartTS = now, .EndTS = now + 3600});
    EXPECT_EQ(Menu().totalSuanliLabel->GetText(), "721");
    EXPECT_TRUE(Menu().CDBarCtrl->Container->IsActive());
    // One second after the end. A single frame must then be enough to take back the power and hide
    // the countdown.
    QZ::Time::SetNow(now + 3601);
    RunFrame(kFrame);
    EXPECT_EQ(Menu().totalSuanliLabel->GetText(), "603");
    EXPECT_FALSE(Menu().CDBarCtrl->Container->IsActive());
}

TEST_F(Mine, TheMenuFollowsAChangeOfLanguage) {
    user.Click("Right/OnSettingClick");
    user.Wait(1);
    user.Click("OnPopUserAreaRecordBtnClick");
    user.Wait(0.5f);
    user.Click("box/1");
    // The player leaves while the texts are still loading.
    MineUtil::CloseIfOpen("JQSettingUI");
    // Looks the label up at each call, so the wait below sees the current text.
    const auto textAt = [](const char* path) {
        return Menu().GetSceneObject().FindPath(path)->Get<Label>()->GetText();
    };
    PlayUntil([&] { return textAt("Left/OnCenterTouch/Label") == "任务"; });
    EXPECT_EQ(textAt("Top/MineLevel"), "5级矿场");
    // The chat preview gets one more frame than the other labels to follow the new language.
    RunFrame(kFrame);
    EXPECT_EQ(Menu().GetSceneObject().GetBelow<MainMenuChatItem>()->previewLabel->GetText(), "点击聊天");
}

TEST_F(Mine, AShieldIsBoughtAfterAQuestion) {
    user.Click("Left/OnBuyProFuncClick");
    user.Wait(1);
    user.Click("OK");
    // The label is empty without a shield, so its text shows that the purchase has gone through
    // and the cash can be read.
    PlayUntil([] { return !Menu().ProtectTimeLabel->GetText().empty(); });
    EXPECT_EQ(MineUtil::Read<int32_t>("res.cash.v"), 840);
}

TEST_F(Mine, AVisitorSeesTheFriendsMinersAndSteals) {
    // Too large for 32 bits: cut to int32_t, the id would become 705032715, and the check of tuid
    // below would fail.
    constexpr int64_t kFriend = 5'000'000'011;
    const double before = Balance();
    WaitForWorker(501);
    Visit(kFriend);
    WaitForWorker(901);
    EXPECT_FALSE(Workers().contains(501));

    Tap(*Menu().visitDorinView, 1);
    PlayUntil([] { return !Menu().visitDorinView->listDorin[1]->IsShown(); });
    EXPECT_DOUBLE_EQ(Balance(), before + 2.5);
    const auto thefts = TakeFields("/miner/stealMine");
    ASSERT_EQ(thefts.size(), 1u);
    EXPECT_EQ(QZ::Dot::Long("tuid", thefts[0], 0), kFriend);
    // The coin at index 1 has the id 2.
    EXPECT_EQ(QZ::Dot::Integer("did", thefts[0], 0), 2);

    user.Click("JQMinerVisitPlayerView(Clone)/Bottom/backButton");
    WaitForWorker(501);
    EXPECT_FALSE(Workers().contains(901));
    // The friend's coins must not stay behind over the player's own mine.
    EXPECT_EQ(Menu().visitDorinView->GetShowCoinNum(), 0);
}

TEST_F(Mine, AVisitFromTheHeroesScreensShowsTheMineAndLeadsBack) {
    HudLoadManager::UseSubstitutes(true);
    GlobalMenuManager::Instance()->Open("ZVDungeonView");
    PlayUntil([] { return FindShownView("ZVDungeonView") != nullptr; });
    JQMineRoadDataManager::Instance().VisitPlayerMine(11);
    PlayUntil([] { return FindShownView("JQMinerVisitPlayerView") && FindShownView("JQMainMenu"); });
    EXPECT_FALSE(FindShownView("ZVDungeonView"));
    user.Click("JQMinerVisitPlayerView(Clone)/Bottom/backButton");
    // The way back ends at the heroes' ZVMainMenuHud, with the mine's menu closed again, not at
    // the dungeon screen from which the visit began.
    PlayUntil([] { return FindShownView("ZVMainMenuHud") && !FindShownView("JQMainMenu"); });
}

TEST_F(Mine, AFailedTheftLeavesTheCoinAndACollectedOneFades) {
    Visit(11);
    const auto& coins = Menu().visitDorinView->listDorin;
    // This refusal means that the coin is already gone, so it fades without a gain.
    game.Answer("/miner/stealMine", Refusal("stealMine:produce hs been received"));
    Tap(*Menu().visitDorinView, 0);
    PlayUntil([&] { return !coins[0]->IsShown(); });

    game.Answer("/miner/stealMine", Refusal("^The mine has caved in"));
    Tap(*Menu().visitDorinView, 2);
    // The other refusal says nothing about the coin, so it must stay and become touchable again.
    EXPECT_FALSE(coins[2]->IsLeaving());
    PlayUntil([&] { return IsTouchable(*coins[2]); });
    // Only the second refusal may be logged. The first is an expected case and must leave no
    // error.
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("caved in")));
}

TEST_F(Mine, ATheftFromTheOwnMineLightsTheChatAndIsNotFetchedAgain) {
    game.Push("JQVisitDorinLogic", "stealed",
              Table{{"stealMineData", Table{{"stealTime", 1700}, {"stealerName", "Odo"}}}});
    PlayUntil([] { return Menu().ChatPointTran->IsActive(); });
    JQVisitDorinLogic::Instance().RequestStealMinerHistory();
    std::vector<Table> asked;
    // TakeFields hands over each request only once, so the first find is kept in asked and the
    // question isn't repeated.
    PlayUntil([&] { return !asked.empty() || !(asked = TakeFields("/miner/getStealMineHistory")).empty(); });
    // The request starts from the time of the pushed theft, 1700, so the server needs to send only
    // what came later.
    EXPECT_EQ(QZ::Dot::Long("lastTime", asked.at(0), 0), 1700);
}

}  // namespace
}  // namespace game
