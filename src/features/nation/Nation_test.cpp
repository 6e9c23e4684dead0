/*
 * Drives the nation screens and the manager against a practice server, then lists the screens for
 * the tours. Most tests join a nation through ShowAsRoman, act through a controller or the
 * simulated user, and check the requests with TakeFields or the state of nodes and widgets. A path
 * given to game.Fail is refused until game.Answer replaces that, which is how the tests show that
 * a screen recovers. Replies don't arrive at once, so a test has to wait for them before it checks
 * their effects.
 */
#include "core/runtime/Time.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/ui/widgets/Panel.h"
#include "features/legion/testing/LegionTest.h"
#include "features/nation/screens/NationBattleFormationController.h"
#include "features/nation/screens/NationBattleHudController.h"
#include "features/nation/screens/NationBattleSelectTeamController.h"
#include "features/nation/screens/NationHudController.h"
#include "features/nation/screens/NationRanksController.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum eTerritoryAttackOrDefendType;

constexpr char kMap[] = "ZVNationBattleHudUI";
constexpr char kSelect[] = "ZVNationBattleSelectTeamUI";

// The parameter with which the battle map opens: the neutral territory 4, which the player may
// attack.
Value Centre() {
    TerritoryData centre;
    centre.Owner = "neutral";
    centre.Index = 4;
    centre.MaxHP = 5000;
    centre.ADType = Attack;
    return Value::Of(centre);
}

void Join() {
    Nation().Select("roman");
}

class NationTest : public LegionTest {
protected:
    template <class Screen>
    Screen& ShowAsRoman(const std::string& view, const Value& param = {}) {
        // The reply must be in before the screen opens, so that it opens for a player who already
        // has a nation.
        Join();
        AwaitReplies();
        return Show<Screen>(view, param);
    }
};

TEST(PathEntryTest, BothSidesTakeTheSameTimeFromTheirOwnEnd) {
    // The path is 30 + 0 + 10 = 40 long and takes 10, so the speed is 4. After 5, either side has
    // covered 20: from the start that is x = 20, and from the end it is 10 down the last leg and
    // 10 back along the first, again x = 20. After 1 from the end, y is 10 - 4 = 6. The repeated
    // point adds a leg without length, which must not disturb the result.
    const PathEntry path({{0, 0, 0}, {30, 0, 0}, {30, 0, 0}, {30, 10, 0}}, 10);
    EXPECT_NEAR(path.GetPosition(5, true)->x, 20, 0.01);
    EXPECT_NEAR(path.GetPosition(5, false)->x, 20, 0.01);
    EXPECT_NEAR(path.GetPosition(1, false)->y, 6, 0.01);
    // At the full duration the march is over, and there is no position any more.
    EXPECT_FALSE(path.GetPosition(10, true));
}

TEST_F(NationTest, OnlyOpenBorderTerritoriesAreFoughtOver) {
    Nation().GetTerritoryInfo();
    AwaitReplies();
    Nation().TerritoryList->SetTerritoryStateData(*Nation().Config, "roman");
    std::vector<eTerritoryAttackOrDefendType> kinds;
    for (const auto& territory : Nation().TerritoryList->TerritoryList) kinds.push_back(territory.ADType);
    // In the order of the territory indices: Rome may attack 1, 4 and 8 and must defend 3.
    EXPECT_THAT(kinds, ElementsAre(None, Attack, None, Defend, Attack, None, None, None, Attack, None));
}

TEST_F(NationTest, TheSmallestNationIsOfferedAndARefusedNoticeIsTakenBack) {
    auto& hud = Show<NationHudController>("ZVNationHudUI");
    user.Click("OnSureBtnClick");
    // Nothing was chosen before the click, so the name in the request is the one that the screen
    // offered.
    EXPECT_THAT(TakeFields("/nations/select", {"name"}), ElementsAre(R"(["egypt"])"));
    user.WaitUntil([&] { return hud.JoinedGORoot->IsActive(); });

    game.Fail("/nations/setNotice", "no");
    hud.NoticeInput->SetValue("Onward!");
    hud.OnModifyNoticeClick();
    ExpectFailedRequest();
    // The controller has changed the text locally; after the refusal the notice from the server is
    // back in the input.
    EXPECT_EQ(hud.NoticeInput->GetValue(), "Hold the centre at any cost!");
}

