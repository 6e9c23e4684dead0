/*
 * Checks that a campaign's beaten enemies stay away after later battles and are back after a new
 * entry, by carrying the play state along in one player table.
 */
#include "practice/Scenes.h"

#include "core/json/Dot.h"
#include "engine/testing/SceneTest.h"

namespace practice {
namespace {

using namespace QZ;

TEST_F(SceneTest, BeatenEnemiesStayAwayUntilTheCampaignIsEnteredAnew) {
    const Table player{{"user", Table{{"uid", 1}}}};
    const auto remember = [&](const Table& result) {
        Dot::DeepCopy(result, player);
        return result;
    };
    const auto fight = [&](const std::string& enemy, bool isWon) {
        // The group is a JSON list within a text, such as ["Enemy_1"]. LeaveCombat gets no enemy
        // names, so it depends on the state that is remembered here.
        remember(EnterCombat(player, {{"pos", "(0.0, 0.0, 9.0)"}, {"enemyGroup", "[\"" + enemy + "\"]"}}, 5));
        return remember(LeaveCombat(player, isWon));
    };
    remember(EnterCampaign(player, "Alliance_1"));
    EXPECT_EQ(Dot::String("campaigns.pl.1.pos", fight("Enemy_1", true), ""), "(0.0, 0.0, 9.0)");

    const Table afterLoss = fight("Boss_1", false);
    EXPECT_EQ(Dot::String("playstate.state", afterLoss, ""), "Campaign");
    EXPECT_FALSE(Dot::Find("campaigns.npc_list.Enemy_1", afterLoss));
    EXPECT_TRUE(Dot::Find("campaigns.npc_list.Boss_1", afterLoss));
    EXPECT_TRUE(Dot::Find("campaigns.npc_list.Enemy_1", EnterCampaign(player, "Alliance_1")));
}

}  // namespace
}  // namespace practice
