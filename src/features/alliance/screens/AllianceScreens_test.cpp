/*
 * Drives the alliance's screens against a simulated game server and checks what they send, what
 * they show and what they change in the data. A test puts a screen on the stack, lets the opening
 * traffic settle, acts as the player through clicks, typing or drags, and then compares the
 * recorded requests, the floating texts and the managers' state. Failures, delays and answers are
 * set per path before the action that triggers the request. The tours at the end prepare the state
 * and the parameter each screen needs, open it, and name the buttons to be left alone.
 */
#include "features/alliance/AllianceDungeon.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceRaceBattle.h"
#include "features/alliance/screens/escort/AllianceEscortHudController.h"
#include "features/alliance/screens/hall/AllianceHudUI.h"
#include "features/alliance/testing/AllianceTest.h"
#include "features/welfare/WelfareManager.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

namespace {

using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// The call also changes the race battle's state, so it belongs directly before the hall is opened.
Table HallTab(AllianceHudUI::eAllianceHudTab tab) {
    // Prevents the prompt to apply for the race battle, which would cover the hall.
    RaceBattle().BattleInfo->IsHaveCancelApply = true;
    return {{"tab", tab}};
}

// Looks the member up when called, so the uid has to be among the loaded members, such as 11, 12
// or 13 in the calls below.
Table MemberPopup(int64_t uid) {
    return {{"member", Alliance().DetailMembers->Find(uid)}, {"pos", Value::Of(Vec2(500, 700))}};
}

// The winning entry is fixed at index 5, counted from 0, so the list needs at least six prizes. Of
// 3001, 3002, 3003, 3004, 3001, 3002, the wheel stops at the last one.
Table Wheel(const List& prizes, bool isBuff) {
    return {{"itemDatas", prizes}, {"gotIndex", 5}, {"isBuff", isBuff}};
}

// Changes only the local state and sends no request, unlike the manager's method of the same name,
// after which the founding test waits for replies.
void LeaveAlliance() {
    Alliance().Account->State = eAllianceState::None;
}

// Takes the scene from the dungeon's data by its name, for the screens that show a single scene.
Value Scene(const std::string& name) {
    return Dungeon().CopyInfo->Find(name);
}

class AllianceScreensTest : public AllianceTest {
protected:
    // Waits until the opening requests are answered and then discards their record, so that a
    // later TakeFields or TakePaths finds only what the test itself has caused.
    void Show(const std::string& view, const Value& param = {}) {
        OpenView(view, param);
        AwaitReplies();
        game.TakeRequests();
    }
    // A screen that was never created and one that is closed both count as not shown.
    static bool IsShown(const std::string& view) {
        const UIController* screen = GlobalMenuManager::Instance()->GetMenu(view);
        return screen && screen->IsOpen();
    }
    // Takes the screen from the application to the stage where members can be moved. The clock
    // first goes 10 seconds ahead for the entry and then another 55 for the adjustment. The two
    // frames at the end are needed because the screen notices the new stage only in its frame
    // update.
    void OpenFieldForAdjusting() {
        battle.BattleApply();
        AwaitReplies();
        Time::SetNow(Time::Now() + 10);
        Show("AllianceBattleResultUI", "manual");
        EXPECT_TRUE(battle.BattleInfo->IsHaveEnterField);
        Time::SetNow(Time::Now() + 55);
        RunFrames(2, 0.1f);
    }
    /// Drags the member at the first position of the field "shui" to the empty third position of the field "huo".
    void DragMira() { user.DragOnto("Fields/0/Places/Slot0/ItemTList", "Fields/1/Places/Slot2/ItemTList"); }
    // Each accepts an empty list, so the first condition is what demands that an error was
    // reported at all.
    void ExpectFailedRequest() { EXPECT_THAT(TakeErrors(), AllOf(Not(IsEmpty()), Each(HasSubstr("failed")))); }
};

// The typed 7500 must become a donation of 6000 worth 20 points, and the label shows these points
// before anything is sent. The second part refuses a donation, and the third enters text that is
// not a plain number.
TEST_F(AllianceScreensTest, DonationIsRoundedToUnitsAndThankedForAfterTheReply) {
    Show("AllianceHudUI", HallTab(AllianceHudUI::eAllianceHudTab::Donate));
    auto& hall = *GlobalMenuManager::Instance()->GetMenu<AllianceHudUI>("AllianceHudUI");
    hall.donateGoldInput->SetValue("7500");
    EXPECT_EQ(hall.donateDegreeToIncLabel->GetText(), "+20");
    hall.OnDonateGoldClick();
    // Checked before the reply is in, so thanks given already on the click would fail here.
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());
    EXPECT_THAT(TakeFields("/alliances/detail/donate", {"aid", "gold", "hc"}), ElementsAre("[17,6000,0]"));
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Thank you for your donation!"));
    EXPECT_EQ(BalanceResourceUtil::GetUserGold(), 6500);
    EXPECT_EQ(hall.donateTodayGold->GetText(), "6 000");

