/*
 * Runs the save and load manager against a practice server and compares the documents that reach
 * it as exact JSON. The fixture registers two savers, a and b. A test changes their counts, starts
 * a save or a login, runs frames until the task has ended, and takes the requests. Taking them
 * empties the list, so a check sees what was sent since the one before.
 */
#include "content/data/SaveLoadManager.h"

#include "content/data/DataManager.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"
#include "practice/GameServer.h"
#include "service/Config.h"
#include "service/Hub.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace QZ::Lumox {
namespace {

/// Keeps a number, and takes two frames for each step.
class Counter : public ISaveLoadInterface {
public:
    explicit Counter(std::string key) : key(std::move(key)) {}

    std::string Key() const override { return key; }
    bool PostLoadSaveRequired() const override { return wantsSave; }
    Task Save(Id, Table data) override {
        co_await NextFrame();
        if (fails) throw std::runtime_error("can't count");
        data.Set("count", count);
    }
    Task Load(Id, Table data) override {
        co_await NextFrame();
        count = Dot::Integer("count", data, 0);
        ++loads;
    }
    Task PostLoad(Id) override {
        co_await NextFrame();
        // Adds 1 when the flag is set, so that the save after the load has a change to send.
        count += wantsSave;
    }

    const std::string key;
    int count = 0;
    int loads = 0;
    bool wantsSave = false;
    bool fails = false;
};

class SaveLoadTest : public SceneTest {
protected:
    SaveLoadTest() {
        manager.Register(a);
        manager.Register(b);
    }
    /// The savers' part of the documents that were saved since the last call.
    std::vector<std::string> TakeSaved() {
        std::vector<std::string> saved;
        for (const auto& request : game.TakeRequests()) {
            // Loads ask for "/ds/1/", with a slash at the end, and don't match.
            if (request.path == "/ds/1") saved.push_back(JSON::Stringify(request.data["data"]).value());
        }
        return saved;
    }
    void Finish(const TaskHandle& task) {
        RunFramesUntil([&] { return !task.IsRunning(); });
    }
    void LogInWith(const Table& document) {
        game.Answer("/auth/accountData", {{"user", Table{{"uid", 1}, {"wid", 1}}}, {"ds", document}});
        game.LogInAgain();
    }

    practice::GameServer game;
    SaveLoadManager& manager = SaveLoadManager::Instance();
    Counter a{"a"};
    Counter b{"b"};
};

TEST_F(SaveLoadTest, SavesForAllWhoAskedMeanwhile) {
    a.count = 1;
    b.count = 2;
    const TaskHandle first = manager.Save({&a});
    // The first save hasn't begun, so this call joins it: one document is sent, and both handles
    // end together.
    const TaskHandle second = manager.Save({&b, &a});
    Finish(first);
    EXPECT_FALSE(second.IsRunning());
    EXPECT_THAT(TakeSaved(), ElementsAre(R"({"a":{"count":1},"b":{"count":2},"version":"1","platform":"Android"})"));

    Finish(manager.Save());
    EXPECT_THAT(TakeSaved(), IsEmpty()) << "nothing has changed";
    a.count = 3;
    const TaskHandle running = manager.Save({&a});
    // Now the save of a is under way and can't take in b any more. The two requests below share
    // the next save, which holds b alone, since a still has the 3 that was sent.
    RunFrames(1);
    b.count = 4;
    manager.Async("SAVE", {});
    Finish(manager.Save());
    EXPECT_FALSE(running.IsRunning());
    EXPECT_THAT(TakeSaved(), ElementsAre(R"({"a":{"count":3}})", R"({"b":{"count":4}})"));
}

TEST_F(SaveLoadTest, LoadsBeforeTheSessionBegins) {
    b.wantsSave = true;
    // b loads 6 and PostLoad makes it 7, which is sent. a is as it was loaded and so stays out of
    // the document.
    LogInWith({{"a", Table{{"count", 5}}}, {"b", Table{{"count", 6}}}, {"version", "1"}});
    EXPECT_EQ(a.count, 5);
    EXPECT_EQ(b.count, 7);
    EXPECT_THAT(TakeSaved(), ElementsAre(R"({"b":{"count":7}})"));
}

TEST_F(SaveLoadTest, GivesNothingOfDocumentsWithAnotherVersion) {
    // The version may be text or a number, and a document without one counts as current. With "2"
    // or 0 the savers get an empty table, and the count falls back to 0.
    const std::pair<Value, int> cases[] = {{"1", 5}, {1, 5}, {nullptr, 5}, {"2", 0}, {0, 0}};
    for (const auto& [version, count] : cases) {
        LogInWith({{"a", Table{{"count", 5}}}, {"version", version}});
        EXPECT_EQ(a.count, count) << version.ToText();
    }
}

TEST_F(SaveLoadTest, NeverSavesWhatWasNotLoaded) {
    // Without "ds" in this answer the manager asks for "/ds/1/" itself, and that fails.
    game.Answer("/auth/accountData", {{"user", Table{{"uid", 1}, {"wid", 1}}}});
    game.Fail("/ds/1/", "^away");
    EXPECT_THROW(game.LogInAgain(), std::runtime_error);
    const TaskHandle save = manager.Save();
    RunFrames(5);
    EXPECT_TRUE(save.IsRunning());
    EXPECT_THAT(TakeErrors(), testing::Contains("Cant save because we havent loaded yet!"));
    EXPECT_THAT(TakeSaved(), IsEmpty());
    EXPECT_EQ(a.loads, 0);

    game.Answer("/ds/1/", {{"a", Table{{"count", 5}}}});
    game.LogInAgain();
    EXPECT_FALSE(save.IsRunning()) << "the new session has given it up";
    EXPECT_EQ(a.count, 5);
}

TEST_F(SaveLoadTest, KeepsTheOldDataOfSaversThatFailOrGo) {
    a.fails = true;
    auto gone = std::make_unique<Counter>("gone");
    // One saver fails and one is destroyed after the save has begun, yet b is saved. The single
    // error is a's; the saver that has gone causes none.
    const TaskHandle save = manager.Save({&a, gone.get(), &b});
    RunFrames(1);
    gone.reset();
    Finish(save);
    EXPECT_THAT(TakeSaved(), ElementsAre(R"({"b":{"count":0},"version":"1","platform":"Android"})"));
    EXPECT_EQ(TakeErrors().size(), 1);
}

TEST_F(SaveLoadTest, LoadsForOneAndClearsForAll) {
    game.Answer("/ds/7/a", {{"a", Table{{"count", 8}}}});
    Finish(manager.LoadSingle(7, a));
    EXPECT_EQ(a.count, 8);
    EXPECT_EQ(b.loads, 0);
    Finish(manager.DebugClear());
    EXPECT_THAT(TakeSaved(), ElementsAre(R"({"version":0,"a":{},"b":{}})"));
}

}  // namespace
}  // namespace QZ::Lumox
