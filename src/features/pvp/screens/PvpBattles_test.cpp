/*
 * Plays whole PvP matches against the practice server: from the mode's screen into a battle,
 * through the result and back. The tests open a screen by name, wait until its component exists
 * under the menu manager, and then click as a player would. RunFollowUps lets the server make its
 * next move, and FightAndReturn covers the part that the modes share.
 */
#include "core/json/Dot.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/battle/BattleResultScreenController.h"
#include "features/pvp/LadderManager.h"
#include "features/pvp/herobattle/ZVHeroBattleModel.h"
#include "features/pvp/screens/arena/ArenaHudUI.h"
#include "features/pvp/screens/herobattle/ZVHeroBattleHudController.h"
#include "features/pvp/screens/herobattle/ZVHeroBattleMatchHudController.h"
#include "features/pvp/screens/ladder/LadderController.h"
#include "scenes/testing/BattleTest.h"

namespace game {

using namespace QZ;

namespace {

/// Plays each mode from its screen through a battle and back.
class PvpBattlesTest : public BattleTest {
protected:
    // Gives null while the screen doesn't exist. A screen that is found can still be loading,
    // which is why FightAndReturn also asks for IsOpen.
    template <class Screen>
    static Screen* FindShown() {
        return GlobalMenuManager::Instance()->GetSceneObject().GetBelow<Screen>();
    }
    // The server has to be idle first; the 15 frames afterwards give the screens time to react to
    // its last answer.
    static void Settle() {
        PlayUntil(practice::GameServer::IsIdle);
        RunFrames(15, kFrame);
    }
    // Looks the screen up again after settling, since the object found first may have been
    // replaced by then.
    template <class Screen>
    static Screen& WaitFor() {
        PlayUntil([] { return FindShown<Screen>() != nullptr; });
        Settle();
        return *Ref(FindShown<Screen>());
    }
    void Press(std::string_view path) {
        user.Click(path);
        Settle();
    }

    /// Taps through the result screen until the mode's screen is open again.
    template <class Screen>
    static Screen& FightAndReturn() {
        PlayUntil([] { return ZVCombatEventReceiver::Instance() && Driver().BattleStartFXPlayed; });
        FightToTheEnd();
        WaitFor<BattleResultScreenController>();
        // The condition does the tapping itself: each call holds a finger down for 2 frames,
        // releases it, waits 8 more and leaves the next check to PlayUntil, until no result screen
        // is left.
        PlayUntil([&] {
            if (!FindShown<BattleResultScreenController>()) return true;
            GetInput().PressFinger(0, UIRoot::ToPixels({0, -0.9f, 0}));
            RunFrames(2, kFrame);
            GetInput().Release(0);
            RunFrames(8, kFrame);
            return false;
        });
        // The mode's screen is loaded behind the loading screen, and only opens afterwards.
        PlayUntil([] { return FindShown<Screen>() && FindShown<Screen>()->IsOpen(); });
        return WaitFor<Screen>();
    }
};

TEST_F(PvpBattlesTest, AnArenaWinTakesTheOpponentsPlace) {
    GlobalMenuManager::Instance()->Open("ArenaHudUI");
    WaitFor<ArenaHudUI>();
    user.Click("challengers/0/startButton");
    EXPECT_EQ(FightAndReturn<ArenaHudUI>().rankLabel->GetText(), "27");
}

// The server moves twice: the first RunFollowUps leads to the formation, the second to the battle.
// The opponent has to be ready in between, as soon as the player has confirmed.
TEST_F(PvpBattlesTest, ALadderMatchLeadsThroughTheFormationToNewPoints) {
    GlobalMenuManager::Instance()->Open("LadderUI");
    WaitFor<LadderController>();
    Press("Match");
    game.RunFollowUps();
    WaitFor<BattleReadyHudController>();
    Press("BattleBtn");
    EXPECT_TRUE(LadderManager::Instance().OtherPrepareOK);
    game.RunFollowUps();
    const auto& ladder = FightAndReturn<LadderController>();
    EXPECT_EQ(ladder.ProgressBarLabel->GetText(), "664/900");
    EXPECT_TRUE(ladder.MatchBtn->IsActive());
}

TEST_F(PvpBattlesTest, BansAndPicksLeadToABattleThatCountsForTheRun) {
    const HeroBattleChoiceData& data = ZVHeroBattleModel::GetInstance().choiceData;
    // The size is read before the server moves, as the choice may arrive during RunFollowUps. The
    // reference must be to the model's own list, or its growth would never be seen.
    const auto letServerChoose = [&](const HeroCells& choices) {
        const size_t before = choices.size();
        game.RunFollowUps();
        PlayUntil([&] { return choices.size() > before; });
        RunFrames(2, kFrame);
    };
    GlobalMenuManager::Instance()->Open("ZVHeroBattleMatch");
    WaitFor<ZVHeroBattleMatchHudController>();
    Press("Match_Button");
    game.RunFollowUps();
    WaitFor<ZVHeroBattleHudController>();

    Press("OnFireClick");
    Press("centerOnChild/listPage/1");
    const std::string banned = ToText(data.choiceHeroTplID);
    // Drops the requests made so far, so that the first one taken below is the ban.
    game.TakeRequests();
    Press("confirmBanBtn");
    EXPECT_EQ(game.TakeRequests().at(0).data["tplID"], Value(banned));
    letServerChoose(data.otherBans);

    // The player makes only this pick by hand. The loop below then waits for five more: three of
    // the opponent and two of the player, in turns.
    Press("OnWaterClick");
    Press("centerOnChild/listPage/0");
    Press("confirmBtn");
    // The player's other two turns end with a timeout.
    for (const HeroCells* side :
         {&data.otherChoices, &data.selfChoices, &data.otherChoices, &data.selfChoices, &data.otherChoices})
        letServerChoose(*side);

    const auto& lobby = FightAndReturn<ZVHeroBattleMatchHudController>();
    const HeroBattleMatchData& run = ZVHeroBattleModel::GetInstance().matchData;
    // The sum is checked because the test doesn't depend on who wins: a victory and a defeat both
    // add one to the run.
    EXPECT_EQ(run.victoryNum + run.defeatNum, 9);
    EXPECT_TRUE(lobby.matchBtn->IsActive());
    EXPECT_EQ(SceneLogic::SceneState(), eSceneState::SceneLoop);
}

}  // namespace

}  // namespace game