    // After a refusal the points stay at 360 and no thanks appear; only the error is reported.
    game.Fail("/alliances/detail/donate", "no");
    hall.donateGoldInput->SetValue("3000");
    hall.OnDonateGoldClick();
    AwaitReplies();
    ExpectFailedRequest();
    EXPECT_EQ(alliance.Account->DonateDegree, 360);
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());

    // Drops the refused donation from the record, as the last check expects no donation request at
    // all.
    game.TakeRequests();
    hall.donateGoldInput->SetValue("300,0");
    hall.OnDonateGoldClick();
    EXPECT_THAT(TakeFields("/alliances/detail/donate", {}), IsEmpty());
}

TEST_F(AllianceScreensTest, ADoubleTapHitsNothingThatTakesThePlaceOfTheFirst) {
    // Returns the paths that two quick taps at one position have requested. A lambda is used
    // because it needs the fixture's members.
    const auto tapTwice = [&](const char* view, const char* button) {
        Show(view);
        // Both taps are at the same position, even if the first one replaces the button.
        const Vec2 place = UIRoot::ToPixels(TestUser::Find(button).GetPosition());
        // Pressing and releasing take one frame of 0.05 seconds each, so both taps are over within
        // 0.2 seconds.
        for (int tap = 0; tap < 2; ++tap) {
            GetInput().PressFinger(0, place);
            RunFrame(0.05f);
            GetInput().Release(0);
            RunFrame(0.05f);
        }
        AwaitReplies();
        std::vector<std::string> paths = game.TakePaths();
        // Requests for details may accompany an action. Without them, exactly one path must remain
        // for the two taps.
        std::erase_if(paths, [](const std::string& path) { return path.find("/detail") != path.npos; });
        return paths;
    };
    // If the rejected row disappears, the next applicant may move under the finger, and the second
    // tap must not reject that one too.
    EXPECT_THAT(tapTwice("AllianceAppliesUI", "scroll/0/OnRejectButtonClick"), ElementsAre("/alliances/apply/reject"));
    EXPECT_THAT(tapTwice("AllianceLevelUpUI", "OnLevelUpButtonClick"), ElementsAre("/alliances/levelup"));
    // Leaves only now, because the two cases above act from within the alliance.
    LeaveAlliance();
    EXPECT_THAT(tapTwice("AllianceListUI", "scroll/2/applyButton"), ElementsAre("/alliances/apply"));
}

// The reply arrives when the screen that asked for it is closed, so the message must not depend on
// that screen still being open.
TEST_F(AllianceScreensTest, ASuccessIsToldAlthoughThePlayerHasGoneBack) {
    const struct {
        const char* view;
        Value param;
        const char* button;
        const char* path;
    } cases[] = {
        {"AllianceSkillUI", {}, "SkillItems/0/LearnBtn", "/alliances/learnSkill"},
        {"AllianceMonthCardUI", alliance.DetailMembers->Find(12), "OnSureBtnClick", "/alliances/giveMonthCard"},
        {"AllianceCopyUnlockUI", Table{{"data", Scene("Alliance_3")}}, "OnUnlockBtnClick", "/allianceCampaign/unlock"},
    };
    for (const auto& [view, param, button, path] : cases) {
        Show(view, param);
        // The delay has to be set before the click. It keeps the reply away until CloseMenu has
        // run.
        game.Delay(path, std::chrono::milliseconds(300));
        user.Click(button);
        GlobalMenuManager::Instance()->CloseMenu(view);
        AwaitReplies();
        EXPECT_THAT(TakeFloatingTexts(), testing::SizeIs(1)) << view;
    }
}

