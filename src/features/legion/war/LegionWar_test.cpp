/*
 * Checks the legion war against a practice game, from the timetable through the join, qualifying,
 * final and award screens, and then tours the same screens. The tests make replies fail or push
 * data, and compare the requests sent and what the screens show. The stage comes from a shared
 * table of end times, so it is set before a screen opens. If it changes while a screen is open,
 * the test has to call Tick before the screen can follow.
 */
#include "core/runtime/Time.h"
#include "features/alliance/legion/LegionModel.h"
#include "features/legion/testing/LegionTest.h"
#include "features/legion/war/screens/ZVLegionWarAwardController.h"
#include "features/legion/war/screens/ZVLegionWarFinalController.h"
#include "features/legion/war/screens/ZVLegionWarJoinController.h"
#include "features/legion/war/screens/ZVLegionWarQualifyController.h"
#include "features/pvp/LadderManager.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Stage = LegionWarTimeLine;
using LegionWarTest = LegionTest;

constexpr char kJoin[] = "ZVLegionWarJoinView";
constexpr char kQualify[] = "ZVLegionWarQualifyView";
constexpr char kFinal[] = "ZVLegionWarFinalView";

/// Moves the stages instead of the clock, which every reply sets again.
void SetStage(Stage stage) {
    auto& times = TestLegionRankData::LegionWarTimes();
    // Day -1 is before this week and day 8 after it, so the stage holds at whatever time the tests
    // run. For SemiFinalEnter, stage 3, entries 0 to 2 have passed and 3 to 9 are still to come.
    for (size_t i = 0; i < times.size(); ++i) times[i].day = i < size_t(stage) ? -1 : 8;
}

// Stands in for the selection on the join screen, so that the final screen can be opened directly.
// The player's legion 17 comes first because it belongs on the left, and places 1 and 4 form the
// first pairing.
void ChooseSemiFinal(Stage stage) {
    SetStage(stage);
    LegionWarChoice::Get()._WarType = WarType::Semifinal;
    LegionWarChoice::Get().Legions = {
        {{17, "Dawnwatch", "Legion_Badge_Icon_1", 1, 2650}, {33, "Saltwind", "Legion_Badge_Icon_1", 4, 1240}}};
}

/// Opponents have random positions and may overlap, which the tour would report. So this stops one wave and places its
/// opponents side by side.
void SpreadEnemies() {
    auto& enemies = *GlobalMenuManager::Instance()->GetMenu<ZVLegionWarQualifyController>(kQualify)->Enemies;
    // Waits for the first opponents, but at most 100 frames of 0.1 seconds, so a wave that doesn't
    // come can't hang the tour.
    for (int frame = 0; frame < 100 && enemies.num == 0; ++frame) RunFrame(0.1f);
    Vec3 place(-900, 1100, 0);
    for (auto* marker : enemies.GetSceneObject().GetAllBelow<FlowEnemyHud>()) {
        // A disabled marker no longer moves itself, so it stays at the place set next.
        marker->SetEnabled(false);
        marker->GetSceneObject().SetLocalPosition(place);
        // Each marker goes 600 to the right and 700 down: (-900, 1100), (-300, 400), (300, -300)
        // and so on.
        place += Vec3(600, -700, 0);
    }
    enemies.num = FlowEnemyHudController::MAX_NUM_TASK;
}

TEST_F(LegionWarTest, TheStageFollowsTheLocalWeek) {
    // In summer, this zone is two hours ahead of UTC. Sunday 1:00 is still Saturday 23:00 in UTC,
    // so a stage worked out from UTC days would fail.
    SetLocalTimeZone("CET-1CEST,M3.5.0,M10.5.0/3");
    // June 29 is a Monday and July 5 the Sunday of the same week. The times lie on or just before
    // the ends in the table: at 0:59:58 the qualifying stage still runs, at 1:00:00 it is over.
    const std::pair<const char*, Stage> cases[] = {
        {"2026-06-29 00:00:00", Stage::QualifyGame},     {"2026-07-05 00:59:58", Stage::QualifyGame},
        {"2026-07-05 01:00:00", Stage::BeforeSemifinal}, {"2026-07-05 06:10:00", Stage::SemiFinalEnter},
        {"2026-07-05 07:25:00", Stage::SemiFinalMaster}, {"2026-07-05 07:30:00", Stage::SemiFinal},
        {"2026-07-05 22:29:00", Stage::FinalMaster},     {"2026-07-05 23:00:00", Stage::AfterFinal}};
    for (const auto& [time, stage] : cases) {
        // The cases are written in local time, while the clock takes seconds in UTC.
        Time::SetNow(double(DateTime::Parse(time)->ToUtc().ToUnixSeconds()));
        SceneObject::Create("clock").Add<ZVLegionWarTimeLine>();
        EXPECT_EQ(ZVLegionWarTimeLine::TimeNow(), stage) << time;
    }
}

