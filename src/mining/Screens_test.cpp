/*
 * Drives the mine's screens as a player would, against a practice server, and checks what is sent,
 * what the labels show and what ends up in the player's data. A test usually opens a screen with
 * Enter(), clicks through it with Press() and compares the list from TakeRequests(). Enter() and
 * Press() return only after the replies have arrived, so a test that needs two actions before the
 * first reply calls the handlers directly. Taking the requests empties their list, so the place of
 * that call decides which clicks a check covers.
 */
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Time.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/common/MainMenuState.h"
#include "features/guide/GuideNodeManager.h"
#include "gamedata/templates/constants/GameConfigTemplateManager.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "mining/coins/JQUGoldLogic.h"
#include "mining/coins/JQUGoldModel.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/field/screens/JQMineFieldController.h"
#include "mining/menu/JQActivityController.h"
#include "mining/menu/JQMainMenuController.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/miners/JQMinerEquipmentController.h"
#include "mining/miners/screens/JQMinerInfoController.h"
#include "mining/miners/screens/JQMinerTakeTheFieldController.h"
#include "mining/ranks/JQRankListController.h"
#include "mining/tasks/JQTaskListItem.h"
#include "mining/tasks/JQTaskUIController.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using MineUtil::Read;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;

class MineScreens : public GameTest {
protected:
    MineScreens() : GameTest(AllManagers()) {}

    // Changes only the keys in the JSON. Tests rely on this to alter one value, such as the cash,
    // and keep the rest of the player's data.
    static void Merge(std::string_view json) { DataLookupsCache::Instance().CacheData(QZ::JSON::Parse(json)); }
    // Builds the reply of a server that turns a request down. It is marked as neither fatal nor
    // worth a retry, so the game is expected to carry on.
    static Table Refusal(const char* error) { return {{"@error", error}, {"fatal", false}, {"retry", false}}; }

    /// Waits until the server has answered all requests and no panel is moving.
    void Settle() {
        // The half second lets panels come to rest, but the game may send new requests meanwhile.
        // The loop therefore repeats until a wait ends with nothing pending.
        do {
            RunFramesUntil(practice::GameServer::IsIdle);
            user.Wait(0.5f);
        } while (!practice::GameServer::IsIdle());
    }
    template <class Screen>
    Screen& Enter(const std::string& view, const Value& param = {}) {
        const Ref<Screen> screen = &Open<Screen>(view, param);
        Settle();
        // Opening a screen sends requests of its own. Dropping them here lets the next
        // TakeRequests() list only what the test has caused.
        game.TakeRequests();
        return *screen;
    }
    // Settles after each click, because the next path may belong to a panel that the previous
    // click has opened.
    void Press(std::initializer_list<const char*> paths) {
        for (const char* path : paths) {
            user.Click(path);
            Settle();
        }
    }
    /// Lists the requests since the last call, each with the values of these fields, such as "/miner/minerLeaving 0 1".
    std::vector<std::string> TakeRequests(std::initializer_list<const char*> fields = {}) {
        std::vector<std::string> lines;
        for (const auto& request : game.TakeRequests()) {
            std::string& line = lines.emplace_back(request.path);
            for (const char* field : fields) {
                // A field that the request lacks leaves no gap in the line, so a missing value
                // makes the line shorter.
                if (request.data.Contains(field)) line += " " + request.data[field].ToText();
            }
        }
        return lines;
    }
    JQMinerTakeTheFieldController& EnterMiners() { return Enter<JQMinerTakeTheFieldController>("JQMinerUIView"); }
};

