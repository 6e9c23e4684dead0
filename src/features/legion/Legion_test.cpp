/*
 * Checks the legion logic and its screens together against a simulated server. A test raises
 * events or clicks, then compares the requests sent, the texts shown and the state of the model.
 * In the fixture the player has uid 1 in legion 17, and members 11, 12 and 13 hold different
 * ranks. Replies succeed unless a test makes a path fail, and Answer with a default Answerer ends
 * such a failure. The tours at the end put the screens into particular states.
 */
#include "features/alliance/AllianceManager.h"
#include "features/alliance/legion/LegionEvent.h"
#include "features/alliance/legion/LegionModel.h"
#include "features/legion/LegionLogic.h"
#include "features/legion/screens/LegionMainHudController.h"
#include "features/legion/screens/LegionSearchHudController.h"
#include "features/legion/testing/LegionTest.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr char kMain[] = "ZVLegionMainMenu";

LegionData& Legion() {
    return LegionModel::GetInstance().legionData;
}

// The aid of 0 takes the player out of the fixture's legion. It has to be merged first, because
// ShowUI chooses between the main and the search screen by the model.
void SearchAsOutsider() {
    GameDataLumoxManager::Instance().ProcessIncomingData(
        JSON::Parse(R"({"alliance": {"account": {"state": 3, "aid": 0}}})"), true);
    LegionLogic::Instance().ShowUI();
}

// Needs the main screen to be open, as the menu is used without a check.
void ShowMember(int64_t uid) {
    GlobalMenuManager::Instance()->GetMenu<LegionMainHudController>(kMain)->memberPage->onClickMemberItem(uid);
}

TEST_F(LegionTest, SearchRowsAreSortedAndKnowWhereThePlayerMayApply) {
    Merge(R"({"alliance": {"accountApplies": {"1": {"aid": 1}}, "list": [
        {"aid": 1, "exp": 5, "memberCount": 3, "maxMemberCount": 9}, {"aid": 2, "exp": 9, "memberCount": 1, "maxMemberCount": 9},
        {"aid": 3, "exp": 5, "memberCount": 8, "maxMemberCount": 8}, {"aid": 4, "maxMemberCount": 9, "limitLevel": 31, "iconID": 77}]}})");
    std::vector<std::string> rows;
    for (const auto& row : LegionModel::GetInstance().searchItemDatas)
        rows.push_back(ToText(row.id) + (row.isHasApplyed ? " applied" : "") + (row.isReachCondition ? " open" : ""));
    // Legion 2 leads with 9 exp; 3 and 1 tie at 5, and 3 has more members, 8 against 3. Only 2 is
    // open: 3 is full, 1 has been applied to already, and 4 asks for level 31.
    EXPECT_THAT(rows, ElementsAre("2 open", "3", "1 applied", "4"));
}

TEST_F(LegionTest, TheLogIsGroupedByLocalDayWithSummerTime) {
    // Central European time, with summer time from the last Sunday in March to the last Sunday in
    // October.
    SetLocalTimeZone("CET-1CEST,M3.5.0,M10.5.0/3");
    // The first entry is at 07:05 UTC, which is 09:05 in summer time. The second, at 22:30 UTC, is
    // 00:30 on the next day; with the winter offset it would be 23:30 and stay in the first group.
    // The third is a minute after the first and joins its group, although it comes last in the
    // input.
    Merge(R"({"alliance": {"messages": [{"time": 1782889500, "type": "join", "name": "X"},
        {"time": 1782945000, "type": "leave", "name": "Y"}, {"time": 1782889560, "type": "new"}]}})");
    ASSERT_EQ(Legion().listMessageItem.size(), 2);
    EXPECT_EQ(Legion().listMessageItem[0].listCell.size(), 2);
    EXPECT_THAT(Legion().listMessageItem[0].listCell[0].content, testing::StartsWith("[09:05] [3DC091]X[-]"));
    EXPECT_EQ(Legion().listMessageItem[1].day, 2);
    // The newest time counts, not that of the last entry in the input.
    EXPECT_EQ(Legion().messageLastTime, 1782945000);
}

TEST_F(LegionTest, FoundingSendsNameAndBadgeAndLeadsToTheMainScreen) {
    SearchAsOutsider();
    EXPECT_THAT(Legion().listMember, IsEmpty());
    auto& search = Find<LegionSearchHudController>("ZVSearchJTMenu");
    user.Click("OnClickCreateGroup");
    // Creating is blocked as long as no name has been entered.
    EXPECT_FALSE(search.legionCreateView->sendCreateBtn->IsClickable());
    user.Click("OnClickChangeLegionIcon");
    search.legionChangeIconView->listItems[2]->OnClickIcon();
    user.Click("OnClickConfirm");
    search.legionCreateView->input->SetValue("Starfall");
    user.Click("sendCreateBtn");
    // The list item at index 2 was chosen, and its badge id is 2 as well.
    EXPECT_THAT(TakeFields("/alliances/create", {"name", "iconID"}), ElementsAre(R"(["Starfall",2])"));
    EXPECT_FALSE(IsShown("ZVSearchJTMenu"));
    EXPECT_EQ(Find<LegionMainHudController>(kMain).memberPage->legionNameLabel->GetText(), "Starfall");
}

