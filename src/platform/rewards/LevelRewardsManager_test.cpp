#include "platform/rewards/LevelRewardsManager.h"

#include "core/json/JSON.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LevelRewardsTest : public PlatformTest {
protected:
    LevelRewardsTest() {
        LogIn(*JSON::Parse(R"({
            "levelrewards": {"xp": {"last_awarded_level": 4, "prevLevelXp": 30, "nextLevelXp": 60},
                             "craft": {"last_awarded_level": 2}, "odd": 7},
            "levelrewards_milestones": [
                {"category": "xp", "level_num": 5},
                {"category": "xp", "level_num": 10, "redeemer": {"type": "res", "data": "gold", "quantity": 100}},
                {"category": "craft", "level_num": 3, "redeemer": {"type": "res", "data": "iron", "quantity": 7}}]})")
                   .As<Table>());
        manager.OnLevelChange.Add([this](const LevelRewardsStatus& status) {
            heard.push_back(std::to_string(status.Level) + "/" + std::to_string(manager.LevelUpQueue.size()));
        });
    }

    std::vector<std::string> Take(size_t count) {
        RunFramesUntil([&] { return heard.size() >= count; });
        return std::exchange(heard, {});
    }

    LevelRewardsManager& manager = LevelRewardsManager::Instance();
    /// Each change, as level and waiting notices.
    std::vector<std::string> heard;
};

TEST_F(LevelRewardsTest, KnowsTheLevelsFromTheLogin) {
    EXPECT_EQ(manager.Level(), 4);
    EXPECT_EQ(manager.GetLevel("craft"), 2);
    EXPECT_EQ(manager.GetLevel("odd"), 0);
    EXPECT_EQ(manager.GetLevel("none"), 0);
    EXPECT_EQ(manager.Status().Types[0].NextResourceThreshold, 60);

    EXPECT_EQ(manager.GetMilestoneRedeemerLevel("res", 100), 10);
    EXPECT_EQ(manager.GetMilestoneRedeemerLevel("res", "gold"), 10);
    EXPECT_EQ(manager.GetMilestoneRedeemerLevel("res", "gold", 99), -1);
    EXPECT_EQ(manager.GetMilestoneRedeemerLevel("res", "iron", 7), -1);
    EXPECT_EQ(manager.GetMilestoneRedeemerLevel("res", "iron", 7, "craft"), 3);

    LogIn({});
    EXPECT_EQ(manager.Level(), 4) << "what the login doesn't tell stays";
    LogIn({{"user", Table{{"uid", 2}, {"name", "Tom"}, {"wid", 1}}}});
    EXPECT_FALSE(manager.Status().IsEnabled) << "this is another player";
}

TEST_F(LevelRewardsTest, LetsThePlayerInThoughAListenerFails) {
    manager.OnLevelChange.Add([](const LevelRewardsStatus&) { throw std::runtime_error("no door"); });
    LogIn({{"levelrewards", Table()}});
    EXPECT_THAT(TakeErrors(), ElementsAre("A listener of the player's level: std::runtime_error: no door"));
}

TEST_F(LevelRewardsTest, KeepsNoticesOfNewLevelsInTheirOrder) {
    const auto push = [&](int level, const std::string& category) {
        game.Push("LevelRewardsManager", "Level-Up", Table{{"newLevel", level}, {"category", category}});
    };
    push(6, "xp");
    push(5, "xp");
    push(1, "craft");
    game.Push("LevelRewardsManager", "level-up", R"({"newLevel": 7, "category": "xp",
        "prizes": [{"type": "res", "quantity": 1}, {"type": "res"}], "levelrewards": {"xp": {"last_awarded_level": 7}}})");
    EXPECT_THAT(Take(4), ElementsAre("4/1", "4/2", "4/3", "7/4"));

    EXPECT_EQ(manager.GetNextLevelUpNotMove("xp")->NewLevel, 5);
    EXPECT_EQ(manager.GetNextLevelUp("xp")->NewLevel, 5);
    EXPECT_EQ(manager.GetNextLevelUp("xp")->NewLevel, 6);
    EXPECT_EQ(manager.GetNextLevelUp("xp")->Rewards.size(), 1);
    EXPECT_FALSE(manager.GetNextLevelUp("xp"));
    EXPECT_EQ(manager.LevelUpQueue.size(), 1);
}

TEST_F(LevelRewardsTest, ShowsEachPlayerTheirOwnNoticesAfterALostConnection) {
    const auto notice = [](int level) { return Table{{"newLevel", level}, {"category", "xp"}}; };
    game.Push("LevelRewardsManager", "level-up", notice(6));
    EXPECT_THAT(Take(1), ElementsAre("4/1"));
    LogIn({});
    EXPECT_EQ(manager.LevelUpQueue.size(), 1);

    const Table welcome{{"component", "LevelRewardsManager"}, {"message", "level-up"}, {"payload", notice(2)}};
    LogIn({{"user", Table{{"uid", 2}, {"name", "Tom"}, {"wid", 1}}}, {"@async", List{welcome}}});
    ASSERT_EQ(manager.LevelUpQueue.size(), 1);
    EXPECT_EQ(manager.LevelUpQueue[0].NewLevel, 2);
}

TEST_F(LevelRewardsTest, AsksAnewWhenTheServerWantsIt) {
    game.Answer("/levelrewards/fetch", {{"levelrewards", Table{{"xp", Table{{"last_awarded_level", 1}}}}}});
    game.Push("LevelRewardsManager", "SYNC");
    EXPECT_THAT(Take(1), ElementsAre("1/0"));
    EXPECT_THAT(manager.Milestones(), IsEmpty());
    game.Fail("/levelrewards/fetch", "^no levels");
    game.Push("LevelRewardsManager", "sync");
    std::vector<std::string> errors;
    RunFramesUntil([&] { return !(errors = TakeErrors()).empty(); });
    EXPECT_THAT(errors, ElementsAre("Error Fetching Level Rewards: no levels"));
    EXPECT_EQ(manager.Level(), 1);
}

}  // namespace
}  // namespace QZ::Lumox