// Miner 505 takes position 2 of road 0, which fills the road. The next idle miner is then turned
// down by the game itself: a floating text appears and no request is sent.
TEST_F(MineScreens, AnIdleMinerGoesToTheNextPositionUntilTheRoadIsFull) {
    EnterMiners();
    Press({"Idle/0/cellCtrls/0", "Marker/MinerEnterBtn"});
    EXPECT_THAT(TakeRequests({"mid", "roadNumber", "position"}), ElementsAre("/miner/minerEntering 505 0 2"));

    Press({"Idle/0/cellCtrls/0", "Marker/MinerEnterBtn"});
    EXPECT_THAT(TakeRequests(), IsEmpty());
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("There is no free position on this road."));

    // Leaving needs the other side of the mine first. Miner 504 stands on road 1 at position 1 and
    // must count as free once the server has confirmed.
    Press({"West", "Road/1", "Marker/MinerLeaveBtn"});
    EXPECT_THAT(TakeRequests({"roadNumber", "position"}), ElementsAre("/miner/minerLeaving 1 1"));
    EXPECT_TRUE(JQMineRoadDataManager::Instance().IsMinerFree(504));
}

// The handlers are called directly because Press() would wait for the first reply, and the second
// tap would then be a valid new one. Both calls fall into the same wait, so just one request may
// go out.
TEST_F(MineScreens, ASecondTapSendsNothingWhileTheFirstWaits) {
    auto& miners = EnterMiners();
    Press({"Idle/0/cellCtrls/0"});
    miners.OnMinerEnterBtnClick();
    miners.OnMinerEnterBtnClick();
    Settle();
    EXPECT_THAT(TakeRequests({"mid"}), ElementsAre("/miner/minerEntering 505"));

    Enter<JQTaskUIController>("JQTaskUI");
    auto& task = *user.Find("Tasks/0/Task").Get<JQTaskListItem>();
    task.OnCompleteBtnClick();
    task.OnCompleteBtnClick();
    Settle();
    EXPECT_THAT(TakeRequests({"task_id"}), ElementsAre("/kqrtasks/completeHM 3001"));
}

// The miner reaches level 8 of 8, where only a new title helps; the title raises the limit to 12.
// Both steps are paid from the same cash: 860 - 18 - 80 leaves 762.
TEST_F(MineScreens, AMinerGainsALevelAndThenATitle) {
    auto& screen = EnterMiners();
    Press({"Road/0", "Marker/OnMinerInfoBtnClick", "Panel3/box/uplevelBtn"});
    // The button becomes active some time after the reply, so settling alone is not enough before
    // it is pressed.
    user.WaitUntil([&] { return screen.uplevelView->upgradeBtn->IsActive(); });
    EXPECT_EQ(screen.uplevelView->sheet->LevelLabel->GetText(), "8/8");
    user.Wait(0.5f);
    Press({"Panel3/box/upgradeBtn"});
    user.WaitUntil([&] { return screen.upgradeView->OKBtn->IsActive(); });
    EXPECT_EQ(screen.upgradeView->levelTitle->GetText(), "8/12");
    // Other requests may be sent between the two steps, so the list is only required to contain
    // these.
    EXPECT_THAT(TakeRequests({"mid"}), IsSupersetOf({"/miner/minerLevelUp 501", "/miner/minerUpgrade 501"}));
    EXPECT_EQ(Read<int32_t>("res.cash.v"), 860 - 18 - 80);
}

TEST_F(MineScreens, OnlyUnlockedGearThatLacksChargeIsCharged) {
    auto& panel = *EnterMiners().uplevelView;
    Press({"Road/0", "Marker/OnMinerInfoBtnClick"});
    game.TakeRequests();
    // Gear2 is still locked and must not ask for a fee. The single fee request in the list below
    // therefore belongs to Gear1.
    Press({"Gear2", "Gear1"});
    EXPECT_EQ(panel.ChargeLabel->GetText(), "2.40");
    // The first charge fills the gear. Choosing it again and charging once more must end in a
    // floating text, with neither a second fee request nor a second charge.
    Press({"OnEquipmentCharge", "Gear1", "OnEquipmentCharge"});
    EXPECT_THAT(TakeRequests({"mid", "name"}),
                ElementsAre("/miner/calcChargeFee 501 yifu", "/miner/equipmentCharge 501 yifu"));
    EXPECT_THAT(TakeFloatingTexts(), Contains("Already fully charged."));
}