TEST_F(NationTest, MemberListsAreKeptAndARefusedRewardCanBeClaimedAgain) {
    auto& ranks = ShowAsRoman<NationRanksController>("ZVNationRanksUI");
    // The number is an index into RankArr: 1 is "marshal", 3 "knight", 4 "warrior" and 5 "plebs".
    ranks.OnRanksBtnClick(1);
    AwaitReplies();
    // Nobody is a marshal here, so the list consists of the single placeholder from
    // GetMemberByRank.
    EXPECT_TRUE(ranks.MemberDynamicScroll->GetDataItems().at(0).IsPlaceholder);
    ranks.OnRanksBtnClick(3);
    EXPECT_THAT(TakeFields("/nations/member/list", {"rank"}), ElementsAre(R"(["knight"])", R"(["marshal"])"));
    EXPECT_EQ(ranks.MemberDynamicScroll->GetDataItems().at(0).Name, "Corin");

    ranks.OnRanksBtnClick(4);
    // Requested while the list of warriors is still on its way. The replies don't name their rank,
    // so this checks that each list is stored under its own.
    ranks.OnRanksBtnClick(5);
    AwaitReplies();
    for (const char* rank : {"warrior", "plebs"}) EXPECT_EQ(Nation().Members->GetMemberByRank(rank).at(0).Rank, rank);
    ranks.OnRanksBtnClick(3);

    // A refused reward makes the manager call GetInfo. That is refused too, so the button must
    // become clickable without fresh data.
    for (const char* path : {"/nations/receiveRankReward", "/nations/getInfo"}) game.Fail(path, "no");
    ranks.OnReceiveRewardBtnClick();
    ExpectFailedRequest();
    EXPECT_TRUE(ranks.ReceiveBtn->IsClickable());
}

TEST_F(NationTest, ARefusedMemberListStaysEmptyAndIsAskedForAgain) {
    auto& ranks = ShowAsRoman<NationRanksController>("ZVNationRanksUI");
    game.Fail("/nations/member/list", "no");
    ranks.OnRanksBtnClick(4);
    ExpectFailedRequest();
    // Not even the placeholder may appear, since it would say that nobody has this rank although
    // the list is unknown.
    EXPECT_THAT(ranks.MemberDynamicScroll->GetDataItems(), IsEmpty());

    // An empty answerer ends the refusal, so the next click gets a list.
    game.Answer("/nations/member/list", practice::Answerer());
    ranks.OnRanksBtnClick(4);
    AwaitReplies();
    EXPECT_EQ(ranks.MemberDynamicScroll->GetDataItems().at(0).Rank, "warrior");
}

TEST_F(NationTest, RefusedScoresAreAskedForAgainAtTheNextLook) {
    auto& scores = *ShowAsRoman<NationBattleHudController>(kMap, Centre()).ScoreBoardCtrl;
    game.Fail("/nationswar/scoreRank", "no");
    scores.OnPullBtnClick();
    ExpectFailedRequest();
    game.Answer("/nationswar/scoreRank", practice::Answerer());
    scores.OnPullBtnClick();
    scores.OnPullBtnClick();
    AwaitReplies();
    // The refused request brought no scores, so the cells can only come from a new one.
    EXPECT_GT(scores.ScoreBoardCells.size(), 1);
}

TEST_F(NationTest, ATeamMarchesToTheEndOfItsPath) {
    auto& map = ShowAsRoman<NationBattleHudController>(kMap, Centre());
    map.OnPathBtnClick(1);
    Find<NationBattleSelectTeamController>(kSelect).TeamItems[0]->OnGoOnBtnClick();
    // Path button 1 is sent as "median", and the first team item as "nation1".
    EXPECT_THAT(TakeFields("/nationswar/startAction", {"path", "team"}), ElementsAre(R"(["median","nation1"])"));
    // No second team can be sent while the first one marches.
    EXPECT_FALSE(map.OperationButton->IsClickable());

    const auto& middle = Nation().BattleSyncData->GetCells(eBattleDirection::MiddleAttack);
    // Uid 1 is the fighter of the player's team. The test must stop here if it is absent, since
    // the next line dereferences it.
    ASSERT_TRUE(FindRow(middle, &BattleCellData::uid, 1));
    // The Ref becomes false when the object is destroyed, which is checked below.
    const Ref<SceneObject> fighter = FindRow(middle, &BattleCellData::uid, 1)->modelTrans;
    const float start = fighter->GetLocalPosition().y;
    RunFrames(10, 0.2f);
    // Ten frames of 0.2 seconds are 2 seconds, so the fighter moves at about 29 units per second.
    EXPECT_NEAR(fighter->GetLocalPosition().y - start, 58, 1);
    // Another 20 seconds take the fighter past the end of the path, where both its model and its
    // cell must go.
    RunFrames(100, 0.2f);
    EXPECT_FALSE(fighter);
    EXPECT_FALSE(FindRow(middle, &BattleCellData::uid, 1));

    // Delivers what the practice server sends after the action. The message "myOver" ends the
    // march, which releases the button, and opens the event because Actioned is set.
    game.RunFollowUps();
    RunFramesUntil([] { return IsShown("ZVNationBattleSpecialEventUI"); });
    EXPECT_TRUE(map.OperationButton->IsClickable());

    // The player has no team on the map, so there is no question before leaving.
    map.OnCancelButtonClick();
    AwaitReplies();
    EXPECT_FALSE(IsShown(kMap));
}

