/*
 * Tests the loading and saving of users' documents against a practice server, whose recorded
 * requests show what was really sent. The fixture turns the manager's callbacks into return values
 * by running frames until the answer is there. The tests cover differences, failed and postponed
 * saves, whole and partial loads, and documents that stay on the device.
 */
#include "content/data/DataManager.h"

#include "core/bytes/SecurePrefs.h"
#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"
#include "practice/GameServer.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

using testing::ElementsAre;

namespace QZ::Lumox {
namespace {

class DataManagerTest : public SceneTest {
protected:
    /// The error.
    std::string Load(Id user, const std::string& key = "") {
        return Finish([&](const Action<std::string>& done) { manager.Load(user, key, done); });
    }
    std::string Save(Id user, const Table& values) {
        return Finish([&](const Action<std::string>& done) { manager.Save(user, values, done); });
    }
    /// What was sent since the last call, as in "/ds/1 {"a":1}".
    std::vector<std::string> TakeRequests() {
        std::vector<std::string> sent;
        for (const auto& request : game.TakeRequests())
            sent.push_back(request.path + " " + JSON::Stringify(request.data["data"]).value());
        return sent;
    }

    practice::GameServer game;
    DataManager& manager = DataManager::Instance();

private:
    static std::string Finish(const std::function<void(const Action<std::string>&)>& begin) {
        // An optional, because "" is the answer on success and has to differ from no answer yet.
        std::optional<std::string> error;
        begin([&](const std::string& text) { error = text; });
        RunFramesUntil([&] { return error.has_value(); });
        return error.value_or("no answer");
    }
};

TEST_F(DataManagerTest, SendsOnlyWhatHasChanged) {
    const List list{2};
    EXPECT_EQ(Save(1, {{"a", 1}, {"b", list}}), "");
    EXPECT_EQ(Save(1, {{"a", 1}, {"b", list}}), "");
    EXPECT_THAT(TakeRequests(), ElementsAre(R"(/ds/1 {"a":1,"b":[2]})"));
    // List(list) shares its elements with `list`, so this changes the very list that was saved.
    // The difference is found only if the document keeps a copy of its own.
    List(list).Set(0, 3);
    EXPECT_EQ(Save(1, {{"a", 1}, {"b", list}}), "");
    EXPECT_THAT(TakeRequests(), ElementsAre(R"(/ds/1 {"b":[3]})"));
}

TEST_F(DataManagerTest, SendsAgainWhatWasNotSaved) {
    game.Fail("/ds/1", "^full");
    EXPECT_EQ(Save(1, {{"a", 1}}), "full");
    EXPECT_EQ(manager.GetData(1).data["a"], Value(1));
    game.Answer("/ds/1", Table());
    EXPECT_EQ(Save(1, {{"a", 1}}), "");
    TakeRequests();

    // Without a connection the save reports success, but the value doesn't count as sent: the same
    // save after the next login still sends it.
    Hub::Instance().Disconnect(false);
    EXPECT_EQ(Save(1, {{"a", 2}}), "") << "stays in memory";
    game.LogInAgain();
    TakeRequests();
    EXPECT_EQ(Save(1, {{"a", 2}}), "");
    EXPECT_THAT(TakeRequests(), ElementsAre(R"(/ds/1 {"a":2})"));
}

TEST_F(DataManagerTest, LoadsWholeDocumentsAndSingleValues) {
    game.Answer("/ds/7/a", {{"a", 5}});
    EXPECT_EQ(Load(7, "a"), "");
    EXPECT_EQ(manager.GetData(7).data["a"], Value(5.0));
    EXPECT_FALSE(manager.GetData(7).fullFetch);

    // The whole load adds b and keeps a, which isn't in the reply. It also sets fullFetch, which
    // the load of a single key left alone.
    game.Answer("/ds/7/", {{"b", 6}});
    EXPECT_EQ(Load(7), "");
    EXPECT_EQ(manager.GetData(7).data, Table({{"a", 5.0}, {"b", 6.0}}));
    EXPECT_TRUE(manager.GetData(7).fullFetch);

    game.Fail("/ds/7/", "^away");
    EXPECT_EQ(Load(7), "away");
}

TEST_F(DataManagerTest, TakesWhatCameWithTheLoginOnce) {
    LoginManager::Instance().LoginData().Set("ds", Table{{"a", 1}});
    // Asks for b, but the login's document is used up in place of a request, so the later load has
    // to go to the server.
    EXPECT_EQ(Load(1, "b"), "");
    EXPECT_EQ(Save(1, {{"a", 2}}), "");
    game.Answer("/ds/1/", {{"a", 2}});
    EXPECT_EQ(Load(1), "");
    EXPECT_EQ(manager.GetData(1).data["a"], Value(2.0)) << "not the one of the login";
}

TEST_F(DataManagerTest, KeepsDocumentsAmongTheSettings) {
    EXPECT_EQ(Save(Id::Offline, {{"wins", 3}}), "");
    EXPECT_THAT(TakeRequests(), testing::IsEmpty());
    manager.GetData(Id::Offline).Save("stats");
    Data copy(1);
    copy.Load("stats");
    EXPECT_EQ(copy.data, Table({{"wins", 3.0}}));
    // A list is no document, so loading it leaves the copy as it was.
    SecurePrefs::SetJSON("stats", List{1});
    copy.Load("stats");
    EXPECT_EQ(copy.data, Table({{"wins", 3.0}}));
}

}  // namespace
}  // namespace QZ::Lumox
