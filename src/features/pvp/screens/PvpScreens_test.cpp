/*
 * Checks the PvP screens without playing battles: arena, ladder, leaderboards and hero battle. A
 * test prepares the practice server with Answer, Fail, Delay or Push, opens a screen through
 * Visit, and then compares labels, models and the requests sent. Visit discards the requests made
 * while opening, so the expected paths hold only what the player's actions caused. Tests that
 * provoke refusals also collect the logged errors with TakeErrors.
 */
#include "core/json/Dot.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/pvp/ArenaManager.h"
#include "features/pvp/LadderManager.h"
#include "features/pvp/herobattle/ZVHeroBattleEvent.h"
#include "features/pvp/herobattle/ZVHeroBattleModel.h"
#include "features/pvp/ranks/RankPageController.h"
#include "features/pvp/ranks/UIRankController.h"
#include "features/pvp/screens/arena/ArenaHudUI.h"
#include "features/pvp/screens/arena/ArenaLogUI.h"
#include "features/pvp/screens/herobattle/ZVHeroBattleHudController.h"
#include "features/pvp/screens/herobattle/ZVHeroBattleMatchHudController.h"
#include "features/pvp/screens/ladder/LadderController.h"
#include "features/pvp/screens/ladder/MatchCountDownController.h"
#include "scenes/SceneLogic.h"
#include "service/Hub.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"

namespace game {

using namespace QZ;

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class PvpScreensTest : public GameTest {
protected:
    PvpScreensTest() : GameTest(AllManagers()) {}

    // Two rounds, because the frames after the first answers can send new requests, which the
    // second round waits for.
    void Settle() {
        for (int round = 0; round < 2; ++round) {
            RunFramesUntil(practice::GameServer::IsIdle);
            RunFrames(5, 0.1f);
        }
    }
    // The request list is emptied last, after settling. What a test wants to check about the
    // opening itself must therefore be seen in the screen or the model.
    template <class Screen>
    Screen& Visit(const std::string& name, const Value& param = {}) {
        GlobalMenuManager::Instance()->Open(name, param);
        Settle();
        game.TakeRequests();
        return *GlobalMenuManager::Instance()->GetMenu<Screen>(name);
    }
    void Press(std::string_view path) {
        user.Click(path);
        Settle();
    }
    /// Sets the model to a turn of the player.
    static const HeroBattleChoiceData& SetTurn(const char* status, const List& picks, const List& bans = {}) {
        // The player has uid 1 and the opponent 4294967297, whose low 32 bits are 1 as well. If
        // ids were cut to 32 bits, the opponent's bans would count as the player's.
        const Table own{{"uid", 1}, {"selectedTplIds", picks}};
        const Table other{{"uid", (int64_t{1} << 32) + 1}, {"bandTplIds", bans}};
        ZVHeroBattleAPI::HeroBattleData().OnUpdate(
            Table{{"sides", List{own, other}}, {"status", status}, {"opUid", 1}});
        return ZVHeroBattleModel::GetInstance().choiceData;
    }
};

// The pushed data uses up all 12 challenges, so the label goes to "0/12". Start must then send
// nothing and only ask; the request follows with OK, and one purchase gives "1/12".
TEST_F(PvpScreensTest, ArenaWithoutChallengesOffersAPurchaseInstead) {
    auto& arena = Visit<ArenaHudUI>("ArenaHudUI");
    EXPECT_EQ(arena.rankLabel->GetText(), "42");
    game.Push("ArenaManager", "sync", Table{{"arena", Table{{"info", Table{{"usedTimes", 12}, {"rank", 10000}}}}}});
    RunFramesUntil([&] { return arena.timesLabel->GetText() == "0/12"; });
    EXPECT_EQ(arena.rankLabel->GetText(), "10000+");

    Press("challengers/0/startButton");
    EXPECT_THAT(game.TakePaths(), IsEmpty());
    Press("Buttons/OK");
    EXPECT_THAT(game.TakePaths(), ElementsAre("/arena/buyChallengeTimes"));
    EXPECT_EQ(arena.timesLabel->GetText(), "1/12");
}

// Leaves the team screen in two ways: with its button while connected, which saves, and by
// clearing the stack after the connection has ended, which must not send anything to save.
TEST_F(PvpScreensTest, ArenaTeamIsSavedOnlyDuringTheSession) {
    Visit<ArenaHudUI>("ArenaHudUI").OnAdjustTeamClick();
    Settle();
    user.Click("BattleBtn");
    Settle();
    EXPECT_THAT(game.TakePaths(), testing::Contains("/arena/saveTeam"));

    Visit<ArenaHudUI>("ArenaHudUI").OnAdjustTeamClick();
    Settle();
    Lumox::Hub::Instance().Disconnect(true);
    // Forgets the paths up to the disconnection, so that the last check sees only what leaving the
    // screen sends.
    game.TakePaths();
    stack.ExitStack(true);
    Settle();
    EXPECT_THAT(game.TakePaths(), testing::Not(testing::Contains("/arena/saveTeam")));
}

TEST_F(PvpScreensTest, ArenaLogListsTheLatestFirstAndClearsTheRedPoint) {
    // Has to be set before the visit, because the red point is expected to be on as soon as the
    // arena is open.
    ArenaManager::Instance().IsRankChanged = true;
    auto& arena = Visit<ArenaHudUI>("ArenaHudUI");
    EXPECT_TRUE(arena.logRedPoint->IsActive());
    auto& log = Visit<ArenaLogUI>("ArenaLogUI");
    const auto id = [](const char* text) { return testing::Field(&ArenaBattleLog::id, text); };
    EXPECT_THAT(log.logScroll->GetDataItems(), ElementsAre(id("2"), id("3"), id("1")));
    log.Close();
    Settle();
    EXPECT_FALSE(arena.logRedPoint->IsActive());
}

// Covers both ends of a search. Going back while it runs must cancel it on the server and remove
// the screen; a refused start must leave the screen without the button of a running search.
TEST_F(PvpScreensTest, LadderSearchEndsWithARefusalOrTheScreen) {
    auto& ladder = Visit<LadderController>("LadderUI");
    EXPECT_EQ(ladder.WinRateLabel->GetText(), "62%");
    EXPECT_EQ(ladder.ProgressBarLabel->GetText(), "640/900");
    Press("Match");
    Press("backButton");
    EXPECT_THAT(game.TakePaths(), ElementsAre("/ladder/startMatch", "/ladder/cancelMatch"));
    EXPECT_FALSE(GlobalMenuManager::IsContain("LadderUI"));

    auto& again = Visit<LadderController>("LadderUI");
    game.Fail("/ladder/startMatch", "Busy");
    Press("Match");
    EXPECT_FALSE(again.MatchingBtn->IsActive());
    // Each also accepts an empty list, so this line only demands that no other kind of error was
    // logged.
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("LumoxAPI")));
}