TEST_F(NationTest, EachMarchMayEndWithAnEventAndAConqueredTerritoryWithTheResult) {
    auto& map = ShowAsRoman<NationBattleHudController>(kMap, Centre());
    for (const char* team : {"nation1", "nation3"}) {
        Nation().StartAction("up", team);
        AwaitReplies();
        game.RunFollowUps();
        RunFramesUntil([] { return IsShown("ZVNationBattleSpecialEventUI"); });
        // Closed so that the wait in the next round can't be satisfied by the event of this one.
        GlobalMenuManager::Instance()->CloseMenu("ZVNationBattleSpecialEventUI");
        AwaitReplies();
    }
    EXPECT_EQ(Nation().TerritoryList->TerritoryList.at(4).Owner, "roman") << "the map behind would offer it again";
    map.OnCancelButtonClick();
    AwaitReplies();
    EXPECT_FALSE(IsShown(kMap));
    // The territory was conquered, so leaving the map leads to the result.
    EXPECT_TRUE(IsShown("ZVNationBattleResultUI"));
}

TEST_F(NationTest, TheNationIsShownAgainThoughItCantBeFetched) {
    ShowAsRoman<NationHudController>("ZVNationHudUI").Close();
    AwaitReplies();
    game.Fail("/nations/getInfo", "no");
    // Checked before the refusal is awaited: the nation is shown from the data kept since joining.
    EXPECT_TRUE(Show<NationHudController>("ZVNationHudUI").JoinedGORoot->IsActive());
    ExpectFailedRequest();
}

TEST_F(NationTest, AFighterWhoFallsTakesTheFlagAlong) {
    ShowAsRoman<NationBattleHudController>(kMap, Centre());
    const Ref<SceneObject> flag =
        Nation().BattleSyncData->GetCells(eBattleDirection::MiddleAttack).at(0)->battleFlagTrans;
    ASSERT_TRUE(flag);
    // A null under a fighter's key removes the fighter from the middle path of the attackers.
    Merge(R"({"nation": {"battle": {"path": {"attack": {"m": {"3003": null}}}}}})");
    RunFrames(2, 0.1f);
    // The flag must be destroyed with its carrier instead of staying on the map.
    EXPECT_FALSE(flag);
}

TEST_F(NationTest, ARefusedRevivalCanBeTriedAgain) {
    auto& team = *ShowAsRoman<NationBattleSelectTeamController>(kSelect, Table{{"path", 7}}).TeamItems[1];
    game.Fail("/nationswar/revive", "no");
    team.OnReviveBtnClick();
    // Three clicks give two requests: this one comes while the first request is still open and
    // must be ignored, and the one after the refusal is sent again.
    team.OnReviveBtnClick();
    ExpectFailedRequest();
    game.Answer("/nationswar/revive", Table());
    team.OnReviveBtnClick();
    EXPECT_THAT(TakeFields("/nationswar/revive", {"team"}), ElementsAre(R"(["nation2"])", R"(["nation2"])"));
    EXPECT_TRUE(team.GoOnButton->IsActiveAndEnabled());
}

TEST_F(NationTest, PartnersAreDraggedBetweenTeamsButNotIntoALockedOne) {
    auto& screen = ShowAsRoman<NationBattleFormationController>("ZVNationBattleFormationUI");
    user.DragOnto("Team0/Slot0", "Team2/Slot3");
    // Hero 101 goes to an empty slot, so toHeroId is 0. The position counts from 0 like the slot
    // names.
    EXPECT_THAT(
        TakeFields("/team/switchHeros", {"fromHeroId", "fromTeamName", "toHeroId", "toTeamName", "toFormationPos"}),
        ElementsAre(R"([101,"nation1",0,"nation3",3])"));
    // Drags straight down, onto the second team, which is locked because it has fallen.
    const auto pixels = [&](const char* team) {
        return UIRoot::ToPixels(screen.GetSceneObject().FindName(team)->GetPosition());
    };
    // The distance between the two teams, applied to Slot1 of the first, leads to the same place
    // in the second.
    user.Drag("Team0/Slot1", pixels("Team1") - pixels("Team0"));
    // A drop on the locked team counts as dragging the hero out: 102 leaves its own team and joins
    // no other.
    EXPECT_THAT(TakeFields("/team/removeHeroFromFormation", {"heroId", "teamName"}), ElementsAre(R"([102,"nation1"])"));
}