// Three screens lie on top of each other, and the push has to close all of them, not just the
// topmost.
TEST_F(AllianceScreensTest, BeingThrownOutClosesTheScreens) {
    Show("AllianceHudUI", HallTab(AllianceHudUI::eAllianceHudTab::Activity));
    Show("AllianceCopyHudUI");
    Show("AllianceSkillUI");
    game.Push("AlliancesManager", "kick", Json(R"({"alliance": {"account": {"state": 3, "aid": 0}}})"));
    // The push is not handled at once, so frames run until the player no longer counts as a
    // member. The replies that follow are awaited before the screens are checked.
    RunFramesUntil([] { return !AllianceUtil::IsJoinedAlliance(); });
    AwaitReplies();
    for (const char* view : {"AllianceHudUI", "AllianceCopyHudUI", "AllianceSkillUI"})
        EXPECT_FALSE(IsShown(view)) << view;
}

// Starts by really leaving the alliance, so the founder ends up as the only member of the new one.
// The list has to be gone afterwards, or the player would return to it from the hall.
TEST_F(AllianceScreensTest, FoundingLeadsFromTheListToTheHall) {
    alliance.LeaveAlliance();
    AwaitReplies();
    AllianceUtil::OpenHud();
    AwaitReplies();
    Show("AllianceCreateUI");
    user.Type("input", "Foxglove");
    user.Click("AllianceCreateUI(Clone)/OnCreateButtonClick");
    // No icon was chosen, so the request carries the icon id 0.
    EXPECT_THAT(TakeFields("/alliances/create", {"name", "iconID"}), ElementsAre(R"(["Foxglove",0])"));
    EXPECT_TRUE(IsShown("AllianceHudUI"));
    EXPECT_FALSE(IsShown("AllianceListUI"));
    EXPECT_EQ(alliance.DetailMembers->Members.size(), 1u);
}

// Each case names a button, its request and a value that the request should change. The value has
// to stay the same after the click and after a refusal, and may change only when the server
// agrees.
TEST_F(AllianceScreensTest, NothingChangesBeforeTheServerHasAgreed) {
    const struct {
        const char* view;
        const char* button;
        const char* path;
        std::function<int64_t()> read;
    } cases[] = {
        {"AllianceLevelUpUI", "OnLevelUpButtonClick", "/alliances/levelup", [&] { return alliance.Detail->Level; }},
        {"AllianceTechnologyUpUI", "OnTechnologyUpButtonClick", "/alliances/techLevelUp",
         [&] { return alliance.Detail->TechnologyLevel; }},
        {"AllianceAppliesUI", "scroll/0/OnAcceptButtonClick", "/alliances/apply/accept",
         [&] { return std::ssize(alliance.DetailApplies->DetailApplies); }},
        {"AllianceAppliesUI", "scroll/0/OnRejectButtonClick", "/alliances/apply/reject",
         [&] { return std::ssize(alliance.DetailApplies->DetailApplies); }},
        {"AllianceListUI", "scroll/2/applyButton", "/alliances/apply",
         [&] { return std::ssize(alliance.AccountApplies->AccountApplies); }},
    };
    // A refusal fetches the list again, which would drop the two applications below.
    game.Answer("/alliances/apply/list", Table());
    for (const auto& [view, button, path, read] : cases) {
        // Puts the two applications in place before every round, since accepting or rejecting
        // takes one away and the next case needs a first row again.
        Merge(R"({"alliance": {"detailApplies": {"70": {"name": "Ash"}, "71": {"name": "Birk"}}}})");
        // The list is for players without an alliance. Its case stands last, so leaving does not
        // disturb the others.
        if (std::string_view(view) == "AllianceListUI") LeaveAlliance();
        Show(view);
        const int64_t before = read();
        game.Fail(path, "no");
        user.Click(button);
        // Read once while the request is under way and again after the refusal, which catches both
        // a change made too early and one made in spite of the error.
        EXPECT_EQ(read(), before) << path;
        AwaitReplies();
        ExpectFailedRequest();
        EXPECT_EQ(read(), before) << path;
        user.Click("Accept");

        // The reply may only confirm the request.
        game.Answer(path, Table());
        user.Click(button);
        AwaitReplies();
        EXPECT_NE(read(), before) << path;
        // The applications screen occurs in two cases, so it is closed to be opened afresh with
        // the data of the next round.
        GlobalMenuManager::Instance()->CloseMenu(view);
    }
}