TEST_F(MineScreens, GearIsNotChargedBeforeItsFeeIsShown) {
    auto& panel = *EnterMiners().uplevelView;
    Press({"Road/0", "Marker/OnMinerInfoBtnClick"});
    game.TakeRequests();
    // Both calls run before the fee can arrive. The charge must be dropped, as the player would
    // otherwise pay an amount that was never displayed.
    panel.sheet->OnGearClick(1);
    panel.OnEquipmentCharge();
    Settle();
    EXPECT_THAT(TakeRequests(), ElementsAre("/miner/calcChargeFee"));
}

// When the server refuses to quote, the panel must stay closed instead of offering a charge
// without a price. Reported errors must carry the server's own text.
TEST_F(MineScreens, AFeeThatIsNotKnownIsNotOffered) {
    auto& screen = EnterMiners();
    game.Answer("/miner/calcChargeFee", Refusal("^No quote"));
    Press({"ChargeAll"});
    EXPECT_FALSE(screen.chargePanel->IsOpen());
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("No quote")));
}

TEST_F(MineScreens, WithoutCashOnlyTheGuidesMinerIsBought) {
    auto& screen = EnterMiners();
    // With 49 cash a miner cannot be paid for, so a purchase that succeeds below can only be the
    // free one of the guide.
    Merge(R"({"res": {"cash": {"v": 49}}})");
    GuideNodeManager::Instance().IsGuideBuyMiner = true;
    // The first attempt is refused to show that a failure does not use up the free purchase: the
    // flag must still be set afterwards.
    game.Answer("/miner/getMiner", Refusal("EquipmentCharge:no miner info"));
    Press({"Buy", "Panel1/box/OnBuyBtnClick"});
    EXPECT_EQ(TakeFloatingTexts().size(), 1u);
    EXPECT_TRUE(GuideNodeManager::Instance().IsGuideBuyMiner) << "The next press must be free, too.";
    game.Answer("/miner/getMiner", Table{{"miners", Table{{"508", Table{{"id", 508}}}}}});
    game.TakeRequests();
    Press({"Panel1/box/OnBuyBtnClick"});
    user.WaitUntil([&] { return screen.minerShow->IsOpen(); });
    Settle();
    // The free purchase is spent by now and the cash is too low, so this press sends nothing. The
    // one request in the list comes from the purchase before it, which added miner 508 as the
    // eighth.
    Press({"OnBuyAgainClick"});
    EXPECT_THAT(TakeRequests(), ElementsAre("/miner/getMiner"));
    EXPECT_EQ(JQMinerDataManager::Instance().GetAllMinerIdList().size(), 8u);
}

// The miner belongs to another player, so its record comes from the server and is held only while
// the screen is filled. The holder must be empty again once the screen is open, or a later screen
// could show this miner.
TEST_F(MineScreens, AMarketMinerIsDressedFromItsRecordWhichIsThenGone) {
    game.Answer("/miner/getMinerInfoById",
                Table{{"minerInfo", Table{{"id", 77}, {"owner", 12}, {"title", 1}, {"part", Table{{"Hat", 3}}}}}});
    const Table offer{{"mid", 77}, {"salePrice", 1281}};
    game.Answer("/miner/getTalentMarketData", {{"talentsMarket", Table{{"list", List{offer}}}}});
    auto& screen = Enter<JQMinerInfoController>("JQMarketMinerInfoView", Table{{"minerId", 77}, {"buyPrice", 1281}});
    EXPECT_FALSE(JQMinerEquipmentController::TempMinerDataForShowInfo());
    // This miner has no power, so it earns nothing.
    EXPECT_EQ(screen.RecordWeakLabel->GetText(), "A long time");
    // The price of 1281 exceeds the player's cash, so the purchase ends with a floating text.
    Press({"BuyBtn"});
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Not enough cash."));
}

// The miner is a copy made before the global data changes. The result still changes, which shows
// that PaybackDays() reads the price and the global power at each call. Either one being zero
// gives nullopt, not a huge number or a division by zero.
TEST_F(MineScreens, WithoutAPriceOrAGlobalPowerAMinerNeverPaysForItself) {
    const JQMinerData miner = *JQMinerDataManager::GetMinerDataById(503);
    EXPECT_EQ(miner.PaybackDays(), 21);
    for (const char* figures :
         {R"({"diamondPrice": 0, "globalPower": 9})", R"({"diamondPrice": 1, "globalPower": 0})"}) {
        Merge(std::string(R"({"globalData": )") + figures + "}");
        EXPECT_EQ(miner.PaybackDays(), std::nullopt) << figures;
    }
}

