#include "practice/Answers.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Files.h"
#include "practice/Handler.h"
#include "practice/Server.h"

#include <gmock/gmock.h>

namespace practice {
namespace {

TEST(PracticeAnswers, FeaturesAddTheirFilesToAnAnswer) {
    const auto folder = std::filesystem::temp_directory_path();
    std::filesystem::create_directories(folder / "login.d");
    WriteFile(folder / "login.json", R"({"res": {"gold": 1}, "news": [1], "level": 1})");
    WriteFile(folder / "login.d/b.json", R"({"news": [3], "level": 3})");
    WriteFile(folder / "login.d/a.json", R"({"res": {"stamps": "${stamps}"}, "news": [2], "level": 2})");
    Answers answers(folder);
    const Request request{.path = "/login"};
    EXPECT_EQ(answers.Make(request, {{"stamps", "many"}})["result"],
              QZ::JSON::Parse(R"({"res": {"gold": 1, "stamps": "many"}, "news": [1, 2, 3], "level": 3})"));

    WriteFile(folder / "login.d/c.json", "nonsense");
    EXPECT_THAT(answers.Make(request, {})["err"].ToText(), testing::HasSubstr("login.d/c.json is no JSON"));
}

TEST(PracticeAnswers, ALoginInTheMiddleOfABattleFindsThePlayerInIt) {
    Answers answers(Server::GetFolder("answers"));
    answers.Set("/fight", [](const Request&) { return Table{{"@battle", Table{{"name", "ShortWin"}}}}; });
    const auto ask = [&](const char* path, const Table& data = {}) {
        return QZ::Dot::String("result.playstate.state", answers.Make({.path = path, .data = data}, {}), "");
    };
    EXPECT_EQ(ask("/auth/accountData"), "MainLand");
    ask("/fight");
    EXPECT_EQ(ask("/auth/accountData"), "Combat");
    ask("/combat/exit", {{"combat_id", 1}});
    EXPECT_EQ(ask("/auth/accountData"), "MainLand");
}

TEST(PracticeAnswers, CharactersGoOnWithWhatTheyHad) {
    Answers answers(Server::GetFolder("answers"));
    answers.Set("/auth/accountData", [](const Request& request) {
        if (request.data["uid"] == Value(0)) return Table{{"@error", "There is no such character"}};
        return Table{{"@amend", Table{{"@resume", true}, {"user", Table{{"uid", request.data["uid"]}}}}}};
    });
    const auto getGoldOf = [&](int uid) {
        const Table login = answers.Make({.path = "/auth/accountData", .data = {{"uid", uid}}}, {});
        return QZ::Dot::Integer("result.res.gold.v", login, 0);
    };
    const int atFirst = getGoldOf(1);
    answers.Set("/spend", [](const Request&) { return QZ::JSON::Parse(R"({"res": {"gold": {"v": 7}}})"); });
    answers.Make({.path = "/spend"}, {});
    getGoldOf(0);
    EXPECT_EQ(getGoldOf(2), atFirst);
    EXPECT_EQ(getGoldOf(1), 7);
    EXPECT_EQ(getGoldOf(2), atFirst);
}

class SeveralPlayers : public testing::Test {
protected:
    void SetUp() override {
        answers.Set("/auth/accountData", [](const Request& request) {
            return Table{{"@amend", Table{{"@resume", true}, {"user", Table{{"uid", request.data["uid"]}}}}}};
        });
        answers.onMessage.Add([this](const std::string& uid, const Value& message) {
            told.push_back(uid + ": " + QZ::Dot::String("message", message, ""));
        });
        Enter("a", 1);
        Enter("b", 2);
    }
    void Enter(const char* client, int uid) { Ask(client, "/auth/accountData", {{"uid", uid}}); }
    Table Ask(const char* client, const char* path, const Table& data = {}) {
        return answers.Make({.path = path, .data = data, .client = client}, {});
    }
    int GetGoldOf(const char* uid) const { return QZ::Dot::Integer("res.gold.v", answers.GetPlayer(uid), 0); }

