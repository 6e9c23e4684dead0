/*
 * Plays through fights and scene changes without a server, merging the results into one player
 * table, which serves as the play state for the next call.
 */
#include "practice/PlayStates.h"

#include "core/json/Dot.h"
#include "engine/testing/SceneTest.h"

namespace practice {
namespace {

using namespace QZ;

TEST_F(SceneTest, BeatenEnemiesStayAwayUntilTheCampaignIsEnteredAnew) {
    const Table player{{"user", Table{{"uid", 1}}}};
    // Merges the result into player, whose fields can change although the variable is const. The
    // next call starts from there.
    const auto remember = [&](const Table& result) {
        Dot::DeepCopy(result, player);
        return result;
    };
    const auto fight = [&](const std::string& enemy, bool isWon) {
        remember(EnterCombat(player, {{"pos", "(0.0, 0.0, 9.0)"}, {"enemyGroup", "[\"" + enemy + "\"]"}}, 5));
        return remember(LeaveCombat(player, isWon));
    };
    remember(EnterCampaign(player, "Alliance_1"));
    EXPECT_EQ(Dot::String("campaigns.pl.1.pos", fight("Enemy_1", true), ""), "(0.0, 0.0, 9.0)");

    const Table afterLoss = fight("Boss_1", false);
    EXPECT_EQ(Dot::String("playstate.state", afterLoss, ""), "Campaign");
    // Enemy_1 was beaten in the fight before, and losing to Boss_1 must not bring it back.
    EXPECT_FALSE(Dot::Find("campaigns.npc_list.Enemy_1", afterLoss));
    EXPECT_TRUE(Dot::Find("campaigns.npc_list.Boss_1", afterLoss));
    EXPECT_TRUE(Dot::Find("campaigns.npc_list.Enemy_1", EnterCampaign(player, "Alliance_1")));
}

TEST_F(SceneTest, ThePlayerStandsInASceneInWhatTheLeadHeroWears) {
    const Table player{{"user", Table{{"uid", 1}}},
                       {"equippedItems", Table{{"Weapon", "inventory.43"}, {"Head", ""}}},
                       {"inventory", Table{{"43", Table{{"economy_id", "50013"}}}}}};
    // "Weapon" leads through "inventory.43" to the item's "economy_id" and is shortened to "W";
    // the empty "Head" is left out.
    const Table worn = Dot::Object("mainlands.pl.1.equip", EnterLand(player, kHomeland));
    EXPECT_EQ(worn, (Table{{"W", "50013"}}));
}

}  // namespace
}  // namespace practice