TEST_F(LegionTest, ARefusedApplicationIsExplainedAndADoubleTapIsDropped) {
    SearchAsOutsider();
    // Lets the search list arrive first, so that only the application meets the failure set next.
    AwaitReplies();
    game.Fail("/alliances/apply", "full");
    GetLegionEvent().SendApplyJoinLegion(33);
    // Comes within half a second of the first, so TakeApplyTurn drops it and only one request is
    // seen below.
    GetLegionEvent().SendApplyJoinLegion(33);
    EXPECT_THAT(TakeFields("/alliances/apply", {"aid"}), ElementsAre("[33]"));
    EXPECT_TRUE(Reads("That legion is full."));
    ExpectFailedRequest();
}

TEST_F(LegionTest, RanksMoveOneStep) {
    // 13 is a plain member and rises to admin, 12 is already above that and becomes vice owner.
    // 999 isn't in the legion, so no request is sent for it.
    for (int64_t uid : {13, 12, 999}) GetLegionEvent().SendMemberPromote(uid);
    EXPECT_THAT(TakeFields("/alliances/member/appoint", {"aid", "uid", "rank"}),
                ElementsAre(R"([17,13,"admin"])", R"([17,12,"vice_owner"])"));
    // 11 is an ExtraOwner and goes down to admin, 13 gets the lowest rank.
    for (int64_t uid : {11, 13}) GetLegionEvent().SendMemberDemote(uid);
    EXPECT_THAT(TakeFields("/alliances/member/degrade", {"uid", "rank"}),
                ElementsAre(R"([11,"admin"])", R"([13,"member"])"));
}

TEST_F(LegionTest, DonationsAreCheckedFirstAndThankedForOnlyAfterSuccess) {
    GetLegionEvent().SendGoldDonate();
    EXPECT_THAT(TakeFields("/alliances/detail/donate", {"aid", "type"}), ElementsAre(R"([17,"gold"])"));
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Thank you for your donation!"));
    // The first donation has left less than 10000 gold, so this one ends in the local check.
    GetLegionEvent().SendGoldDonate();
    EXPECT_TRUE(Reads("Not enough gold."));

    game.Fail("/alliances/detail/donate", "no");
    GetLegionEvent().SendDiamandDonate();
    ExpectFailedRequest();
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());

    // Drops the requests made so far, so that the last check sees only what comes after it.
    game.TakeRequests();
    // Reaches the daily limit, which IsDonate checks before it looks at the diamonds.
    Legion().userMemberData->todayDonateTimes = 5;
    GetLegionEvent().SendDiamandDonate();
    EXPECT_THAT(TakeFields("/alliances/detail/donate", {}), IsEmpty());
}

TEST_F(LegionTest, RenamingKeepsTheBadgeAndARefusalBringsTheOldOneBack) {
    auto& main = Show<LegionMainHudController>(kMain);
    auto& rename = *main.GetSceneObject().GetBelow<LegionNameEditView>(Search::All);
    user.Click("OnIconClick");
    rename.BtInput->SetValue("Duskwatch");
    user.Click("OnClickChangeLegionName");
    // Only the name was changed, yet the badge goes along. Id 1 belongs to the sprite
    // "Legion_Badge_Icon_2", whose number is one higher.
    EXPECT_THAT(TakeFields("/alliances/rename", {"aid", "name", "iconID"}), ElementsAre(R"([17,"Duskwatch",1])"));
    EXPECT_EQ(main.memberPage->legionNameLabel->GetText(), "Duskwatch");

    game.Fail("/alliances/rename", "noChanges");
    user.Click("OnIconClick");
    // Stands in for choosing another badge; after the refusal the member page must still show
    // number 2.
    rename.Icon->SetSpriteName("Legion_Badge_Icon_4");
    user.Click("OnClickChangeLegionName");
    ExpectFailedRequest();
    EXPECT_EQ(main.memberPage->legionIconSpt->GetSpriteName(), "Legion_Badge_Icon_2");
}