    Answers answers{Server::GetFolder("answers")};
    std::vector<std::string> told;
};

TEST_F(SeveralPlayers, HaveTheirOwnDataBattlesAndOrders) {
    answers.Set("/spend", [](const Request&) {
        return QZ::JSON::Parse(R"({"res": {"gold": {"v": 7}}, "@later": {"seconds": 9, "path": "/util/ping"}})");
    });
    answers.Set("/fight", [](const Request&) { return Table{{"@battle", Table{{"name", "ShortWin"}}}}; });
    const int atFirst = GetGoldOf("1");
    Ask("b", "/spend");
    Ask("b", "/fight");
    EXPECT_EQ(GetGoldOf("1"), atFirst);
    EXPECT_EQ(GetGoldOf("2"), 7);
    EXPECT_EQ(Ask("a", "/combat/clientCombatReady", {{"combat_id", 1}})["err"].ToText(), "combatOver");
    EXPECT_FALSE(Ask("b", "/combat/clientCombatReady", {{"combat_id", 1}})["err"]);
    const auto orders = answers.TakeFollowUps(true);
    ASSERT_EQ(orders.size(), 1);
    EXPECT_EQ(orders[0].uid, "2");

    Enter("c", 2);
    Ask("c", "/spend");
    EXPECT_EQ(GetGoldOf("2"), 7) << "a second client with the same character";
}

TEST_F(SeveralPlayers, OnlyTheReceiverHearsAPrivateMessage) {
    Enter("c", 3);
    const auto say = [&](const Table& sender) {
        return Ask("a", "/chat/send", {{"arguments", List{"private_2", "Hello", sender}}});
    };
    EXPECT_EQ(QZ::Dot::Array("async", say({{"uid", 1}, {"name", "Mira"}, {"private_uid", 2}})).Size(), 1);
    EXPECT_THAT(told, testing::ElementsAre("2: sync", "2: messages"));
    EXPECT_EQ(QZ::Dot::String("friendsInfo.recently.1.name", answers.GetPlayer("2"), ""), "Mira");
    told.clear();
    say({{"uid", 1}, {"name", "Mira"}});
    EXPECT_THAT(told, testing::ElementsAre(": messages"));
}

TEST(PracticeAnswers, HeroesKeepWhatTheyWear) {
    Answers answers(Server::GetFolder("answers"));
    answers.Set("/auth/accountData", [](const Request&) { return Table{{"@amend", Table{{"@resume", true}}}}; });
    answers.Make({.path = "/auth/accountData"}, {});
    const Table worn{{"pos1", Table{{"Weapon", "inventory.61"}}}};
    answers.Make({.path = "/equipment/equipAll", .data = worn}, {});

    const Table login = answers.Make({.path = "/auth/accountData"}, {});
    const auto get = [&](const std::string& path) { return QZ::Dot::String("result." + path, login, ""); };
    EXPECT_EQ(get("buddyinventory.pos1.equippedItems.Weapon"), "inventory.61");
    EXPECT_EQ(get("inventory.61.location"), "equipment");
    EXPECT_EQ(get("buddyinventory.pos0.equippedItems.Armor"), "");
    EXPECT_EQ(get("inventory.62.location"), "bag_items");
}

const Handler readVigor("/test/vigor", [](const Table&, const Table& player) -> Table {
    return {{"vigor", QZ::Dot::Find("res.vigor.v", player)}};
});

TEST(PracticeAnswers, VigorGrowsByTheClock) {
    Answers answers(Server::GetFolder("answers"));
    const auto readAt = [&](int64_t now) {
        return QZ::Dot::Integer("result.vigor", answers.Make({.path = "/test/vigor"}, {{"now", now}}), 0);
    };
    answers.Make({.path = "/auth/accountData"}, {{"now", 1000}});
    EXPECT_EQ(readAt(1000), 84);
    EXPECT_EQ(readAt(1359), 84);
    EXPECT_EQ(readAt(1360), 85);
    EXPECT_EQ(readAt(1360 + 2 * 360), 87);
    EXPECT_EQ(readAt(1'000'000), 120);
}

}  // namespace
}  // namespace practice