TEST_F(LegionWarTest, AMemberEntersTheOwnPairingAndWatchesTheOther) {
    SetStage(Stage::SemiFinalEnter);
    auto& join = Show<ZVLegionWarJoinController>(kJoin);
    // The list as received ends with the player's own entry, while the displayed one starts with
    // the best legion. Legion 17 is both.
    EXPECT_EQ(ZVLegionWarManager::Instance().LegionRankList->Rows.back()->id, 17);
    EXPECT_EQ(join._QualifyRankDynamicScorll->GetDataItems().at(0).id, 17);
    user.Click("OnClickSemifinal");
    // The member's own pairing has no button for watching; only the other one can be checked.
    EXPECT_FALSE(join.CheckButtons[0]->GetSceneObject().IsActive());
    user.Click("Check1");
    // Field number 1 is the second legion against the third, and type 0 is the water field.
    EXPECT_THAT(TakeFields("/awar/enterSemibattleField", {"fieldNumber", "type"}), ElementsAre("[1,0]"));
    // Nightowls are third in the ranking, so they are the opponents in this pairing.
    EXPECT_EQ(Find<ZVLegionWarFinalController>(kFinal).EnemyLegionName->GetText(), "Nightowls");
}

TEST_F(LegionWarTest, TheJoinScreenFollowsTheStagesWhileItIsOpen) {
    SetStage(Stage::QualifyGame);
    auto& join = Show<ZVLegionWarJoinController>(kJoin);
    EXPECT_TRUE(join.JoinButton->IsActive());
    EXPECT_FALSE(join._QualifyRankDynamicScorll->GetDataItems().at(0).enter);

    SetStage(Stage::BeforeSemifinal);
    // SetStage changes only the table. Tick makes the open screen's timeline look at it again, and
    // the frame after it gives the screen time to react.
    join.GetSceneObject().Get<ZVLegionWarTimeLine>()->Tick();
    RunFrame(0.1f);
    EXPECT_FALSE(join.JoinButton->IsActive());
    EXPECT_TRUE(join._QualifyRankDynamicScorll->GetDataItems().at(0).enter);
}

TEST_F(LegionWarTest, TheRewardsNameTheQualifiedLegionsOnce) {
    Show<ZVLegionWarJoinController>(kJoin);
    std::vector<std::string> names;
    for (const auto& legion : Show<ZVLegionWarAwardController>("ZVLegionWarAwardScreenView").LegionItems)
        names.push_back(legion->Name->GetText());
    // Dawnwatch is in the rank list twice, as the leader and as the player's own legion, but may
    // have only one reward row.
    EXPECT_THAT(names, ElementsAre("Dawnwatch", "Ironleaf", "Nightowls", "Saltwind"));
}

TEST_F(LegionWarTest, APositionIsTakenUnlessItsHolderRanksBetterOrTheServerRefuses) {
    ChooseSemiFinal(Stage::SemiFinalEnter);
    // The rank decides whose position can be taken, so it is set before the screen opens.
    LadderManager::Instance().Info->Rank = 50;
    auto& screen = Show<ZVLegionWarFinalController>(kFinal);
    // This holder ranks better than 50, so the click must send nothing. The single request
    // expected below belongs to position 2.
    screen.UsFinalItems[0]->OnReplaceClick();
    screen.UsFinalItems[2]->OnReplaceClick();
    EXPECT_THAT(TakeFields("/awar/changeBattleFieldPosition", {"toType", "toPosition", "aid"}),
                ElementsAre("[0,2,17]"));
    EXPECT_EQ(screen.UsFinalItems[2]->Name->GetText(), "Mira");
    EXPECT_FALSE(screen.UsFinalItems[1]->Replace->IsActive());

    // Moves to another field and waits for its players, so that the refusal below meets a field
    // that has finished loading.
    screen.OnFireTabClick();
    AwaitReplies();
    // The second path fails, too, so that the field can't be requested again.
    for (const char* path : {"/awar/changeBattleFieldPosition", "/awar/enterSemibattleField"}) game.Fail(path, "no");
    screen.UsFinalItems[4]->OnReplaceClick();
    ExpectFailedRequest();
    // The player was not left in the refused position: it is free again and can still be taken.
    EXPECT_TRUE(screen.UsFinalItems[4]->Empty->IsActive());
    EXPECT_TRUE(screen.UsFinalItems[4]->Replace->IsActive());
}

