/*
 * Plays whole battles through the real screens, with the server's answers prepared in advance. The
 * first test goes from the formation screen through a win and a defeat back to the land, and the
 * second fights two tower floors in a row. Frames run until a condition holds, so each step relies
 * on the state for which the step before it has waited.
 */
#include "engine/testing/TestUser.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/battle/BattleResultScreenController.h"
#include "features/battle/results/CampaignStarController.h"
#include "features/battle/rewards/BoxRewardRatingZV.h"
#include "features/campaigns/tower/InfiniteChallengeManager.h"
#include "features/campaigns/tower/InfiniteChallengeRatingDialogYQ.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "scenes/SceneScreens.h"
#include "scenes/testing/BattleTest.h"

namespace game {

namespace {

class WholeBattleTest : public BattleTest {
protected:
    // Null while no such screen is below the menu manager. The tests use this both to wait for a
    // screen and to check that it has gone.
    template <class Part>
    static Part* FindShown() {
        return GlobalMenuManager::Instance()->GetSceneObject().GetBelow<Part>();
    }

    static void RequestBattle() {
        Logic().RequestCombatTransition(eBattleType::MainCampaignBattle, Hero().GetPosition(), Quat(), {});
    }

    static void WaitForStart() {
        // The receiver is checked first, so the driver is asked only once the receiver exists.
        PlayUntil([] { return ZVCombatEventReceiver::Instance() && Driver().BattleStartFXPlayed; });
    }

    // The same request as RequestBattle, but made from the loading screen's callback, so that
    // Fight covers both ways of starting.
    static void RequestBehindLoadingScreen() { SceneScreens::ShowLoading(RequestBattle); }

    /// Plays a battle, from the formation screen until the player can leave the result screen.
    BattleResultScreenController& Fight(const char* battleFile, const QZ::Action<>& start) {
        const Table battle{{"name", battleFile}, {"combatType", "MainCampaignBattle"}};
        // The answer has to be registered before the battle is requested, which happens after the
        // click on BattleBtn below.
        game.Answer("/scenes/mainland/requestPvECombatTransition", {{"@battle", battle}});
        BattleReadyHudController::Open(eBattleType::MainCampaignBattle, start);
        PlayUntil([] { return FindShown<BattleReadyHudController>() != nullptr; });
        RunFrames(10, kFrame);
        TestUser().Click("BattleBtn");
        WaitForStart();
        EXPECT_FALSE(FindShown<BattleReadyHudController>());
        EXPECT_EQ(Store().GetTeamCount(0), 4) << "the player's formation";

        FightToTheEnd();
        PlayUntil([] { return FindShown<BattleResultScreenController>() != nullptr; });
        auto& result = *FindShown<BattleResultScreenController>();
        // The screen can be found before it takes input. Waiting for the collider keeps the
        // caller's first tap from being lost.
        PlayUntil([&] { return result.ScreenCollider->IsActive(); });
        return result;
    }

    /// Taps below the panels, because a tap in the middle would open a reward's tooltip.
    static void TapBelowPanels() {
        GetInput().PressFinger(0, UIRoot::ToPixels({0, -0.8f, 0}));
        // Frames run between press and release, so that the input is seen as a finger going down
        // and then up.
        RunFrames(2, kFrame);
        GetInput().Release(0);
        RunFrames(2, kFrame);
    }

    void Leave() {
        TapBelowPanels();
        WaitForScene("Mainland_Harbour");
        EXPECT_FALSE(FindShown<BattleResultScreenController>());
    }
};

TEST_F(WholeBattleTest, AWinAndADefeatLeadFromTheFormationBackToTheLand) {
    // Read before the battle, because the check at the end compares the difference: 500 gold must
    // have become 800.
    const int32_t gold = BalanceResourceUtil::GetUserGold();
    // The reference may be used only until Leave, which expects the result screen to be gone.
    const auto& result = Fight("ShortWin", RequestBattle);
    PlayUntil([] {
        const auto* stars = FindShown<CampaignStarController>();
        return stars && stars->m_3->StarIcon().GetSpriteName() == stars->m_3->m_light;
    });
    // This tap moves the result screen on and doesn't leave it. Leave follows only once the box
    // reward sets ShowOK.
    TapBelowPanels();
    PlayUntil([&] { return result.BoxRewardRating->ShowOK; });
    Leave();
    EXPECT_EQ(BalanceResourceUtil::GetUserGold(), gold + 300);

    EXPECT_TRUE(Fight("Defeat", RequestBehindLoadingScreen).DefeatMessage->IsActive());
    // The win came first, so rewards kept from it would make this check fail.
    EXPECT_THAT(BattleResultScreenController::GetRewardItemDatas(), testing::IsEmpty());
    Leave();
}

TEST_F(WholeBattleTest, ABattleForTheTowersNextFloorHasAHudOfItsOwn) {
    InfiniteChallengeManager::Instance().GetInfo();
    PlayUntil([] { return InfiniteChallengeManager::Instance().Info->CurrentLayer == 3; });
    InfiniteChallengeManager::Instance().Challenge();
    WaitForStart();
    // Kept to notice the change of battles: the reference becomes null when the first battle's HUD
    // is destroyed.
    const Ref firstHud = ZVCombatHudController::Instance();
    FightToTheEnd();
    PlayUntil([] { return FindShown<InfiniteChallengeRatingDialogYQ>() != nullptr; });
    EXPECT_EQ(FindShown<InfiniteChallengeRatingDialogYQ>()->m_TitleLabel->GetText(), "Rewards of floor 3");

    user.Wait(1);
    user.Click("m_NextBtn");
    // Without this wait, WaitForStart could return at once, because the finished battle's receiver
    // and start effect would still satisfy its condition.
    PlayUntil([&] { return !firstHud; });
    WaitForStart();
    FightToTheEnd();
    PlayUntil([] { return FindShown<InfiniteChallengeRatingDialogYQ>() != nullptr; });
    EXPECT_EQ(FindShown<InfiniteChallengeRatingDialogYQ>()->m_TitleLabel->GetText(), "Rewards of floor 4");
}

}  // namespace

}  // namespace game