// Both members end up with the rank "admin", yet 13 is raised to it and 11 is lowered to it. The
// path therefore follows from the direction of the change and not from the new rank.
TEST_F(AllianceScreensTest, RoleChangesUseAppointOrDegrade) {
    for (const auto& [uid, path] : {std::pair(13, "/alliances/member/appoint"), {11, "/alliances/member/degrade"}}) {
        Show("AllianceMemberAdminPopupUI", MemberPopup(uid));
        user.Click("OnChangeRoleButtonClick");
        // Gives the choice of roles time to appear before its button is clicked.
        RunFrames(2, 0.1f);
        user.Click("AdminBtn");
        EXPECT_THAT(TakeFields(path, {"uid", "rank"}), ElementsAre(Format(R"([{0},"admin"])", uid)));
        EXPECT_TRUE(AllianceUtil::IsOnlyAdmin(uid));
    }
}

// Positions count from 0, so the third one is 2. The uid -1 in the request marks the target as
// empty, while uid 1 is the member being dragged.
TEST_F(AllianceScreensTest, OwnerDragsAMemberOnlyWhileTheFormationIsAdjusted) {
    OpenFieldForAdjusting();
    DragMira();
    EXPECT_THAT(TakeFields("/alliancesBattle/changePosition", {"from", "to"}),
                ElementsAre(R"([{"battleField":"shui","pos":0,"uid":1},{"battleField":"huo","pos":2,"uid":-1}])"));
    EXPECT_EQ(battle.BattleMembers->FieldDic.at("huo").Members[2]->Name, "Mira");
}

// The data with the move arrives before the delayed reply to the move's own request. Exchanging
// the two positions again on that reply would bring the member back from "huo" to "shui".
TEST_F(AllianceScreensTest, AMoveThatTheServerHasAlreadyToldIsNotMadeTwice) {
    OpenFieldForAdjusting();
    game.Delay("/alliancesBattle/changePosition", std::chrono::milliseconds(300));
    DragMira();
    // Nobody has moved yet, as the request is still waiting for its answer.
    EXPECT_FALSE(battle.BattleMembers->FieldDic.at("huo").Members[2]);
    Merge(
        R"({"alliancesBattle": {"battleFields": {"shui": {"playerList": {"0": null}}, "huo": {"playerList": {"2": {"uid": 1}}}}}})");
    AwaitReplies();
    EXPECT_FALSE(battle.BattleMembers->FieldDic.at("shui").Members[0]);
    EXPECT_TRUE(battle.BattleMembers->FieldDic.at("huo").Members[2]);
}

// Only the entry at index 5 is 3002, so the announced text shows that the wheel has used gotIndex.
// The label is clicked twice, but only one announcement may come.
TEST_F(AllianceScreensTest, WheelAnnouncesItsPrizeAndCallsBack) {
    bool hasEnded = false;
    Table wheel = Wheel({3001, 3001, 3001, 3001, 3001, 3002, 3001, 3001}, true);
    wheel.Set("endAction", ValueFunction([&](const std::vector<Value>&) {
                  hasEnded = true;
                  return Value();
              }));
    Show("AllianceLotteryUI", wheel);
    user.Click("SpinLabel");
    user.Click("SpinLabel");
    // At most 200 frames of 0.1 seconds run, so a wheel that never calls back fails the test after
    // 20 seconds of game time instead of hanging it.
    for (int frame = 0; frame < 200 && !hasEnded; ++frame) RunFrame(0.1f);
    EXPECT_TRUE(hasEnded);
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(HasSubstr("Defences are stronger.")));
    EXPECT_FALSE(IsShown("AllianceLotteryUI"));
}

TEST_F(AllianceScreensTest, EscortHallAcceptsTheDrawnCart) {
    Show("ZVAllianceEscortHud");
    auto& hall = *GlobalMenuManager::Instance()->GetMenu<AllianceEscortHudController>("ZVAllianceEscortHud");
    // Draws until the selection has left index 0, so that the id in the request is shown to follow
    // the drawn cart rather than the initial one.
    while (hall.GetSelectedIndex() == 0) {
        hall.OnTransferDartRefreshBtnClick();
        RunFrames(14, 1);
    }
    game.Fail("/escortAndRob/accept", "no");
    hall.OnStartTransferBtnClick();
    EXPECT_THAT(TakeFields("/escortAndRob/accept", {"id"}),
                ElementsAre(Format(R"(["cart{0}"])", hall.GetSelectedIndex())));
    ExpectFailedRequest();
}

// Starts with all managers instead of the alliance's fixture, because the month card is kept by
// the welfare manager.
class LeavingTest : public GameTest {
protected:
    LeavingTest() : GameTest(AllManagers()) {}
};

