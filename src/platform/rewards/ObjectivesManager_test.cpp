/*
 * Follows the objectives through login, fetch, report and reset against the test's game server.
 * The same two objectives serve as login data and as the answer to a report, and the tests compare
 * their ids in the manager's list. Failures are checked by the logged errors and by what is left
 * of the list.
 */
#include "platform/rewards/ObjectivesManager.h"

#include "core/json/JSON.h"
#include "core/runtime/Time.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ObjectivesTest : public PlatformTest {
protected:
    std::vector<std::string> Ids() const {
        std::vector<std::string> ids;
        for (const ObjectiveItem& item : manager.Objectives()) ids.push_back(item.Id);
        return ids;
    }

    // Only the first reward of "dig" counts: the others have no quantity, no type or aren't a
    // table. "dig" also lacks a type of its own, to test the default.
    const Value objectives = JSON::Parse(R"({
        "a": {"_id": "dig", "category": "mine", "current": 3, "target": 5,
              "rewards": [{"type": "res", "quantity": 1}, {"type": "res", "quantity": 0}, {"quantity": 1}, null]},
        "b": {"_id": "win", "type": "daily", "next": 5}})");
    ObjectivesManager& manager = ObjectivesManager::Instance();
};

TEST_F(ObjectivesTest, ComeWithTheLoginOrAreAskedFor) {
    LogIn({{"sobjs", objectives}});
    EXPECT_THAT(TakePaths(), testing::Not(testing::Contains("/objectives/fetch")));
    ASSERT_THAT(Ids(), ElementsAre("dig", "win"));
    // This is a copy, so the progress added below doesn't touch the manager's list.
    ObjectiveItem dig = manager.Objectives()[0];
    EXPECT_EQ(dig.ObjectiveType, "rw");
    EXPECT_EQ(dig.Rewards.size(), 1);
    dig.IncrementProgress(1);
    EXPECT_FALSE(dig.IsComplete());
    // The count is 4 by now. The huge step would overflow 32 bits if it weren't added in 64.
    dig.IncrementProgress(INT32_MAX);
    EXPECT_EQ(dig.Current, 5);
    EXPECT_TRUE(dig.IsComplete());
    EXPECT_EQ(manager.Objectives()[1].SecondsUntilNext(), 5 - Time::Now());

    // Without "sobjs" the login asks the server, and its answer replaces the two objectives from
    // before.
    LogIn({});
    EXPECT_THAT(Ids(), IsEmpty());
    game.Fail("/objectives/fetch", "^closed");
    LogIn({});
    EXPECT_THAT(TakeErrors(), ElementsAre("OnFetchedObjectives closed"));
}

TEST_F(ObjectivesTest, ReportTheLastProgressOfEachCategory) {
    int changes = 0;
    manager.OnFetchedObjectivesComplete.Add([&](const ObjectivesManager::Items&) { ++changes; });
    game.Answer("/objectives/report", *objectives.As<Table>());
    // Drops the requests of the setup, so that the report is the first one found below.
    TakeRequests();
    // The second report replaces the first, the third has no id and the fourth no increment. Only
    // "mine" with 2 is sent.
    manager.Report({{"mine", "dig", 1}, {"mine", "dig", 2}, {"mine", "", 3}, {"war", "win", 0}}, {});
    RunFramesUntil([&] { return changes == 1; });
    EXPECT_EQ(TakeRequests()[0].data["updates"], Value(Table{{"mine", Table{{"_id", "dig"}, {"n", 2.0}}}}));
    EXPECT_THAT(Ids(), ElementsAre("dig", "win"));

    game.Fail("/objectives/reset", "^no");
    manager.ResetObjectives();
    // ResetObjectives() takes no callback, so the test waits until the server has nothing left to
    // do.
    RunFramesUntil(practice::GameServer::IsIdle);
    EXPECT_THAT(TakeErrors(), ElementsAre("Could not reset objectives: no"));
    EXPECT_EQ(Ids().size(), 2);
    game.Answer("/objectives/reset", Table());
    manager.ResetObjectives();
    RunFramesUntil(practice::GameServer::IsIdle);
    EXPECT_THAT(Ids(), IsEmpty());
}

}  // namespace
}  // namespace QZ::Lumox