// The search still runs on the server when the cancellation is refused, so the screen must keep
// showing it.
TEST_F(PvpScreensTest, LadderSearchGoesOnWhenTheServerRefusesToEndIt) {
    auto& ladder = Visit<LadderController>("LadderUI");
    Press("Match");
    game.Fail("/ladder/cancelMatch", "Busy");
    Press("Matching");
    EXPECT_TRUE(ladder.MatchingBtn->IsActive());
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("LumoxAPI")));
}

// The second press comes after the first answer and must not send another request.
TEST_F(PvpScreensTest, LadderBoxIsClaimedOnce) {
    Visit<LadderController>("LadderUI");
    Press("BoxSprite");
    Press("BoxSprite");
    EXPECT_THAT(game.TakePaths(), ElementsAre("/ladder/receiveEveryAward"));
}

TEST_F(PvpScreensTest, LadderBoxCountsAsClaimedAlthoughThePlayerHasGoneBack) {
    auto& ladder = Visit<LadderController>("LadderUI");
    // Calls the handler and Close directly, because Press would settle and so wait for the delayed
    // answer. This way the screen is closed while the answer is still on its way, and the claim
    // has to reach LadderManager without it.
    game.Delay("/ladder/receiveEveryAward", std::chrono::milliseconds(300));
    ladder.OnBoxBtnClick();
    ladder.Close();
    Settle();
    EXPECT_TRUE(LadderManager::Instance().Info->HasReceiveEverydayAward);
    EXPECT_THAT(TakeFloatingTexts(), testing::Not(IsEmpty()));
}