TEST_F(LegionWarTest, ALateReplyLeavesTheChosenFieldAlone) {
    ChooseSemiFinal(Stage::SemiFinalEnter);
    auto& screen = Show<ZVLegionWarFinalController>(kFinal);
    // Drops the requests from opening the screen, so that only those after the change of field are
    // compared.
    game.TakeRequests();
    game.Fail("/awar/changeBattleFieldPosition", "no");
    screen.UsFinalItems[2]->OnReplaceClick();
    // Changes the field while the request for position 2 is still unanswered, so its failure
    // arrives when the fire field is already chosen.
    screen.OnFireTabClick();
    ExpectFailedRequest();
    // Only type 2, the fire field, was requested. The late failure must not ask for the water
    // field again.
    EXPECT_THAT(TakeFields("/awar/enterSemibattleField", {"type"}), ElementsAre("[2]"));
    // Position 2 of the fire field is free, so neither the attempted move nor its undoing has
    // touched it.
    EXPECT_EQ(screen.UsFinalItems[2]->ItemData->Name, std::nullopt);
}

TEST_F(LegionWarTest, PositionsWithoutDataKeepTheirPlaces) {
    FinalPlayerList field;
    // Uses OnUpdate because only a full list defines positions; a merge would match the players by
    // uid. The null and the empty object each have to keep a place.
    field.OnUpdate(JSON::Parse(R"({"hometeam": [null, {"uid": 7, "name": "A"}, {}, {"uid": 8, "name": "B"}]})"));
    ASSERT_EQ(field.HomeTeam.size(), 4);
    EXPECT_EQ(field.HomeTeam[1]->Name, "A");
    EXPECT_EQ(field.HomeTeam[3]->Name, "B");
}

TEST_F(LegionWarTest, TheJoinScreenFindsOutWhoLeads) {
    // No player has uid 0, so PlayerData finds no match with the owner until the join screen has
    // brought in the real one.
    LegionModel::GetInstance().legionData.ownerUID = 0;
    EXPECT_FALSE(TestLegionRankData::PlayerData().IsMaster);
    Show<ZVLegionWarJoinController>(kJoin);
    EXPECT_TRUE(TestLegionRankData::PlayerData().IsMaster);
}

TEST_F(LegionWarTest, TheLeaderDragsOnlyInTheMasterStage) {
    ChooseSemiFinal(Stage::SemiFinalEnter);
    auto& screen = Show<ZVLegionWarFinalController>(kFinal);
    // Two seconds let the positions come to rest before the drag needs to hit them.
    RunFrames(20, 0.1f);
    user.DragOnto("Us0", "Us3");
    // In the Enter stage, even the leader's drag must send nothing.
    EXPECT_THAT(TakeFields("/awar/leaderChangeMemberPosition", {}), IsEmpty());

    SetStage(Stage::SemiFinalMaster);
    // The screen is still open from the stage before, so its timeline has to notice the Master
    // stage first.
    screen.GetSceneObject().Get<ZVLegionWarTimeLine>()->Tick();
    user.DragOnto("Us0", "Us3");
    EXPECT_THAT(TakeFields("/awar/leaderChangeMemberPosition", {"position1", "position2"}), ElementsAre("[0,3]"));
    EXPECT_EQ(screen.UsFinalItems[3]->ItemData->Name, "Rowan");
}

TEST_F(LegionWarTest, PushesOfAnySizeLeaveTheFieldWorking) {
    ChooseSemiFinal(Stage::SemiFinal);
    auto& screen = Show<ZVLegionWarFinalController>(kFinal);
    auto& war = ZVLegionWarManager::Instance();
    // The first two pushes carry no data at all, and the third has more positions than the five of
    // a team and more fields than the three there are.
    war.Async("allianceBattleSemiAndFinalPlayers", {});
    war.Async("alliancePreBattlePlayers", {});
    war.Async("allianceBattleSemiAndFinalPlayers", JSON::Parse(R"({"battleField": {"battleField": [
        {"hometeam": [{}, {"name": "A"}, {"name": ""}, {}, {}, {}, {}]}, {}, {}, {}, {}]}})"));
    // Only A counts as present: the position with an empty name is free, and the surplus positions
    // don't raise the total above 5.
    EXPECT_EQ(screen.NumLabel[0]->GetText(), "1/5");
    EXPECT_EQ(screen.UsFinalItems[1]->Name->GetText(), "A");
}

