/*
 * Plays whole battles against the test's game server, with taps and clicks for the player and
 * pushed or altered replies for the server. A test enters a battle from a file or by a pushed
 * message, runs frames until the stage reaches a wanted state, and compares outcome, hit points,
 * views and the requests that the game has sent. Pauses go through the Hub, and coming back from
 * one makes the game ask for /combat/resume. The login test builds on FlowTest instead, because
 * the battle must be in the player's data before the game begins.
 */
#include "combat/sync/CombatManager.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Rendering.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/testing/BattleTest.h"
#include "service/Hub.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/testing/ScreenCheck.h"

#include <algorithm>

namespace game {
namespace {

using testing::Contains;

class WholeBattleTest : public BattleTest {
protected:
    static void ExpectTheServersHealth() {
        // Walks the server's records rather than the fighters on the stage, and finds each fighter
        // by the record's ActionId.
        for (const CombatCharacterPtr& record : Store().GetCharacterList())
            EXPECT_EQ(Fighter(record->ActionId).GetHP(), record->Hp) << record->ToString();
    }
    static void SendToBackground(bool paused) { QZ::Lumox::Hub::Instance().OnPause(paused); }
};

// The driver logs an error whenever its hit points stray from the server's, which fails these tests at any turn.

TEST_F(WholeBattleTest, EachBattleFilePlaysFromTheMainLandToItsEndAndBack) {
    for (const auto& [file, outcome] :
         {std::pair("ShortWin", eCombatOutcome::Win), std::pair("Defeat", eCombatOutcome::Lose),
          std::pair("SixAgainstSix", eCombatOutcome::Win)}) {
        SCOPED_TRACE(file);
        Enter(file);
        for (size_t position = 0; position < 6; ++position) CombatPreferences::SetUsesSpecialSkill(position, true);
        Hud().SetSpeedMode(2, true);
        FightToTheEnd();
        EXPECT_EQ(Logic().CombatOutCome(), outcome);
        // The battle ran in speed mode 2, and its pace must not carry over into the land.
        EXPECT_EQ(GetClock().scale, 1);
        ExpectTheServersHealth();
        ReturnToLand();
        EXPECT_FALSE(CombatLogic::Instance().Ready());
        // The special skills were switched on for all six positions; without the reset they would
        // stay on for the next file and the next test.
        CombatPreferences::Reset();
    }
}

TEST_F(WholeBattleTest, APushedBattleIsWonByHandAndTheWinnersDance) {
    game.Push("SceneManager", "combatTransition", Table{{"combat", Table{{"combatId", 1}, {"myTeamIndex", 0}}}});
    PlayUntil([] { return ZVCombatEventReceiver::Instance() && Driver().BattleStartFXPlayed; });
    while (!Driver().HasPlayedLastEvent() && !HasFailure()) {
        // Fighter 4 is the target once fighter 2 is dead, so that the battle can still be won.
        if (Store().NeedSetSkill) Tap(Fighter(2).IsAlive() ? 2 : 4);
        // A frame must pass between the tap and the wait: while NeedSetSkill is still set from
        // this turn, the wait would end at once.
        RunFrame(kFrame);
        PlayUntil([] { return Store().NeedSetSkill || Driver().HasPlayedLastEvent(); });
        RunFrame(kFrame);
    }
    PlayUntil([] { return Fighter(1).GetMoveState() == CombatantMoveState::kVictoryDance; });
    WaitForResult();
    EXPECT_THAT(game.TakePaths(), Contains("/combat/lastEventPlayed").Times(1));
}

TEST_F(WholeBattleTest, AfterABattleTheMinersGoBackToWorkInDaylight) {
    // Read before the battle, which darkens the stage; the land must come back to this value
    // within 0.01.
    const float daylight = GetRendering().ambientLight.r;
    const auto isAtWork = [] {
        return std::ranges::any_of(PlayerManager::sPlayerControllers(),
                                   [](const auto& character) { return character && character->playerUid() == 501; });
    };
    PlayUntil(isAtWork);
    Enter("ShortWin");
    // The miners have to be gone during the battle, or the wait after it would prove nothing.
    EXPECT_FALSE(isAtWork());
    EXPECT_LT(GetRendering().ambientLight.r, daylight);
    FightToTheEnd();
    ReturnToLand();
    PlayUntil(isAtWork);
    EXPECT_NEAR(GetRendering().ambientLight.r, daylight, 0.01);
}

TEST_F(WholeBattleTest, LeavingIsADefeatOnceThePlayerHasConfirmedIt) {
    Enter("ShortWin");
    WaitForChoice();
    // This click only brings up the question; the defeat comes with the OK below.
    user.Click("OnExitClick");
    user.Wait(0.5f);
    user.Click("OK");
    WaitForResult();
    EXPECT_EQ(Logic().CombatOutCome(), eCombatOutcome::Lose);
    EXPECT_FALSE(Store().NeedSetSkill);
}

TEST_F(WholeBattleTest, ABattleGoesOnAfterAPauseAtAnyMoment) {
    Enter("ShortWin");
    WaitForChoice();
    // The first pass pauses while the battle waits for a choice, the second while a skill is being
    // played.
    for (const bool isMidSkill : {false, true}) {
        if (isMidSkill) Tap(2), PlayUntil([] { return Driver().IsPlaying(); });
        SendToBackground(true);
        EXPECT_TRUE(CombatLogic::Instance().Paused);
        user.Wait(2);
        SendToBackground(false);
        WaitForChoice();
        // Taking the paths in each pass keeps the counts apart, so that the second pass doesn't
        // find the first one's resume as well.
        EXPECT_THAT(game.TakePaths(), Contains("/combat/resume").Times(1));
    }
    FightToTheEnd();
    ExpectTheServersHealth();
    ReturnToLand();
}

TEST_F(WholeBattleTest, APauseKeepsTheChatWithItsHalfWrittenMessage) {
    Enter("ShortWin");
    WaitForChoice();
    GlobalMenuManager::Instance()->Open("ChatHudView");
    PlayUntil([] { return FindShownView("ChatHudView"); });
    SendToBackground(true);
    SendToBackground(false);
    EXPECT_TRUE(stack.IsTop(*GlobalMenuManager::Instance()->GetMenu("ChatHudView")));
}

TEST_F(WholeBattleTest, ABattleThatHasEndedMeanwhileLeadsBackToTheLand) {
    Enter("ShortWin");
    WaitForChoice();
    // Without the "async" part of the replies the game doesn't hear that its battle has ended, and
    // has to find out when it resumes.
    game.Spoil([](const std::string&, Table& reply) { reply.Remove("async"); });
    CombatManager::Instance().RequestExitCombat(1);
    RunFramesUntil(practice::GameServer::IsIdle);
    // The replies must be whole again before the pause, since the answer to the resume is what
    // leads back to the land.
    game.Spoil(nullptr);
    SendToBackground(true);
    SendToBackground(false);
    WaitForScene("Mainland_Harbour");
}

TEST_F(WholeBattleTest, AResumeMayAnnounceTheBattleAnew) {
    Enter("ShortWin");
    WaitForChoice();
    const Table transition{{"component", "SceneManager"},
                           {"message", "combatTransition"},
                           {"payload", Table{{"combat", Table{{"combatId", 1}, {"myTeamIndex", 0}}}}}};
    game.Answer("/combat/resume", {{"@async", List{transition}}});
    // Drops the requests made on entering, so that the count below holds only the ready report
    // that follows the resume.
    game.TakeRequests();
    SendToBackground(true);
    SendToBackground(false);
    WaitForChoice();
    EXPECT_THAT(game.TakePaths(), Contains("/combat/clientCombatReady").Times(1));
    FightToTheEnd();
    ReturnToLand();
    EXPECT_FALSE(CombatLogic::Instance().Ready()) << "the battle is entered again";
}

TEST_F(WholeBattleTest, ABattleEndsAVisitWithoutOpeningTheFriends) {
    JQMineRoadDataManager::Instance().VisitPlayerMine(11);
    PlayUntil([] { return FindShownView("JQMinerVisitPlayerView") != nullptr; });
    Enter("ShortWin");
    EXPECT_FALSE(FindShownView("FriendHud"));
}

using BattleLoginTest = FlowTest;

TEST_F(BattleLoginTest, ALoginInTheMiddleOfABattleTakesItUpAgain) {
    const Table combat{{"combat_id", 1}};
    // The saved play state names battle 1, and it must be cached before BeginGame reads it.
    DataLookupsCache::Instance().CacheData(
        "playstate", Table{{"state", "Combat"}, {"pre_state", List{"MainLand", "MainLand"}}, {"Combat", combat}});
    CombatManager::Instance().RegisterListener(SceneObject::Create("FormerSession"), false, 1);
    CombatManager::Instance().UnRegisterListener();
    BeginGame();
    PlayUntil([] { return CombatSyncData::Instance().NeedSetSkill; });
    EXPECT_THAT(game.TakePaths(), Contains("/combat/resume").Times(1));
}

}  // namespace
}  // namespace game