TEST_F(PvpScreensTest, MatchCountDownGivesUpAfterTheTimeout) {
    // Held as a Ref because the screen may be destroyed while waiting; the condition tests it for
    // null before asking IsOpen.
    const Ref screen = &Visit<MatchCountDownController>("MatchCountDownView");
    user.WaitUntil([&] { return !screen || !screen->IsOpen(); }, 70);
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(testing::HasSubstr("No opponent")));
    Settle();
    // Exactly one cancellation: neither the timeout nor the closing of the screen may add a
    // second.
    EXPECT_THAT(game.TakePaths(), testing::Contains("/ladder/cancelMatch").Times(1));
}

// The board is cut to 50 rows, the default of m_maxCount. Ranks count from 0 in the rows and from
// 1 in the label, so the player with uid 1 is in row 41 and the label says "42".
TEST_F(PvpScreensTest, ArenaBoardSortsCutsAndListsThePlayerOnce) {
    auto& screen = Visit<UIRankController>("RankView", "PersonalRankList/PersonalArenaRank");
    const auto& page = *screen.GetSceneObject().GetBelow<PersonalRankController>();
    const auto& rows = page.m_gridScroll->GetDataItems();
    ASSERT_EQ(rows.size(), 50u);
    for (int i = 0; i < 50; ++i) EXPECT_EQ(rows[i].m_Rank, i);
    EXPECT_EQ(rows[41].m_Uid, 1);
    EXPECT_EQ(page.m_localPlayerRankLabel->GetText(), "42");

    // Visit has emptied the request list, so the first request taken is the one for the pressed
    // row.
    Press("PersonalArenaRank/m_gridScroll/1");
    const Table sent = game.TakeRequests().at(0).data;
    EXPECT_EQ(Dot::Integer("uid", sent, 0), 52);
    EXPECT_EQ(Dot::String("data_type", sent, ""), "mirror");
}

TEST_F(PvpScreensTest, BoardShowsAnUnrankedPlayerAndOddRows) {
    // The three entries are a rank of -1, a row without an id, and a plain number instead of a
    // table. Two rows must remain, Ann's first, and the odd entry must not stop the board from
    // being shown.
    const List list{Table{{"r", -1}}, Table{{"r", 0}, {"t_id", 99}, {"un", "Ann"}}, 5};
    game.Answer("/rank/personal/fight", {{"rank", Table{{"personal", Table{{"fight", list}}}}}});
    const auto& page = *Visit<UIRankController>("RankView").GetSceneObject().GetBelow<PersonalRankController>();
    ASSERT_EQ(page.m_gridScroll->GetItemCount(), 2);
    EXPECT_EQ(page.m_gridScroll->GetDataItems()[0].m_Name, "Ann");
    EXPECT_TRUE(page.m_localPlayerRankOutOfRangeLabel->GetSceneObject().IsActive());
}

TEST_F(PvpScreensTest, ARefusedBoardIsToldAndAskedForAtTheNextVisit) {
    game.Fail("/rank/personal/fight", "^Try later");
    // A refusal must not count as fresh data: the second visit has to ask again and show the
    // dialog again. The dialog is accepted before the screen closes, so each round starts without
    // one.
    for (int visit = 0; visit < 2; ++visit) {
        auto& screen = Visit<UIRankController>("RankView");
        ASSERT_TRUE(stack.GetDialog().IsOpen()) << visit;
        stack.GetDialog().OnAcceptButtonClick();
        Settle();
        screen.Close();
        Settle();
    }
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("Fetch Data Error")));
}