TEST_F(LeavingTest, WarnsOfLosingTheMonthCard) {
    auto& hall = Open<AllianceHudUI>("AllianceHudUI", HallTab(AllianceHudUI::eAllianceHudTab::Activity));
    RunFramesUntil(practice::GameServer::IsIdle);
    // With 0 days the card runs for another 600 seconds, with 1 day for 86400 + 600 = 87000
    // seconds. The two remaining times must lead to different questions.
    for (const auto& [days, messageId] : {std::pair(0, "901059"), {1, "902141"}}) {
        const Table card{{"expire_time", Time::Now() + days * 86400 + 600}};
        WelfareManager::Instance().EverydayAwardData->OnMerge(Table{{"alli_monthly_vip", card}});
        Alliance().Detail->OwnerUid = 0;
        hall.OnExitAllianceBtnClick();
        RunFrames(5, 0.1f);
        const auto* question = ui.GetSceneObject().GetBelow<MessageDialog>();
        // Stops the test here if no dialog came up, since the next check dereferences it.
        ASSERT_TRUE(question);
        EXPECT_EQ(question->m_Content->GetText(),
                  Localizer::GetString("ID_guide_words_content_" + std::string(messageId)));
        // Declining keeps the player in the alliance for the second round.
        user.Click("Cancel");
    }
}

// Sets the clock to the very end of the escort instead of waiting for it, then checks that the
// result is shown and the escort no longer counts as running.
TEST_F(AllianceScreensTest, EscortThatRunsOutFailsOnce) {
    escort.GetTransferInfo();
    escort.Accept("cart1");
    AwaitReplies();
    Time::SetNow(escort.TransferDartInfo->TransferEndTs);
    AwaitReplies();
    EXPECT_TRUE(IsShown("ZVShowDartResultHud"));
    EXPECT_FALSE(AllianceUtil::IsInTransferDart());
    // Six more seconds pass after the end. A failure reported again in each frame would leave more
    // than one request in the list.
    RunFrames(6, 1);
    EXPECT_THAT(TakeFields("/escortAndRob/refreshTransferTaskList", {"id"}), ElementsAre(R"(["cart1"])"));
}

}  // namespace

// The excluded buttons start a scene, open another feature, or are refused after the other buttons were pressed.

TOUR(AllianceHudUI) {
    for (const char* path :
         {"OnTransportButtonClick", "OnRobButtonClick", "OnAllianceStoreClick", "OnAllianceListClick"})
        Spare(std::string("activityPage/") + path);
    // Each of the hall's three tours spares the tabs of the other two pages and so stays on its
    // own page.
    Spare("MemberTab"), Spare("DonateTab");
    Open("AllianceHudUI", HallTab(AllianceHudUI::eAllianceHudTab::Activity));
}
TOUR(AllianceHudUI, Members) {
    Spare("ActivityTab"), Spare("DonateTab"), Open("AllianceHudUI", HallTab(AllianceHudUI::eAllianceHudTab::Members));
}
TOUR(AllianceHudUI, Donate) {
    Spare("ActivityTab"), Spare("MemberTab"), Open("AllianceHudUI", HallTab(AllianceHudUI::eAllianceHudTab::Donate));
}
TOUR(AllianceMemberPopupUI) {
    Open("AllianceMemberPopupUI", MemberPopup(12));
}
TOUR(AllianceMemberAdminPopupUI) {
    // Opens the choice of roles too, so that the tour covers it.
    Open("AllianceMemberAdminPopupUI", MemberPopup(12)), Press("OnChangeRoleButtonClick");
}
TOUR(AllianceMonthCardUI) {
    Open("AllianceMonthCardUI", Alliance().DetailMembers->Find(12));
}
TOUR(AllianceListUI) {
    LeaveAlliance(), Open("AllianceListUI");
}
TOUR(AllianceCreateUI) {
    LeaveAlliance(), Open("AllianceCreateUI");
}
TOUR(AllianceAdminUI) {
    Open("AllianceAdminUI");
}
TOUR(AllianceAppliesUI) {
    Open("AllianceAppliesUI");
}
TOUR(AllianceNoticeUI) {
    Open("AllianceNoticeUI");
}
TOUR(AllianceRenameUI) {
    Open("AllianceRenameUI");
}
TOUR(AllianceMailUI) {
    Open("AllianceMailUI");
}
TOUR(AllianceLevelUpUI) {
    Open("AllianceLevelUpUI");
}
TOUR(AllianceTechnologyUpUI) {
    Open("AllianceTechnologyUpUI");
}
TOUR(AllianceSkillUI) {
    Open("AllianceSkillUI");
}