TEST_F(LegionTest, ARefusedMailComesBackAndCanBeSentAgain) {
    auto& mail = *Show<LegionMainHudController>(kMain).mailView;
    user.Click("mailBtn");
    user.Type("inputTitle", "War");
    user.Type("inputContent", "Tonight at nine!");
    game.Fail("/alliances/sendMail", "no");
    user.Click("sendMailBtn");
    // The mail view closes on sending, before the outcome is known. The refusal then has to open
    // it again with the text still there.
    EXPECT_FALSE(mail.IsActiveAndEnabled());
    ExpectFailedRequest();
    ASSERT_TRUE(mail.IsActiveAndEnabled());
    EXPECT_EQ(mail.inputTitle->GetValue(), "War");

    game.Answer("/alliances/sendMail", practice::Answerer());
    mail.OnClickSendMail();
    // Both attempts are listed, the refused one and the repeated one, with the same body.
    EXPECT_THAT(TakeFields("/alliances/sendMail", {"body"}),
                ElementsAre(R"(["Tonight at nine!"])", R"(["Tonight at nine!"])"));
    EXPECT_FALSE(mail.IsActiveAndEnabled());
    // The fields are emptied only after a success.
    EXPECT_EQ(mail.inputTitle->GetValue(), "");
}

TEST_F(LegionTest, TheLogIsAskedForOnceInTenSecondsAlsoAfterARefusal) {
    game.Fail("/alliances/getAllianceLogs", "no");
    GetLegionEvent().SendGetLegionMessages();
    ExpectFailedRequest();
    // Held back although the first request failed, because the wait starts with the sending.
    GetLegionEvent().SendGetLegionMessages();
    EXPECT_THAT(TakeFields("/alliances/getAllianceLogs", {"aid"}), ElementsAre("[17]"));

    game.Answer("/alliances/getAllianceLogs", practice::Answerer());
    // Moves the last request 11 seconds into the past, beyond the limit of 10, instead of waiting.
    Legion().messageLastRuntimeTime -= 11;
    GetLegionEvent().SendGetLegionMessages();
    AwaitReplies();
    EXPECT_THAT(Legion().listMessageItem, testing::Not(IsEmpty()));
}

TEST_F(LegionTest, AMemberCanBeAskedToBeAFriendAgainAfterARefusal) {
    auto& main = Show<LegionMainHudController>(kMain);
    main.memberPage->onClickMemberItem(12);
    game.Fail("/friend/search", "no");
    main.infoView->OnClickAddFriend();
    // Blocked while the search is under way. The empty reply raises NotifyUpdateLegionData, which
    // frees the button again.
    EXPECT_FALSE(main.infoView->addFriendBtn->IsClickable());
    AwaitReplies();
    EXPECT_TRUE(main.infoView->addFriendBtn->IsClickable());
    EXPECT_THAT(TakeErrors(), testing::Contains("Search result=null"));
}

TEST_F(LegionTest, AKickRefetchesTheMembersOrClosesTheScreens) {
    Show<LegionMainHudController>(kMain);
    // Opens a second screen, so that the test can tell whether the player's removal closes both.
    GetLegionEvent().OpenManagerMenu();
    // Another member's removal only refetches the member list and leaves the screens open.
    AllianceManager::Instance().Async("kick", JSON::Parse(R"({"member": {"uid": 13}})"));
    EXPECT_THAT(TakeFields("/alliances/detail/member/list", {"aid"}), ElementsAre("[17]"));

    // Uid 1 is the player, so this message clears the model and closes the screens.
    AllianceManager::Instance().Async("kick", JSON::Parse(R"({"member": {"uid": 1}})"));
    EXPECT_TRUE(Reads("The leader has removed you from the legion."));
    EXPECT_FALSE(IsShown(kMain));
    EXPECT_FALSE(IsShown("ZVLegionManagerMenu"));
    EXPECT_FALSE(LegionModel::GetInstance().isJoinedLegion);
    EXPECT_THAT(Legion().listMember, IsEmpty());
}

}  // namespace

TOUR(ZVLegionMainMenu) {
    Open(kMain);
}
TOUR(ZVLegionMainMenu, Donate) {
    // The comma runs the steps from left to right, so the screen is open before the button is
    // pressed.
    Open(kMain), Press("OnClickChoiceDonate");
}
TOUR(ZVLegionMainMenu, Log) {
    Open(kMain), Press("OnClickChoiceMessage");
}
TOUR(ZVLegionMainMenu, Member) {
    // ShowMember looks up the open menu, so Open has to come first.
    Open(kMain), ShowMember(12);
}
TOUR(ZVLegionMainMenu, Mail) {
    Open(kMain), Press("mailBtn");
}
TOUR(ZVLegionMainMenu, Badge) {
    // The first press opens the renaming view, which holds the button for the second.
    Open(kMain), Press("OnIconClick"), Press("EditIconClicked");
}
TOUR(ZVLegionManagerMenu) {
    // Goes through the event instead of Open, so that the list of applications is requested as
    // well.
    GetLegionEvent().OpenManagerMenu();
}
TOUR(ZVSearchJTMenu) {
    // The player has to be outside a legion, or ShowUI would open the main screen.
    SearchAsOutsider();
}
TOUR(ZVSearchJTMenu, Create) {
    SearchAsOutsider(), Press("OnClickCreateGroup");
}

}  // namespace game