TEST_F(LegionWarTest, AClaimedChestStaysOpenAndOpponentsComeInWaves) {
    auto& screen = Show<ZVLegionWarQualifyController>(kQualify);
    // Pushes a settlement as the server does after a fight, with the winner's new score.
    const auto win = [](int score) {
        const Table winner{{"uid", 1}, {"score", score}};
        ZVLegionWarManager::Instance().Async("alliancePreBattlePlayers",
                                             Table{{"allianceWarSettlement", Table{{"winner", winner}}}});
    };
    win(65);
    user.Click("Chest1");
    EXPECT_THAT(TakeFields("/awar/receiveScoreReward", {"stage_id"}), ElementsAre(R"(["710102"])"));
    // The second push makes the chests be worked out again, which must not turn the claimed one
    // back into a claimable one.
    win(100);
    EXPECT_EQ(screen.m_Chests[1].StageData.ReceiveState, eReceiveState::have);
    EXPECT_EQ(screen.m_Chests[2].StageData.ReceiveState, eReceiveState::can);
    // 180 frames of 0.1 seconds are 18 seconds, in which 12 opponents appear.
    RunFrames(180, 0.1f);
    EXPECT_EQ(screen.Enemies->num, 12);
}

TEST_F(LegionWarTest, RefusedOpponentsAreNotAskedForWithEachWave) {
    game.Fail("/awar/barragePlayerList", "no");
    Show<ZVLegionWarQualifyController>(kQualify);
    // The same 18 seconds bring 12 opponents in the test above. Here the refused request must not
    // be repeated for each wave.
    RunFrames(180, 0.1f);
    EXPECT_THAT(TakeFields("/awar/barragePlayerList", {}), testing::SizeIs(1));
    RunFrames(180, 0.1f);
    EXPECT_THAT(TakeFields("/awar/barragePlayerList", {}), testing::SizeIs(1));
    ExpectFailedRequest();
}

TEST_F(LegionWarTest, ARefusedFieldDoesntShowThePositionsOfTheOneBefore) {
    ChooseSemiFinal(Stage::SemiFinalEnter);
    auto& screen = Show<ZVLegionWarFinalController>(kFinal);
    // Makes sure that the first field has a player at this position; otherwise the last check
    // would pass without proving anything.
    EXPECT_TRUE(screen.UsFinalItems[0]->Filled->IsActive());
    game.Fail("/awar/enterSemibattleField", "no");
    screen.OnFireTabClick();
    ExpectFailedRequest();
    EXPECT_FALSE(screen.UsFinalItems[0]->Filled->IsActive());
}

}  // namespace

TOUR(ZVLegionWarJoinView) {
    // The stage is set first, so that the screen already opens in it.
    SetStage(Stage::BeforeSemifinal), Open(kJoin);
}
TOUR(ZVLegionWarJoinView, Semifinal) {
    SetStage(Stage::SemiFinalEnter), Open(kJoin), Press("OnClickSemifinal");
}
TOUR(ZVLegionWarQualifyView) {
    Spare("Enemies/Enemy");
    Open(kQualify), SpreadEnemies();
}
TOUR(ZVLegionWarQualifyView, Scores) {
    Spare("Enemies/Enemy");
    Open(kJoin), Open(kQualify), SpreadEnemies(), Press("OnScoreBoardBtnClick");
}
TOUR(ZVLegionWarFinalView) {
    // After a change of field, the positions are still moving when the tour checks them.
    for (const char* tab : {"OnWaterTabClick", "OnWindTabClick", "OnFireTabClick"}) Spare(tab);
    for (int i = 0; i < 5; ++i) Spare("ItemManager/Us" + ToText(i) + "/Replace");
    ChooseSemiFinal(Stage::SemiFinalEnter), Open(kFinal);
}
TOUR(ZVLegionWarFinalView, Leader) {
    for (const char* tab : {"OnWaterTabClick", "OnWindTabClick", "OnFireTabClick"}) Spare(tab);
    // The Master stage shows the screen as the leader sees it when rearranging the members.
    ChooseSemiFinal(Stage::SemiFinalMaster), Open(kFinal);
}
TOUR(ZVLegionWarAwardScreenView) {
    // No tab is pressed before, so the rewards are those of the qualifying stage, the default
    // choice. The next two tours press another tab first.
    Open(kJoin), Press("OnInfoBtnClick");
}
TOUR(ZVLegionWarAwardScreenView, Semifinal) {
    Open(kJoin), Press("OnClickSemifinal"), Press("OnInfoBtnClick");
}
TOUR(ZVLegionWarAwardScreenView, Final) {
    Open(kJoin), Press("OnClickFinal"), Press("OnInfoBtnClick");
}

}  // namespace game