// The turn has two picks with hero ids, "x", which is no number, and "7"; the points must still
// come out as 2. Of the heroes refused below, 10012 is banned by the opponent and 10013 already
// picked.
TEST_F(PvpScreensTest, HeroBattlePicksAreLimitedByPointsBansAndOwnership) {
    const auto& data = SetTurn("selecthero", {"10013", "10017", "x", "7"}, {"10012"});
    const auto& model = ZVHeroBattleModel::GetInstance();
    EXPECT_EQ(data.lessPoint, 2);
    // The ids of the two players are only different above 32 bits.
    EXPECT_EQ(data.otherBans.size(), 1u);
    EXPECT_TRUE(model.GetHeroCell(10011)->IsCanChoiceUse());
    EXPECT_FALSE(model.GetHeroCell(10021)->isSpend);
    for (const int id : {10012, 10013, 10022}) EXPECT_FALSE(model.GetHeroCell(id)->IsCanChoiceUse()) << id;

    // A new login must not carry over the picks of the match before it.
    game.LogInAgain();
    EXPECT_THAT(ZVHeroBattleModel::GetInstance().choiceData.selfChoices, IsEmpty());
}

// Whatever the reason for the refusal, the waiting state must end and the match button must come
// back, or the player could not try again.
TEST_F(PvpScreensTest, HeroBattleRefusedMatchLeavesNobodyWaiting) {
    auto& lobby = Visit<ZVHeroBattleMatchHudController>("ZVHeroBattleMatch");
    for (const char* error : {"no server found2", "Busy"}) {
        game.Fail("/clashofheroes/match", error);
        ZVHeroBattleEvent::Get().MatchOther();
        Settle();
        EXPECT_FALSE(ZVHeroBattleModel::GetInstance().matchData.isWaiting) << error;
        EXPECT_TRUE(lobby.matchBtn->IsActive());
    }
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("LumoxAPI")));
}

TEST_F(PvpScreensTest, HeroBattleRunEndsWithItsReward) {
    // The answer has to be in place before the visit, since the lobby takes the run from it. With
    // 4 wins and 3 losses the run is over: only the reward is left, and it can be claimed once.
    game.Answer("/clashofheroes/getInfo", {{"userClashOfHeroes", Table{{"win", 4}, {"lost", 3}}}});
    auto& lobby = Visit<ZVHeroBattleMatchHudController>("ZVHeroBattleMatch");
    EXPECT_FALSE(lobby.matchBtn->IsActive());
    Press("getRewardBtn");
    EXPECT_FALSE(lobby.getRewardBtn->IsActive());
    EXPECT_THAT(game.TakePaths(), ElementsAre("/clashofheroes/getReward"));
}

TEST_F(PvpScreensTest, HeroBattleRefusedChoicesCanBeTriedAgain) {
    // A refused choice must leave the button and its confirmation usable, so the same path is
    // expected twice. The status is set anew in each call, which moves the open screen from the
    // ban to the pick.
    const auto tryTwice = [this](const char* status, const std::string& button, const std::string& path) {
        SetTurn(status, {});
        game.Fail(path, "fail");
        Press(button);
        Press("Buttons/OK");
        Press(button);
        Press("Buttons/OK");
        EXPECT_THAT(game.TakePaths(), ElementsAre(path, path));
    };
    // Gives the model a running match before the screen opens.
    SetTurn("banhero", {});
    Visit<ZVHeroBattleHudController>("ZVHeroBattleMenu");
    tryTwice("banhero", "confirmBanBtn", "/clashofheroes/heroBan");
    tryTwice("selecthero", "confirmBtn", "/clashofheroes/heroChoice");
}

// Goes through the states of a match in order and checks after each that the scene isn't left in
// DelayCombatTransition, where another battle would have to wait.
TEST_F(PvpScreensTest, HeroBattleThatIsOverHoldsNoOtherBattleBack) {
    // As if a login repeated the end of the match.
    for (const char* status : {"selecthero", "battle", "finish"}) {
        SetTurn(status, {"10013"});
        EXPECT_NE(SceneLogic::SceneState(), eSceneState::DelayCombatTransition) << status;
    }
}

// The match goes from the ban straight to "finish", so no battle takes the player away; the
// screen's own button must open the lobby.
TEST_F(PvpScreensTest, HeroBattleWithoutABattleLeadsBackToTheLobby) {
    SetTurn("banhero", {});
    Visit<ZVHeroBattleHudController>("ZVHeroBattleMenu");
    SetTurn("finish", {});
    Settle();
    Press("leaveBtn");
    EXPECT_TRUE(GlobalMenuManager::Instance()->GetMenu("ZVHeroBattleMatch")->IsOpen());
}

}  // namespace

}  // namespace game