TEST_F(MineScreens, TheMineGrowsOnlyWhenTheServerAgrees) {
    const Ref<JQMineFieldController> screen = &Enter<JQMineFieldController>("JQMineFieldView");
    Press({"OnMineUplevelBtnClick", "UplevelBtn"});
    // Met conditions are green and open ones white. With 4 of 5 miners at work, the press above
    // must leave the mine as it is.
    EXPECT_EQ(screen->panel1_UplevelView->conditionsLabel->GetText(),
              "[00ff00]Own miners: 5/5\n\n[ffffff]Miners at work: 4/5");
    EXPECT_FALSE(GetMainMenuState().isMineUplevel);

    // Sends the fifth miner to work without the miner screen, which meets the last condition while
    // this screen stays open.
    JQMineRoadDataManager::Instance().MinerEntering(505, 0, 2);
    Settle();
    Press({"UplevelBtn"});
    EXPECT_TRUE(GetMainMenuState().isMineUplevel);
    EXPECT_EQ(Read<int32_t>("player.level"), 6);
    // The screen closes itself after the upgrade, so the reference has become empty.
    EXPECT_FALSE(screen);
}

TEST_F(MineScreens, TheReportFetchesOnlyTheDaysThatItLacks) {
    Enter<JQMineFieldController>("JQMineFieldView");
    // Days are counted relative to today, which is read once so that all expected lines share the
    // same base.
    const auto days = [today = QZ::Time::GetDaysFromY2K()](int first, int last) {
        return Format("/miner/getDailyStatistics {0} {1}", today + first, today + last);
    };
    // Opening the report loads days -7 to 0. Stepping back needs day -8 as well, and returning to
    // today fetches today again, since its figures still grow. The last step back finds all its
    // days loaded.
    Press({"OnMineReportBtnClick", "NextDay", "PrevDay", "NextDay", "PrevDay"});
    EXPECT_THAT(TakeRequests({"start", "end"}), ElementsAre(days(-7, 0), days(-8, -8), days(0, 0)));

    // The first figure is compared with the second, which is the base: (150 - 200) / 200 is -25%,
    // and (200 - 150) / 150 is +33.33%. A first figure of zero is shown as no change, not as
    // -100%.
    EXPECT_EQ(JQMineFieldReportView::DescribeChange(150, 200), "-50[ff0000](-25.00%)[-]");
    EXPECT_EQ(JQMineFieldReportView::DescribeChange(200, 150), "50[00ff00](+33.33%)[-]");
    EXPECT_EQ(JQMineFieldReportView::DescribeChange(0, 150), "0([00ff00]0%[-])");
}

TEST_F(MineScreens, UnloadedGoldIsAddedAtOnceAndLaterBookedByTheServer) {
    const auto gold = [] { return Read<double>("res.gold.v"); };
    GetMainMenuState().PopupActivity = true;
    Enter<JQMainMenuController>("JQMainMenu");
    JQUGoldLogic::Instance().Open();
    Merge(R"({"miners": {"501": {"power": {"gold": 10}}}})");
    ChargeEven::RefreshTotalSuanli()();
    user.Wait(2);
    const double before = gold();
    // The gold must rise from this event alone, before the server has booked anything.
    EventManager::Raise(OnUnloadEndEvent{.MinerId = 501});
    user.WaitUntil([&] { return gold() > before; });

    game.Answer("/miner/collectGold", Table{{"gold", 20000}});
    RunFrame(600);
    // The server's figure replaces the local estimate. Adding it instead would end above 20000,
    // and the wait would never finish.
    RunFramesUntil([&] { return gold() == 20000; });
}

