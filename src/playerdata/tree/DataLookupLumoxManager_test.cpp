/*
 * Follows server replies and pushed messages into the player's data tree, with a practice server
 * giving the answers that a test has set beforehand. Requests only finish while frames run, so a
 * test sends one, runs frames until the callback has set a local variable, and then reads the tree
 * through DataLookupsCache. Messages skip the server and go straight to the manager's handler.
 */
#include "playerdata/tree/DataLookupLumoxManager.h"

#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"
#include "playerdata/tree/BuffManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/tree/ResourcesManager.h"
#include "practice/GameServer.h"
#include "service/Hub.h"

namespace game {
namespace {

using QZ::Lumox::Hub;
using QZ::Lumox::Response;
using testing::ElementsAre;

class DataLookupServiceTest : public SceneTest {
protected:
    DataLookupServiceTest() {
        auto config = server.GetConfig();
        config.Managers = {"PushManager"};
        config.GameComponents = {"DataLookupLumoxManager", "ResourcesManager", "BuffManager"};
        Hub::Create(config);
    }

    /// Posts to the path and waits for the reply.
    Response Ask(const std::string& path) {
        std::optional<Response> answer;
        DataLookupLumoxManager::Instance().PostOnce(path, {}, [&](Response& response) { answer = response; });
        RunFramesUntil([&] { return answer.has_value(); });
        return *answer;
    }
    static Value Read(std::string_view path) {
        // Without a value at the path the search resets this to none, so its result needn't be
        // checked and tests can compare with Value().
        Value found;
        DataLookupsCache::Instance().SearchDataByID(path, found);
        return found;
    }

