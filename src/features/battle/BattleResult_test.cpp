/*
 * Exercises the result screen, and the reward, ladder, tower, sweep, boss and lobby displays
 * around it, against made-up server data. DeliverResults fills the shared DataLookupsCache and the
 * managers, and OpenResult then opens the screen for a battle type and an outcome. The tours just
 * bring the screens up, with a press in one of them. The tests start from the same results,
 * overwrite single paths in the cache where they need other values, and check labels, bars and
 * ScreenCollider.
 */
#include "combat/testing/CannedBattle.h"
#include "engine/assets/Resources.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/activities/instances/ResourceRatings.h"
#include "features/activities/instances/ZVResourseInstanceManager.h"
#include "features/battle/AllianceCopyBossBlood.h"
#include "features/battle/BattleResultScreenController.h"
#include "features/battle/results/CampaignStarController.h"
#include "features/battle/rewards/BlitzResultController.h"
#include "features/battle/rewards/BoxRewardRatingZV.h"
#include "features/battle/rewards/CampaignRewardsList.h"
#include "features/battle/rewards/RewardCardItem.h"
#include "features/campaigns/tower/InfiniteChallengeManager.h"
#include "features/common/items/ItemRewardDynamicScroll.h"
#include "features/common/items/UIShowItem.h"
#include "features/pvp/ArenaManager.h"
#include "features/pvp/screens/arena/ArenaRatingDialogZV.h"
#include "features/pvp/screens/ladder/LadderRatingDialogYQ.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/CampaignLogic.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

namespace {

using enum eBattleType;
using testing::ElementsAre;

Table Reward(const char* type, const char* id, int quantity) {
    return {{"type", type}, {"data", id}, {"quantity", quantity}};
}

// Item 1001 appears twice, so a display that sums equal items must show 2 + 3 = 5. Damage and bar
// exist both inside the gold and beside it, with different values, so reading the wrong one shows
// in the text.
Table MakeBattleRewards() {
    return {{"gold", Table{{"quantity", 120}, {"mul", 1.5}, {"damage", 0.35}, {"bar", 2}}},
            {"exp", Table{{"quantity", 90}}},
            {"damage", 0.8},
            {"bar", 3},
            {"rewardItems", List{Reward("gaminventory", "1001", 2), Reward("gaminventory", "50011", 1),
                                 Reward("gaminventory", "1001", 3)}}};
}

/// Stores the data that the server sends at the end of a battle, for all types of battles.
void DeliverResults() {
    const auto health = [](int hero, int hp) { return Table{{"hero_id", hero}, {"hp", hp}}; };
    // The arena test depends on this order: the first prize, the gold, is expected on the card
    // that the player picks, and the others on the remaining cards in turn.
    const List prizes{Reward("res", "gold", 800), Reward("gaminventory", "1001", 3), Reward("res", "hc", 10)};
    DataLookupsCache::Instance().CacheData(
        Table{{"stars", 2},
              {"combat", Table{{"rewards", List{MakeBattleRewards()}},
                               {"heroHp", List{health(101, 900), health(102, 0), health(103, 99999)}}}},
              {"arena", Table{{"info", Table{{"reward", prizes}}}}},
              {"ladder", Table{{"stage", "huangjin"}, {"point", 600}, {"changePoint", -12}}},
              {"infiniteChallenge", Table{{"currentLevel", 8}, {"award", prizes}}}});
    ArenaManager::Instance().Info->preRank = 41;
    ArenaManager::Instance().Info->rank = 28;
    ZVResourseInstanceManager::Instance().m_ActivityLevelTbl =
        std::make_shared<SpecialActivityLevelTemplate>(SpecialActivityLevelTemplate{.gold = 1000});
    // One below the currentLevel of 8 above, so the tower test can see it move.
    InfiniteChallengeManager::Instance().Info->CurrentLayer = 7;
}

void OpenResult(eBattleType kind, eCombatOutcome outcome = eCombatOutcome::Win, bool isFinished = false) {
    // While a result is visible, Show updates just the battle type and the finished flag. Without
    // closing the screen first, a second call would keep the earlier outcome.
    GlobalMenuManager::Instance()->CloseMenu("BattleResultScreen");
    GlobalMenuManager::Instance()->Open(
        "BattleResultScreen", Table{{"battleType", kind}, {"outCome", outcome}, {"campaignFinished", isFinished}});
}

// The ScreenCollider isn't pressed, because it leaves the screen and enters a scene.
#define RESULT_TOUR(Name, ...)       \
    TOUR(BattleResultScreen, Name) { \
        Spare("ScreenCollider");     \
        DeliverResults();            \
        OpenResult(__VA_ARGS__);     \
        Settle();                    \
        Settle();                    \
    }

// A tour that names no outcome shows a win. PVPBattle gets the plain banner and the lost
// MainCampaignBattle the defeat message, whereas the lost LadderBattle still gets its rating
// dialog.
RESULT_TOUR(Victory, PVPBattle)
RESULT_TOUR(Defeat, MainCampaignBattle, eCombatOutcome::Lose)
RESULT_TOUR(Campaign, MainCampaignBattle)
RESULT_TOUR(Challenge, ChallengeCampaign)
RESULT_TOUR(Expedition, ExpeditionBattle)
RESULT_TOUR(Ladder, LadderBattle, eCombatOutcome::Lose)
RESULT_TOUR(Treasury, TreasuryBattle)
RESULT_TOUR(Spring, ExpSpringBattle)
RESULT_TOUR(Tower, InfiniteChallenge)
RESULT_TOUR(Alliance, AllianceCampaignBattle)
RESULT_TOUR(Arena, ArenaBattle)
TOUR(BattleResultScreen, Box) {
    Spare("ScreenCollider");
    DeliverResults();
    OpenResult(TreasuryBattle);
    // Pressing is possible here because a TreasuryBattle with rewards answers the first tap with
    // the reward box instead of leaving.
    Press("ScreenCollider");
    user.Wait(2);
}
TOUR(Campaign_Blitz) {
    DataLookupsCache::Instance().CacheData("combat.rewards",
                                           List{MakeBattleRewards(), MakeBattleRewards(), MakeBattleRewards()});
    Open("Campaign_Blitz");
}
TOUR(CombatLobbyUI) {
    Open("CombatLobbyUI", Table{{"Id", 15011}});
}

class BattleResultTest : public GameTest {
protected:
    // GoogleTest builds a new fixture for each test, so paths that another test has overwritten,
    // such as "stars" or "ladder.stage", are back at these values.
    BattleResultTest() : GameTest(AllManagers()) { DeliverResults(); }

