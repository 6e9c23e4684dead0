/*
 * Delivers event tables and checks what the manager gives back: lookups by id and by activity,
 * awards by rank, and how incomplete rows are read. Most cases use small tables written in place,
 * so that each shows one rule. TakeErrors then shows which problems were logged as errors.
 */
#include "gamedata/templates/progress/EventTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;
using testing::SizeIs;

class Events : public SceneTest {
protected:
    EventTemplateManager& events = EventTemplateManager::Instance();

    // Gives -1 for a rank without an award, which keeps it apart from an award of 0 gold.
    int GetArenaGold(int rank) const {
        const auto award = events.GetArenaAwardTemplate(rank);
        return award ? award->arena_gold : -1;
    }
};

TEST_F(Events, HaveLevelsHoursAndStages) {
    DeliverTables();
    const auto boss = events.GetSpecialActivity(9003);
    EXPECT_EQ(boss->display_name, "World Boss");
    EXPECT_EQ(boss->battle_type, eBattleType::BossBattle);
    EXPECT_EQ(events.GetSpecialActivity(9005)->nav_type, eActivityNavType::NpcFind);
    EXPECT_THAT(events.GetSpecialActivityLevel(900301)->recommend_partners_id, ElementsAre(15011, 15012));
    EXPECT_THAT(events.GetSpecialActivityLevels(9003), SizeIs(1));
    EXPECT_THAT(events.GetNormalActivityInstanceTemplates(9005), SizeIs(2));
    EXPECT_THAT(events.GetNormalActivityInstanceTemplates(9000), IsEmpty());
    // The last two values aren't in the table's text; they are the defaults of ShowItemData.
    EXPECT_THAT(events.GetTimeLimitActivity(2001)->awards, ElementsAre(FieldsAre("res", "gold", 1000, false, 1)));

    const auto stages = events.GetTimeLimitActivityStages(3001);
    EXPECT_THAT(stages[1]->reward_items,
                ElementsAre(FieldsAre("hc", "res", 100), FieldsAre("1002", "gaminventory", 3)));
    // Empty tables replace the earlier ones. The stages fetched before remain usable because the
    // result owns its share of them.
    DeliverTables("Event", "{}");
    EXPECT_THAT(stages, SizeIs(2));
    EXPECT_THAT(events.GetTimeLimitActivityStages(3001), IsEmpty());
    EXPECT_EQ(events.GetSpecialActivity(9003), nullptr);
    // Only the search for stages logs an error; the missing activity 9003 gives null without one.
    EXPECT_THAT(TakeErrors(), ElementsAre("GetTimeLimitActivityStages: TimeLimitActivity contains nothing, id = 3001"));
}

TEST_F(Events, RewardARankByTheFirstRangeThatHasIt) {
    // No awards have been read yet, so even rank 0 gets none.
    EXPECT_EQ(GetArenaGold(0), -1);
    // The first two ranges overlap from 5 to 10, so rank 10 shows that the earlier row wins.
    DeliverTables("Event", R"({"arena_award": [
        {"rank_top": 1, "rank_down": 10, "arena_gold": 3},
        {"rank_top": 5, "rank_down": 20, "arena_gold": 2},
        {"rank_top": 21, "rank_down": -1, "arena_gold": 1}]})");
    // Rank 0 gets the 1 gold of the open last range, while -1 is below every range.
    const std::pair<int, int> expected[] = {{1, 3}, {10, 3}, {11, 2}, {20, 2}, {5000, 1}, {0, 1}, {-1, -1}};
    for (const auto& [rank, gold] : expected) EXPECT_EQ(GetArenaGold(rank), gold) << rank;

    // Now the last range ends at 10, so neither rank 11 nor the unranked 0 has an award.
    DeliverTables("Event", R"({"arena_award": [{"rank_top": 1, "rank_down": 1}, {"rank_top": 2, "rank_down": 10}]})");
    EXPECT_EQ(GetArenaGold(11), -1);
    EXPECT_EQ(GetArenaGold(0), -1);
}

TEST_F(Events, EndTheirRewardsAtTheFirstEmptyPlace) {
    // Activity 1 lacks award2 and stage 1 lacks rn2, so what stands in their third places is left
    // out.
    DeliverTables("Event", R"({
        "time_limit_activity": [{"id": 1, "award1": "res,gold,many", "award3": "res,hc,5"}, {"id": 2, "award1": "hero"}],
        "time_limit_activity_stage": [
            {"id": 1, "rt1": "res", "ri1": "hc", "rn1": 5, "rt2": "res", "ri2": "hc", "rt3": "res", "ri3": "hc", "rn3": 5}]})");
    EXPECT_THAT(events.GetTimeLimitActivity(1)->awards, ElementsAre(FieldsAre("res", "gold", 0, false, 1)));
    EXPECT_THAT(events.GetTimeLimitActivity(2)->awards, ElementsAre(FieldsAre("hero", "", 0, false, 1)));
    EXPECT_THAT(events.GetTimeLimitActivityStage(1)->reward_items, SizeIs(1));
    // One error for the count "many" and one for the count that "hero" doesn't have.
    EXPECT_THAT(TakeErrors(), SizeIs(2));
}

TEST_F(Events, SayWhichPartnersAreNone) {
    DeliverTables("Event", R"({"special_activity_level": [{"id": 7, "recommend_partner": "15011,,15012x,15013"}]})");
    EXPECT_THAT(events.GetSpecialActivityLevel(7)->recommend_partners_id, ElementsAre(15011, 15013));
    // One for the empty part and one for "15012x", whose leading digits don't make it a number.
    EXPECT_THAT(TakeErrors(), SizeIs(2));
}

TEST_F(Events, RewardTheMostVictoriesFirst) {
    // The ids are out of order, so the result can't come from the table's order or its reverse.
    DeliverTables("Event", R"({"clash_of_heroes_reward": [{"id": 3}, {"id": 10}, {"id": 1}]})");
    std::vector<int> victories;
    for (const auto& reward : events.GetClashOfHeroesRewardTpls()) victories.push_back(reward->id);
    EXPECT_THAT(victories, ElementsAre(10, 3, 1));
}

}  // namespace
}  // namespace game