    practice::Server server;
};

TEST_F(DataLookupServiceTest, MergesRepliesAndTheirErrors) {
    server.Answer("/bag/sort", {{"bag", Table{{"size", 5}}}});
    // Even a successful reply has a serverError field. It is none, so the merge stores nothing for
    // it and the tree holds only the bag.
    EXPECT_TRUE(Ask("/bag/sort").hashtable().As<Table>()->Contains("serverError"));
    EXPECT_EQ(Read(""), Value(Table{{"bag", Table{{"size", 5.0}}}}));

    server.Fail("/bag/open", "ID_BAG_FULL");
    EXPECT_FALSE(Ask("/bag/open").sucessful);
    EXPECT_EQ(Read("serverError"), Value("ID_BAG_FULL"));
    // The none in this reply's serverError removes the error that the failed request left in the
    // tree.
    Ask("/bag/sort");
    EXPECT_EQ(Read("serverError"), Value());

    auto& manager = DataLookupLumoxManager::Instance();
    bool isAnswered = false;
    // Merged, this none would remove the whole bag. The request is sent with false as its last
    // argument, and the size of 5 stays.
    server.Answer("/bag/peek", {{"bag", nullptr}});
    manager.Service(manager.EndPoint().Get("/bag/peek"), [&](Response&) { isAnswered = true; }, false);
    RunFramesUntil([&] { return isAnswered; });
    EXPECT_EQ(Read("bag.size"), Value(5.0));
}

TEST_F(DataLookupServiceTest, KeepsAnOldSessionsReplyFromTheNextPlayer) {
    server.Answer("/bag/sort", {{"bag", 1}});
    std::optional<Response> answer;
    DataLookupLumoxManager::Instance().PostOnce("/bag/sort", {}, [&](Response& response) { answer = response; });
    // The reply has come, and is handled in the next frame.
    RunFramesUntil(practice::GameServer::IsIdle);
    ASSERT_FALSE(answer);
    Hub::Instance().Disconnect(true);
    RunFramesUntil([&] { return answer.has_value(); });
    // The callback is still called, so a waiting caller gets its answer, but without a result, and
    // nothing reaches the tree.
    EXPECT_TRUE(answer->dropped);
    EXPECT_FALSE(answer->result);
    EXPECT_EQ(Read(""), Value(Table()));
}

TEST_F(DataLookupServiceTest, MergesMessagesThatAreNotExcluded) {
    auto& manager = DataLookupLumoxManager::Instance();
    manager.OnHandleMessage("NobodyManager", "sync", Table{{"a", 1}});
    manager.OnHandleMessage("NobodyManager", "sync", List{Table{{"a", 2}}});
    EXPECT_EQ(Read("a"), Value(1));

    auto& buffs = QZ::Lumox::BuffManager::Instance();
    // The exclusion ignores case: "Sync" stops a "SYNC" message, and "sync" lifts it again.
    manager.AddExclude(buffs, "Sync");
    manager.OnHandleMessage("BuffManager", "SYNC", Table{{"a", 3}});
    EXPECT_EQ(Read("a"), Value(1));
    manager.RemoveExclude(buffs, "sync");
    manager.OnHandleMessage("BuffManager", "SYNC", Table{{"a", 4}});
    EXPECT_EQ(Read("a"), Value(4));

    Hub::Instance().Disconnect(false);
    EXPECT_EQ(Read(""), Value(Table()));
}

TEST_F(DataLookupServiceTest, StoresResources) {
    // The balance is stored as v and nextGrowthTime as the integer ts. The text "120" becomes a
    // number, and the time of 0 is left out.
    const Table vigor{
        {"resource", "vigor"}, {"balance", 35}, {"nextGrowthTime", 900.0}, {"nextFullGrowthTime", 0}, {"max", "120"}};
    const Table stored{{"v", 35.0}, {"ts", int64_t{900}}, {"max", 120}};
    const Table gold{{"resource", "gold"}, {"balance", "1.5"}};
    const Table malformed{{"resource", "gold"}, {"balance", "many"}};
    struct Case {
        Value payload;
        Table res;
        int calls;
    };
    // A list calls the listener once, however many resources it holds, and its malformed entries
    // don't keep the others from being stored. A table without a resource stores nothing but still
    // calls the listener, unlike one whose balance is no number.
    const Case cases[] = {
        {vigor, {{"vigor", stored}}, 1},
        {List{malformed, 5, vigor, gold}, {{"vigor", stored}, {"gold", Table{{"v", 1.5}}}}, 1},
        {malformed, {}, 0},
        {Table{{"resource", ""}, {"balance", 1}}, {}, 0},
        {Table{{"balance", 3}}, {}, 1},
    };
    auto& manager = QZ::Lumox::ResourcesManager::Instance();
    int calls = 0;
    manager.OnResourcesUpdateListener.Add([&](const Value&) { ++calls; });
    for (const Case& c : cases) {
        DataLookupsCache::Instance().ClearCache();
        calls = 0;
        manager.Async("update", c.payload);
        const Value res = Read("res");
        EXPECT_EQ(res ? res : Value(Table()), Value(c.res)) << QZ::JSON::Stringify(c.payload).value();
        EXPECT_EQ(calls, c.calls) << QZ::JSON::Stringify(c.payload).value();
    }
}

TEST_F(DataLookupServiceTest, AsksForBuffs) {
    server.Answer("/buff/addUserBuff", Table());
    std::optional<bool> isDone;
    QZ::Lumox::BuffManager::Instance().UseBuff("SCROLL_PATK_2", 3, [&](bool done) { isDone = done; });
    RunFramesUntil([&] { return isDone.has_value(); });
    EXPECT_TRUE(*isDone);
    const auto requests = server.TakeRequests();
    ASSERT_EQ(requests.size(), 1);
    // The whole text is compared, so the order of the fields counts, too.
    EXPECT_EQ(QZ::JSON::Stringify(requests[0].data["buff"]),
              R"({"economy_id":"SCROLL_PATK_2","expiry":1800,"level":2,"type":"scroll","quantity":3,)"
              R"("bonus":[{"PATK":100}],"limit":"all"})");
}

}  // namespace
}  // namespace game