TEST_F(NationTest, ARefusedExchangeBetweenTeamsIsTakenBack) {
    auto& screen = ShowAsRoman<NationBattleFormationController>("ZVNationBattleFormationUI");
    const auto isFilled = [&](const char* team, const char* slot) {
        const SceneObject& card = *screen.GetSceneObject().FindName(team)->FindPath(slot);
        // Every card exists in the scene, so only the slot's value tells whether a hero is in it.
        return card.Get<FormationPartnerItemEx>()->GetSlot().has_value();
    };
    game.Fail("/team/switchHeros", "no");
    user.DragOnto("Team0/Slot0", "Team2/Slot3");
    ExpectFailedRequest();
    // The hero must be back in the old slot and gone from the new one.
    EXPECT_TRUE(isFilled("Team0", "Slot0"));
    EXPECT_FALSE(isFilled("Team2", "Slot3"));
}

TEST_F(NationTest, HeroesAreDrawnAboveTheMapAndMarchOnBehindOtherScreens) {
    auto& map = ShowAsRoman<NationBattleHudController>(kMap, Centre());
    const auto cell = Nation().BattleSyncData->GetCells(eBattleDirection::UpAttack).at(0);
    const Ref<SceneObject> fighter = cell->modelTrans;
    // The hero's model isn't there at once, so the test waits for its renderer.
    RunFramesUntil([&] { return fighter->GetBelow<Renderer>(Search::All) != nullptr; });
    RunFrames(2, 0.01f);
    // What has the higher sorting order is drawn on top.
    EXPECT_GT(fighter->GetBelow<Renderer>(Search::All)->sortingOrder, map.GetSceneObject().Get<Panel>()->sortingOrder);

    const Vec3 before = fighter->GetLocalPosition();
    map.GetSceneObject().SetActive(false);
    // Moving the start back by 5 seconds has the effect of 5 seconds passing while the map is
    // hidden.
    cell->startTime -= 5;
    map.GetSceneObject().SetActive(true);
    RunFrame(0.01f);
    // A frame of 0.01 seconds can't cover this distance by itself, so the position must have been
    // derived from the start time.
    EXPECT_GT(glm::distance(fighter->GetLocalPosition(), before), 100);
}

}  // namespace

TOUR(ZVNationHudUI) {
    // Opened without joining, this shows the choice of a nation.
    Open("ZVNationHudUI");
}
TOUR(ZVNationHudUI, Joined) {
    // Settle lets the reply to Join arrive before the screen opens.
    Join(), Settle(), Open("ZVNationHudUI");
}
TOUR(ZVNationRanksUI) {
    Join(), Settle(), Open("ZVNationRanksUI");
}
TOUR(ZVNationTerritoryUI) {
    Join(), Open("ZVNationTerritoryUI");
}
TOUR(ZVNationBattleEntryUI) {
    Join(), Open("ZVNationBattleEntryUI");
}
TOUR(ZVNationBattleHudUI) {
    Join(), Open(kMap, Centre());
}
TOUR(ZVNationBattleHudUI, Scores) {
    Join(), Open(kMap, Centre()), Press("OnPullBtnClick"), Press("OperationButton");
}
TOUR(ZVNationBattleSelectTeamUI) {
    Join(), Open(kSelect, Table{{"path", 1}, {"isAttack", false}});
}
TOUR(ZVNationBattleFormationUI) {
    Join(), Open("ZVNationBattleFormationUI");
}
TOUR(ZVNationBattleResultUI) {
    Open("ZVNationBattleResultUI");
}
TOUR(ZVNationBattleRewardUI) {
    Open("ZVNationBattleRewardUI");
}
TOUR(ZVNationBattleSpecialEventUI) {
    // The parameter is the event's id, as NationManager::Async passes it.
    Open("ZVNationBattleSpecialEventUI", 1);
}
TOUR(ZVNationBattleDonateListUI) {
    Open("ZVNationBattleDonateListUI");
}

}  // namespace game