    BattleResultScreenController& Show(eBattleType kind, eCombatOutcome outcome = eCombatOutcome::Win,
                                       bool isFinished = false) {
        OpenResult(kind, outcome, isFinished);
        const auto find = [&] { return ui.GetSceneObject().GetBelow<BattleResultScreenController>(); };
        // The screen may not exist yet when Open returns, so the search is repeated until it finds
        // one.
        user.WaitUntil([&] { return find() != nullptr; });
        return *find();
    }

    template <class Part>
    Part& Shown() {
        Part* part = ui.GetSceneObject().GetBelow<Part>();
        // The exception fails this one test with a message, where using a null pointer could end
        // the whole run.
        if (!part) throw std::runtime_error("this part isn't shown");
        return *part;
    }
};

TEST_F(BattleResultTest, EveryKindAndOutcomeOffersAWayOn) {
    // Counting through the enumeration covers a type added before NationBattle without a change
    // here.
    for (int number = int(None); number <= int(NationBattle); ++number) {
        for (const auto& [outcome, isFinished] :
             {std::pair(eCombatOutcome::Win, false), {eCombatOutcome::Win, true}, {eCombatOutcome::Lose, false}}) {
            const auto kind = eBattleType(number);
            // A won tower battle keeps ScreenCollider off, as OnRatingShownAnimFinished decides,
            // so waiting for it would fail.
            if (kind == InfiniteChallenge && outcome == eCombatOutcome::Win) continue;
            SCOPED_TRACE(Format("{0} {1} {2}", kind, outcome, isFinished));
            auto& screen = Show(kind, outcome, isFinished);
            // Allows up to 60 frames of half a second, 30 seconds in all. The 1.2 seconds in
            // ShowOutcome take three of them; dialogs that report their own end may need more.
            for (int frame = 0; frame < 60 && !screen.ScreenCollider->IsActive(); ++frame) RunFrame(0.5f);
            EXPECT_TRUE(screen.ScreenCollider->IsActive());
        }
    }
}

TEST_F(BattleResultTest, ADefeatEndsTheAutomaticWalkToTheNextEnemy) {
    for (const eBattleType kind : {CampaignBattle, AllianceCampaignBattle}) {
        // Started anew for each kind, because the loss before it has stopped the walk.
        // CampaignBattle goes on to the defeat message and AllianceCampaignBattle to a dialog, and
        // both must stop the walk.
        CampaignLogic::GetInstance().StartCampaignAutoPathFind(false);
        Show(kind, eCombatOutcome::Lose);
        EXPECT_FALSE(CampaignLogic::GetInstance().CampaignAutoPathFind()) << int(kind);
    }
}

TEST_F(BattleResultTest, CampaignLightsTheEarnedStars) {
    Show(MainCampaignBattle);
    user.Wait(3);
    const auto& stars = Shown<CampaignStarController>();
    // The delivered results have 2 stars, so the second is lit and the third stays gray.
    EXPECT_EQ(stars.m_2->StarIcon().GetSpriteName(), stars.m_2->m_light);
    EXPECT_EQ(stars.m_3->StarIcon().GetSpriteName(), stars.m_3->m_gray);

    // A finished campaign makes WaitsForRating true, so the collider turns on when the dialog
    // reports its end. A count of -1 must hide the stars without holding up that report.
    DataLookupsCache::Instance().CacheData("stars", -1);
    auto& screen = Show(MainCampaignBattle, eCombatOutcome::Win, true);
    user.WaitUntil([&] { return screen.ScreenCollider->IsActive(); });
    EXPECT_FALSE(stars.IsActiveAndEnabled());
}

TEST_F(BattleResultTest, TheBoxShowsTheSummedRewardsBeforeThePlayerLeaves) {
    auto& screen = Show(TreasuryBattle);
    // 35% is the 0.35 inside the gold, not the 0.8 beside it. The total below equals 1000 x 0.35 x
    // 2, the template's gold times the damage and bar of the gold.
    EXPECT_EQ(Shown<TreasuryRatingVQ>().m_DamageLabel->GetText(), "35%");
    EXPECT_EQ(Shown<TreasuryRatingVQ>().m_TotolLabel->GetText(), "+700");
    screen.OnContinueClick();
    // No frame runs between the two taps, so the box isn't ready at the second one. That tap must
    // neither leave the screen nor double the items.
    screen.OnContinueClick();
    user.WaitUntil([&] { return screen.BoxRewardRating->ShowOK; });

    std::vector<std::string> shown;
    for (const UIShowItem* item : screen.GetSceneObject().GetAllBelow<UIShowItem>())
        shown.push_back(Format("{0} {1}", item->ItemData().id, item->ItemData().count));
    // The summed 1001 stands where it first appeared. The gold comes last, and its count isn't
    // multiplied by 1.5.
    EXPECT_THAT(shown, ElementsAre("1001 5", "50011 1", "gold 120"));
    EXPECT_TRUE(screen.ScreenCollider->IsActive());
    // ShowOK is set by now, so the key passes the reward box and reaches SafeContinue, where both
    // ways out turn the collider off.
    user.Strike(Key::Escape);
    EXPECT_FALSE(screen.ScreenCollider->IsActive()) << "the key continues, as a tap does";
}

TEST_F(BattleResultTest, TheDrawnArenaCardHasThePrizeAndEndsTheCountdown) {
    auto& screen = Show(ArenaBattle);
    user.Wait(2);
    // Two seconds exceed the delay in ShowOutcome, yet an ArenaBattle stays locked until a card is
    // drawn.
    EXPECT_FALSE(screen.ScreenCollider->IsActive());
    user.Click("Cards/1");
    user.Wait(1);
    EXPECT_EQ(TakeFloatingTexts().size(), 1u);
    EXPECT_TRUE(screen.ScreenCollider->IsActive());

    // Time runs on after the draw, and still just the picked card may be marked as drawn.
    RunFrames(20, 1);
    std::vector<std::string> dealt;
    for (const auto& card : Shown<ArenaRatingDialogZV>().m_CardList)
        dealt.push_back(card->UIItem->ItemData().id + (card->DrawnMark->IsActive() ? " drawn" : ""));
    EXPECT_THAT(dealt, ElementsAre("1001", "gold drawn", "hc"));
}

TEST_F(BattleResultTest, LadderShowsTheWayToTheNextStage) {
    Show(LadderBattle, eCombatOutcome::Lose);
    const auto& dialog = Shown<LadderRatingDialogYQ>();
    EXPECT_EQ(dialog.m_ScoreLabel->GetText(), "-12 points");
    EXPECT_EQ(dialog.ProgressBarLabel->GetText(), "600/900");
    // The bar doesn't show the label's fraction, which would be about 0.67. A stage starting at
    // 500 points, for example, gives (600 - 500) / (900 - 500) = 0.25.
    EXPECT_FLOAT_EQ(dialog.ProgressBar->GetValue(), 0.25f);

    DataLookupsCache::Instance().CacheData("ladder.stage", "wangzhe");
    Show(LadderBattle);
    EXPECT_EQ(dialog.ProgressBarLabel->GetText(), "600/3000");
    // The bar is full at this stage, although 600 / 3000 would be 0.2.
    EXPECT_EQ(dialog.ProgressBar->GetValue(), 1);
}

TEST_F(BattleResultTest, TowerItemsInheritTheMultiplierOfTheGold) {
    Table gold = Reward("res", "gold", 500);
    // Only the gold carries a multiplier. The single entry expected below means that the gold is
    // left out of the scroll and that 1001 takes over its 2.
    gold.Set("mul", 2);
    DataLookupsCache::Instance().CacheData("infiniteChallenge.award", List{gold, Reward("gaminventory", "1001", 1)});
    Show(InfiniteChallenge);
    user.Wait(1);
    EXPECT_EQ(InfiniteChallengeManager::Instance().Info->CurrentLayer, 8);
    EXPECT_THAT(Shown<ItemRewardDynamicScroll>().GetDataItems(),
                ElementsAre(testing::Field(&ShowItemData::multiple, 2)));
}

TEST_F(BattleResultTest, ASweepScrollsAlongWithItsRows) {
    List battles;
    for (int i = 0; i < 5; ++i) battles.Add(MakeBattleRewards());
    DataLookupsCache::Instance().CacheData("combat.rewards", battles);
    const auto& list = *Open<BlitzResultController>("Campaign_Blitz").m_CampaignRewardsList;
    user.Wait(4);
    EXPECT_TRUE(list.m_OverEffect->IsActive());
    const auto rows = list.GetSceneObject().GetAllBelow<CampaignRewardsItem>();
    // A wrong number of rows must stop the test here, since rows[4] is read next.
    ASSERT_EQ(rows.size(), 5u);
    // The multiplier is written behind the amount and not applied to it, so this isn't 180.
    EXPECT_EQ(rows[4]->m_Gold->GetText(), "120[00F93C]x1.5[-]");
    // Three is the number of entries in rewardItems, where 1001 is listed twice; the reward box
    // would show two items for them.
    EXPECT_EQ(rows[4]->GetSceneObject().GetAllBelow<UIShowItem>().size(), 3u);
    EXPECT_NEAR(list.GetSceneObject().Get<Panel>()->GetClipOffset().y, -180, 1);
}

TEST_F(BattleResultTest, TheBossBarSumsItsPartsAndFloatsTheDamage) {
    const auto part = [](const Value& hp) { return Table{{"role", "a_boss"}, {"hp", hp}}; };
    auto& data = DataLookupsCache::Instance();
    // Health counts both as a number and as text: 300 + 200 = 500 of 1000, which is half the bar.
    // Part "c" isn't a table and must not disturb the sum.
    data.CacheData("campaigns",
                   Table{{"boss_max_hp", 1000}, {"npc_list", Table{{"a", part(300)}, {"b", part("200")}, {"c", 5}}}});
    const auto& bar =
        *Clone(*LoadAsset<SceneObject>("AllianceCopyBossBlood"), &ui.GetSceneObject()).Get<AllianceCopyBossBlood>();
    RunFrame(0.05f);
    EXPECT_EQ(bar.m_HpLabel->GetText(), "500/1000");
    EXPECT_EQ(bar.m_UIBloodBar->GetValue(), 0.5f);

    // Part "a" drops from 300 to 220, so 80 floats up. No frame runs before the check, so storing
    // the data must itself produce the text.
    data.CacheData(Table{{"campaigns", Table{{"npc_list", Table{{"a", part(220)}}}}}});
    EXPECT_EQ(bar.GetSceneObject().GetAllBelow<Label>().back()->GetText(), "80");
}

TEST_F(BattleResultTest, TheLobbyLetsTheBattleGoOnOnce) {
    int resumed = 0;
    Open<UIController>("CombatLobbyUI", Table{{"Id", 15011}, {"OnClose", Value::Of(Action<>([&] { ++resumed; }))}});
    user.Click("Close");
    // Gives a second call of OnClose time to happen, which the counter would then reveal.
    user.Wait(1);
    EXPECT_EQ(resumed, 1);
}

TEST_F(BattleResultTest, TheLobbyHoldsABattleOfEvents) {
    CannedBattle battle;
    battle.Begin(ui.GetSceneObject());
    // The lobby event is handed over once the HUD has no request under way.
    user.WaitUntil([&] { return !battle.Hud().IsRequestSend(); }, 100);
    CombatEventReceiver& driver = battle.Driver();
    const Table lobby{{"type", "lobby"}, {"characterId", 15011}};
    driver.OnCombatEventListReceived(Table{{"combat", Table{{"action_list", List{lobby}}}}});
    user.WaitUntil([&] { return driver.State() == BattleState::Lobby; });
    // Nobody clicks during these two seconds, so the battle must still be held afterwards; closing
    // the lobby is what releases it.
    user.Wait(2);
    EXPECT_EQ(driver.State(), BattleState::Lobby);
    user.Click("CombatLobbyUI(Clone)/Close");
    user.WaitUntil([&] { return driver.State() != BattleState::Lobby; });
    battle.End();
}

}  // namespace

}  // namespace game
