/*
 * Checks how task rows become templates: lookup by different kinds of id, the rules for reward
 * slots, and texts that follow the language. The rows come from the sample tables or from small
 * ones written in the test.
 */
#include "gamedata/templates/progress/TaskTemplateManager.h"

#include "content/texts/Localizer.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

using testing::ElementsAre;

class Tasks : public SceneTest {
protected:
    static auto GetTask(const TemplateId& id) { return TaskTemplateManager::Instance().GetTask(id); }
};

TEST_F(Tasks, AreFoundByTheirIds) {
    DeliverTables();
    const auto task = GetTask("1002");
    EXPECT_EQ(task->target_parameter_1, "102");
    EXPECT_EQ(task->target_type, eTaskTargetType::FinishCampaign);
    EXPECT_THAT(task->xp, ElementsAre(50, 5));
    EXPECT_EQ(task->hero_shard, 15011);
    EXPECT_EQ(GetTask(5), nullptr);
    EXPECT_EQ(GetTask("hunt"), nullptr);
}

TEST_F(Tasks, RewardWithItemsUpToTheFirstEmptySlot) {
    // Task 1 has an empty second slot, which must hide the filled third one. Task 2 names item 501
    // twice and has a hero_shard that is no number.
    DeliverTables("Task", R"({"tasks": [
        {"task_id": "1", "reward_1": "501", "count_1": 2, "reward_2": "0", "count_2": 5, "reward_3": "502", "count_3": 1},
        {"task_id": "2", "reward_1": "501", "count_1": 2, "reward_2": "501", "count_2": 3, "hero_shard": "none"}]})");
    using Items = OrderedMap<int32_t, int32_t>;
    EXPECT_EQ(GetTask(1)->rewards.Items, (Items{{501, 2}}));
    EXPECT_EQ(GetTask(2)->rewards.Items, (Items{{501, 3}}));
    EXPECT_EQ(GetTask(2)->hero_shard, 0);
    // The row has no gold column, and both amounts still exist as 0.
    EXPECT_THAT(GetTask(2)->gold, ElementsAre(0, 0));
    EXPECT_THAT(TakeErrors(), ElementsAre("ParseTask: reward 501 exists"));
}

TEST_F(Tasks, SpeakThePlayersLanguage) {
    QZ::Localizer::LoadStringsInternal("ID_task_name_1001,Welcome\nID_task_target_tips_1001,Talk to the elder");
    DeliverTables();
    // Fetched before the switch and never again, so the checks below prove that the held template
    // itself changes.
    const auto held = GetTask(1001);
    EXPECT_EQ(held->task_name, "Welcome");

    QZ::Localizer::LoadStringsInternal("ID_task_name_1001,欢迎\nID_task_target_tips_1001,与长老交谈");
    ClientDataUtil::OnSwitchLanguage();
    EXPECT_EQ(held->task_name, "欢迎");
    EXPECT_EQ(held->target_tips, "与长老交谈");
}

}  // namespace
}  // namespace game