// No screen is open and no event is raised here, so the model has to notice the change in the data
// by itself.
TEST_F(MineScreens, TheTotalPowerFollowsTheMinersData) {
    auto& model = JQUGoldModel::GetInstance();
    JQUGoldLogic::Instance().Open();
    const double before = model.TotalSuanli();
    // Like the reply to a charge that arrives after the miner screen was closed.
    Merge(R"({"miners": {"501": {"power": {"diamond": 5000}}}})");
    RunFramesUntil([&] { return model.TotalSuanli() > before + 1000; });
}

TEST_F(MineScreens, TheChartRunsThroughItsPoints) {
    auto& chart = SceneObject::Create("chart").Add<NodeDrawLineHelper>();
    Ref<Texture> picture;
    chart.Set(100, 100, 2, {{0, 0}, {50, 100}, {100, 0}}, [&](Texture* drawn) { picture = drawn; });
    // At 512 pixels for 100 units, pixel (128, 256) is the point (25, 50), halfway up the first
    // line, and (384, 256) is its mirror image on the second. Pixel (256, 256) lies below the
    // peak, where the picture must stay transparent.
    EXPECT_EQ(picture->GetPixel(128, 256), Colour::white);
    EXPECT_EQ(picture->GetPixel(384, 256), Colour::white);
    EXPECT_EQ(picture->GetPixel(256, 256).a, 0);
}

// Claiming the task saves up 4 hours, and activating the boost spends them all at once. With 0
// hours left, the same two presses must not reach the server.
TEST_F(MineScreens, AClaimedTaskBanksHoursWhichBecomeABoost) {
    auto& screen = Enter<JQTaskUIController>("JQTaskUI");
    Press({"Tasks/0/Task/State/Claim"});
    EXPECT_THAT(TakeRequests({"task_id"}), ElementsAre("/kqrtasks/completeHM 3001"));
    EXPECT_EQ(screen.GainTimeLabel->GetText(), "Boost saved up: 4 h");
    Press({"OnActivateGainBtnClick", "OnSureBtnClick"});
    EXPECT_EQ(screen.GainTimeLabel->GetText(), "Boost saved up: 0 h");
    game.TakeRequests();
    Press({"OnActivateGainBtnClick", "OnSureBtnClick"});
    EXPECT_THAT(TakeRequests(), IsEmpty());
}

TEST_F(MineScreens, EachRankIsFetchedWhenItsTabIsChosen) {
    auto& screen = Enter<JQRankListController>("JQRankList");
    EXPECT_EQ(screen.MyRankLabel->GetText(), "My place: 8");
    // The first tab is already loaded and the second press on the other tab repeats a choice, so
    // only one of the three presses sends a request.
    Press({"RankListRequire_Suanli", "RankListRequire_InviteRank", "RankListRequire_InviteRank"});
    EXPECT_THAT(TakeRequests({"start", "end"}), ElementsAre("/leaderboards/rank_personal_share 0 99"));
    EXPECT_EQ(screen.MyRankLabel->GetText(), "Not in the top 100");

    // The reply for the first tab arrives after the player has selected the other tab again.
    screen.RankListRequire_Suanli();
    screen.RankListRequire_InviteRank();
    Settle();
    EXPECT_FALSE(screen.IsSuanliRank());
}

TEST_F(MineScreens, TheArrowsOfTheActivitiesEndWithThePages) {
    DeliverTables("GameConfig", R"({"activity": [{"id": "a", "title": "A", "b_show": 1, "language": "English"},
                                                 {"id": "b", "title": "B", "b_show": 1, "language": "English"}]})");
    auto& screen = Enter<JQActivityController>("JQActivityUI");
    EXPECT_FALSE(screen.leftBtn->IsActive());
    Press({"rightBtn"});
    // Gives the pages time to finish sliding, since the position is checked below.
    user.Wait(2);
    EXPECT_TRUE(screen.leftBtn->IsActive());
    EXPECT_FALSE(screen.rightBtn->IsActive());
    // The second page must have come to rest at the centre, with x close to 0.
    EXPECT_NEAR(screen.Item->GetSceneObject().GetParent()->GetChildren()[1]->GetPosition().x, 0, 0.01);
}

}  // namespace
}  // namespace game