TOUR(AllianceRaceBattleUI) {
    Open("AllianceRaceBattleUI");
}
TOUR(AllianceRaceBattleCountDownUI) {
    Open("AllianceRaceBattleCountDownUI");
}
TOUR(AllianceBattleResultUI) {
    // The application has to be settled before the screen opens, because opening it asks to enter
    // the battlefield at once.
    RaceBattle().BattleApply(), Settle(), Open("AllianceBattleResultUI", "manual");
}
TOUR(AllianceForwardSelectionUI) {
    Open("AllianceForwardSelectionUI");
}
TOUR(AllianceFinalsUI) {
    Open("AllianceFinalsUI");
}
TOUR(AllianceGiftAllocationUI) {
    Open("AllianceGiftAllocationUI"), Press("Scroll/1");
}

TOUR(AllianceCopyHudUI) {
    Open("AllianceCopyHudUI");
}
TOUR(AllianceCopyHudUI, Buffs) {
    // Six buffs from four ids, with 3001 and 3002 occurring twice, so the screen also has to cope
    // with repeated ones.
    DataLookupsCache::Instance().CacheData("alliance.campaignInfo.buffs", List{3001, 3002, 3003, 3004, 3001, 3002});
    Open("AllianceCopyHudUI");
}
TOUR(AllianceCopyUnlockUI) {
    // This screen expects the scene inside a table under "data", while the reset, detail and rank
    // screens take the scene itself.
    Open("AllianceCopyUnlockUI", Table{{"data", Scene("Alliance_3")}});
}
TOUR(AllianceCopyLevelUpUI) {
    Open("AllianceCopyLevelUpUI", Value::Of(AllianceCopyCost{2, 800}));
}
TOUR(AllianceCopyResetUI) {
    Open("AllianceCopyResetUI", Scene("Alliance_1"));
}
TOUR(AllianceCopyDetailUI) {
    Spare("OnEnterClick"), Open("AllianceCopyDetailUI", Scene("Alliance_2"));
}
TOUR(AllianceCopyRankList) {
    Open("AllianceCopyRankList", Scene("Alliance_2"));
}
TOUR(AllianceInventoryUI) {
    Open("AllianceInventoryUI");
}
TOUR(AllianceLotteryUI) {
    Open("AllianceLotteryUI", Wheel({3001, 3002, 3003, 3004, 3001, 3002, 3003, 3004}, true));
}

TOUR(DartTransferView) {
    // Each of the three carts has a start button of its own, so the path is built once per cart.
    for (const char* cart : {"0", "1", "2"}) Spare(Format("Carts/{0}/acceptedButtons/OnStartBtnClick", cart));
    Spare("OnRefreshBtnClick");
    Open("DartTransferView");
}
TOUR(ZVAllianceEscortHud) {
    Spare("TransferViewOBJ/StartTransferBtn"), Spare("OnRobTabClick"), Open("ZVAllianceEscortHud");
}
TOUR(ZVAllianceEscortHud, Rob) {
    // The robbing page is visited as a player whose own escort is under way.
    Escort().DartData->State = eAllianceDartCurrentState::Transfer;
    Spare("OnTransferTabClick");
    // The empty answer carries no transfer data that could replace the state set above.
    game.Answer("/escortAndRob/getTransferInfo", Table{});
    Open("ZVAllianceEscortHud"), Press("OnRobTabClick");
}
TOUR(DartRobView) {
    Escort().DartData->State = eAllianceDartCurrentState::Transfer;
    Open("DartRobView");
}
TOUR(ZVShowDartResultHud) {
    Spare("ContinueBtnLabel");
    // The awards are filled in by hand, as no robbery has taken place that would have supplied
    // them.
    Escort().RobDartInfo->RobAwards = {{"res", "gold", 900}, {"res", "alliance-donate", 20}};
    AllianceEscortUtil::OpenEscortResultHud(eDartResultType::RobSuccess);
    AllianceEscortUtil::OpenPendingResult();
}
TOUR(ApplyHelpView) {
    Open("ApplyHelpView");
}
TOUR(HelpApplyView) {
    Open("HelpApplyView");
}
TOUR(ZVAppliesUI) {
    Open("ZVAppliesUI");
}

}  // namespace game
