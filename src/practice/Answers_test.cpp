/*
 * Checks Answers without a network: the tests pass requests to Answers::Make and then look at the
 * reply, the stored data or the messages to others. Single answers are replaced with Set, where
 * "@amend" with "@resume" lets a later login continue with the stored data. The clock for days,
 * gold and vigor is the "now" in the facts, and TakeFollowUps(true) hands out waiting orders at
 * once, so no test has to wait. SeveralPlayers adds a second character and a record of the
 * messages. One test checks the guide table instead.
 */
#include "practice/Answers.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/system/Files.h"
#include "gamedata/schema/Guide.h"
#include "practice/Accounts.h"
#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/Tables.h"

#include <gmock/gmock.h>

namespace practice {
namespace {

// The parts are merged in the order of their names, although b.json is written first. Lists grow
// to [1, 2, 3], tables are joined, and of several numbers the last one stays, so the level is 3.
TEST(PracticeAnswers, FeaturesAddTheirFilesToAnAnswer) {
    const auto folder = std::filesystem::temp_directory_path();
    std::filesystem::create_directories(folder / "login.d");
    WriteFile(folder / "login.json", R"({"res": {"gold": 1}, "news": [1], "level": 1})");
    WriteFile(folder / "login.d/b.json", R"({"news": [3], "level": 3})");
    WriteFile(folder / "login.d/a.json", R"({"res": {"stamps": "${stamps}"}, "news": [2], "level": 2})");
    Answers answers(folder);
    const ApiRequest request{.path = "/login"};
    EXPECT_EQ(answers.Make(request, {{"stamps", "many"}})["result"],
              QZ::JSON::Parse(R"({"res": {"gold": 1, "stamps": "many"}, "news": [1, 2, 3], "level": 3})"));

    // The files are read again for the next request, so the same Answers object notices the new
    // part.
    WriteFile(folder / "login.d/c.json", "nonsense");
    EXPECT_THAT(answers.Make(request, {})["err"].ToText(), testing::HasSubstr("login.d/c.json is no JSON"));
}

// BringProgress doesn't restore the "playstate", so the second login shows "Combat" only because
// KeepPlace finds the battle still running. After the exit, the state from the login data stays.
TEST(PracticeAnswers, ALoginInTheMiddleOfABattleFindsThePlayerInIt) {
    Answers answers(Server::GetFolder("answers"));
    answers.Set("/fight", [](const ApiRequest&) { return Table{{"@battle", Table{{"name", "ShortWin"}}}}; });
    const auto ask = [&](const char* path, const Table& data = {}) {
        return QZ::Dot::String("result.playstate.state", answers.Make({.path = path, .data = data}, {}), "");
    };
    EXPECT_EQ(ask("/auth/accountData"), "MainLand");
    ask("/fight");
    EXPECT_EQ(ask("/auth/accountData"), "Combat");
    ask("/combat/exit", {{"combat_id", 1}});
    EXPECT_EQ(ask("/auth/accountData"), "MainLand");
}

// These requests name no client, so they share the empty name, and "/spend" concerns the character
// of the last successful login. Both characters begin with the same gold; if their data got mixed
// up, character 2 would have 7, too.
TEST(PracticeAnswers, CharactersGoOnWithWhatTheyHad) {
    Answers answers(Server::GetFolder("answers"));
    answers.Set("/auth/accountData", [](const ApiRequest& request) {
        if (request.data["uid"] == Value(0)) return Table{{"@error", "There is no such character"}};
        return Table{{"@amend", Table{{"@resume", true}, {"user", Table{{"uid", request.data["uid"]}}}}}};
    });
    const auto getGoldOf = [&](int uid) {
        const Table login = answers.Make({.path = "/auth/accountData", .data = {{"uid", uid}}}, {});
        return QZ::Dot::Integer("result.res.gold.v", login, 0);
    };
    const int atFirst = getGoldOf(1);
    answers.Set("/spend", [](const ApiRequest&) { return QZ::JSON::Parse(R"({"res": {"gold": {"v": 7}}})"); });
    answers.Make({.path = "/spend"}, {});
    getGoldOf(0);
    EXPECT_EQ(getGoldOf(2), atFirst);
    EXPECT_EQ(getGoldOf(1), 7);
    EXPECT_EQ(getGoldOf(2), atFirst);
}

// The clients "a" and "b" play the characters 1 and 2. Each call of onMessage adds a text "uid:
// message" to told, and a message to everybody begins with ": " because its uid is empty. What a
// client gets with its own reply isn't in told.
class SeveralPlayers : public testing::Test {
protected:
    void SetUp() override {
        answers.Set("/auth/accountData", [](const ApiRequest& request) {
            return Table{{"@amend", Table{{"@resume", true}, {"user", Table{{"uid", request.data["uid"]}}}}}};
        });
        answers.onMessage.Add([this](const std::string& uid, const Value& message) {
            told.push_back(uid + ": " + QZ::Dot::String("message", message, ""));
        });
        Enter("a", 1);
        Enter("b", 2);
    }
    void Enter(const char* client, int uid) { Ask(client, "/auth/accountData", {{"uid", uid}}); }
    // Without "now" in the facts no new day can begin, so no daily "sync" gets into told.
    Table Ask(const char* client, const char* path, const Table& data = {}) {
        return answers.Make({.path = path, .data = data, .client = client}, {});
    }
    int GetGoldOf(const char* uid) const { return QZ::Dot::Integer("res.gold.v", answers.GetPlayer(uid), 0); }

    Answers answers{Server::GetFolder("answers")};
    std::vector<std::string> told;
};

// Character 2 spends, places an order and fights, and none of this may affect character 1. The
// order carries the uid, since a follow-up has no client by which Make could find the character.
TEST_F(SeveralPlayers, HaveTheirOwnDataBattlesAndOrders) {
    answers.Set("/spend", [](const ApiRequest&) {
        return QZ::JSON::Parse(R"({"res": {"gold": {"v": 7}}, "@later": {"seconds": 9, "path": "/util/ping"}})");
    });
    answers.Set("/fight", [](const ApiRequest&) { return Table{{"@battle", Table{{"name", "ShortWin"}}}}; });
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

    // The stored data is found by the uid, so a second client continues with the same gold.
    Enter("c", 2);
    Ask("c", "/spend");
    EXPECT_EQ(GetGoldOf("2"), 7) << "a second client with the same character";
}

// The "private_uid" of the sender decides who hears the message. With 2, only character 2 is told,
// and 3 hears nothing. Without it, everybody is told, although the first argument is still
// "private_2".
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

// A request only adds a row to "apply" of the other player. The agreement then puts each player
// into the other's "my" and removes the request, so one request changes the data of two
// characters.
TEST_F(SeveralPlayers, BecomeFriendsWhenTheOtherAgrees) {
    const auto find = [&](const char* uid, const std::string& row) {
        return bool(QZ::Dot::Find("friendsInfo." + row, answers.GetPlayer(uid)));
    };
    Ask("a", "/friend/add", {{"uid", 2}, {"verifyInfo", "Hello!"}});
    EXPECT_EQ(QZ::Dot::String("friendsInfo.apply.1.verifyInfo", answers.GetPlayer("2"), ""), "Hello!");
    EXPECT_FALSE(find("1", "my.2") || find("2", "my.1"));
    Ask("b", "/friend/agree", {{"uid", 1}});
    EXPECT_TRUE(find("1", "my.2") && find("2", "my.1"));
    EXPECT_FALSE(find("2", "apply.1"));
}

// Only "a" blocks, yet the friendship ends on both sides, and a message from "b" reaches nobody.
// Lifting the block doesn't restore the friendship but sends a new request.
TEST_F(SeveralPlayers, AreBlockedOnBothSidesAndAskAgain) {
    const auto find = [&](const char* uid, const std::string& row) {
        return bool(QZ::Dot::Find("friendsInfo." + row, answers.GetPlayer(uid)));
    };
    Ask("a", "/friend/add", {{"uid", 2}});
    Ask("b", "/friend/agree", {{"uid", 1}});
    Ask("a", "/friend/blacklist", {{"uid", 2}});
    EXPECT_FALSE(find("1", "my.2") || find("2", "my.1"));
    told.clear();
    Ask("b", "/chat/send", {{"arguments", List{"private_1", "Hello", Table{{"uid", 2}, {"private_uid", 1}}}}});
    EXPECT_THAT(told, testing::IsEmpty());

    Ask("a", "/friend/addFromBlacklist", {{"uid", 2}});
    EXPECT_FALSE(find("1", "blacklist.2") || find("1", "my.2"));
    EXPECT_TRUE(find("2", "apply.1"));
}

// Follows two members through two moves. The first move goes to a taken place, so they swap: first
// is then in huo 0 and second in shui 0. The second move brings second to the free place tu 4 and
// leaves shui 0 empty, which getMember shows as 0. These places must outlast the battle, whose
// result comes as a follow-up.
TEST_F(SeveralPlayers, GetTheResultOfTheRaceBattleWithTheirPositions) {
    const auto getMember = [&](const char* place) {
        return QZ::Dot::Integer(std::string("alliancesBattle.battleFields.") + place + ".uid", answers.GetPlayer("1"),
                                0);
    };
    const auto makePlace = [](const char* field, int position) {
        return Table{{"battleField", field}, {"pos", position}};
    };
    Ask("a", "/alliancesBattle/apply");
    Ask("a", "/alliancesBattle/enterBattleField");
    const int first = getMember("shui.playerList.0"), second = getMember("huo.playerList.0");
    Ask("a", "/alliancesBattle/changePosition", {{"from", makePlace("shui", 0)}, {"to", makePlace("huo", 0)}});
    Ask("a", "/alliancesBattle/changePosition", {{"from", makePlace("shui", 0)}, {"to", makePlace("tu", 4)}});

    const auto orders = answers.TakeFollowUps(true);
    ASSERT_EQ(orders.size(), 1);
    const Table result = answers.Make(orders[0], {});
    EXPECT_EQ(QZ::Dot::String("async[0].payload.alliancesBattle.info.battleResult", result, ""), "win");
    Ask("a", "/alliancesBattle/enterBattleField");
    EXPECT_EQ(getMember("shui.playerList.0"), 0);
    EXPECT_EQ(getMember("huo.playerList.0"), first);
    EXPECT_EQ(getMember("tu.playerList.4"), second);
}

// Leads a duel from the invitation to its end, with "a" as the challenger. A challenge while an
// invitation is open withdraws it, so the first three calls cause "inv", "remove" and "inv".
// Accepting the withdrawn one is an error and sends no message.
TEST_F(SeveralPlayers, FightDuels) {
    const auto getState = [&](const char* uid) {
        return QZ::Dot::String("playstate.state", answers.GetPlayer(uid), "");
    };
    const auto challenge = [&] {
        return QZ::Dot::Integer("result.errCode", Ask("a", "/social/requestPVP", {{"targetUid", 2}}), -1);
    };
    const auto getInvitation = [&] { return QZ::Dot::Find("practicePvp.invitation._id", answers.GetPlayer("2")); };
    const auto answer = [&](const char* path) { return Ask("b", path, {{"invite_id", List{getInvitation()}}}); };
    const Table id{{"combat_id", 3}};

    EXPECT_EQ(challenge(), 2);
    const Value withdrawn = getInvitation();
    challenge();
    EXPECT_TRUE(Ask("b", "/invites/accept", {{"invite_id", List{withdrawn}}})["err"]);
    challenge();
    answer("/invites/reject");
    // std::exchange empties told, so the next check only sees what has happened since this one.
    EXPECT_THAT(std::exchange(told, {}), testing::ElementsAre("2: inv", "2: remove", "2: inv", "1: reject"));
    EXPECT_EQ(getState("1"), "MainLand");

    challenge();
    answer("/invites/accept");
    EXPECT_THAT(std::exchange(told, {}), testing::ElementsAre("2: inv", "1: accept", "1: combatTransition"));
    EXPECT_EQ(getState("1"), "Combat");
    EXPECT_EQ(getState("2"), "Combat");
    EXPECT_EQ(challenge(), 0) << "busy";

    // The fighter with the id 1 belongs to the player who has accepted.
    const Table choice{{"combatId", 3}, {"actor", 1}};
    Ask("a", "/combat/clientCombatReady", id);
    EXPECT_TRUE(QZ::Dot::Array("async", Ask("a", "/combat/setSkill", choice)).Empty());
    Ask("b", "/combat/clientCombatReady", id);
    EXPECT_TRUE(told.empty());
    EXPECT_FALSE(QZ::Dot::Array("async", Ask("b", "/combat/setSkill", choice)).Empty());
    EXPECT_THAT(std::exchange(told, {}), testing::Each("1: set"));

    // The server chooses for a player who doesn't, but only if nothing has happened since the order.
    const auto passTime = [&] {
        for (const ApiRequest& order : answers.TakeFollowUps(true)) answers.Make(order, {});
        return std::exchange(told, {});
    };
    // TakeFollowUps removes the orders it returns. Messages in the second turn therefore show that
    // the first one has placed a new order.
    for (int turn = 0; turn < 2; ++turn)
        EXPECT_THAT(passTime(), testing::AllOf(testing::Not(testing::IsEmpty()), testing::Each("1: set")));

    Ask("b", "/combat/exit", id);
    // The messages from the exit are still in told, so this counts them together with those of the
    // remaining orders: one in all.
    EXPECT_THAT(passTime(), testing::ElementsAre("1: set"));
    const Table end = Ask("a", "/combat/lastEventPlayed", id);
    EXPECT_TRUE(QZ::Dot::Bool("async[0].payload.isCombatWon", end, false));
    EXPECT_EQ(getState("1"), "MainLand");
    EXPECT_EQ(getState("2"), "MainLand");
}

// The request names only pos1, so afterwards pos0 has no Armor, and item 62 is in the bag. The
// second login must show this stored state instead of the one in the file.
TEST(PracticeAnswers, HeroesKeepWhatTheyWear) {
    Answers answers(Server::GetFolder("answers"));
    answers.Set("/auth/accountData", [](const ApiRequest&) { return Table{{"@amend", Table{{"@resume", true}}}}; });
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

// Its construction registers the handler, so Handler::Find knows "/test/vigor" before the tests
// run. It only reads, which also makes it useful for letting time pass.
const Handler readVigor("/test/vigor", [](const Table&, const Table& player) -> Table {
    return {{"vigor", QZ::Dot::Find("res.vigor.v", player)}};
});

TEST(PracticeAnswers, ANewDayBringsNewGiftsTasksAndGold) {
    // The division rounds down to midnight UTC: 1,766,000,000 / 86,400 is 20,439, which gives
    // 1,765,929,600, and half a day more is 1,765,972,800. From noon, a request one hour later is
    // still on the same local date, even as far east as UTC+10.
    constexpr int64_t kDay = 86400;
    // A Wednesday in the middle of a month, at noon.
    constexpr int64_t kStart = 1'766'000'000 / kDay * kDay + kDay / 2;
    Answers answers(Server::GetFolder("answers"));
    answers.Set("/auth/accountData", [](const ApiRequest&) { return Table{{"@amend", Table{{"@resume", true}}}}; });
    std::vector<Value> updates;
    answers.onMessage.Add([&](const std::string&, const Value& message) { updates.push_back(message); });
    const auto ask = [&](const char* path, int64_t now, const Table& data = {}) {
        // The event lasts three days, so it is still open at the login after two days and over
        // after four.
        const Table week{{"begin", kStart}, {"end", kStart + 3 * kDay}};
        return answers.Make({.path = path, .data = data}, {{"now", now}, {"week", week}});
    };
    const auto read = [&](const char* path) { return QZ::Dot::Find(path, answers.GetPlayer("1")).ToText(); };
    const auto isRefused = [&](const char* path, int64_t now, const Table& data = {}) {
        return bool(ask(path, now, data)["err"]);
    };
    const Table stage{{"activityId", 4001}, {"stageId", 400101}};

    ask("/auth/accountData", kStart);
    const int gold = ParseInt32(read("res.gold.v")).value();
    EXPECT_FALSE(isRefused("/sign_in/signin", kStart));
    EXPECT_TRUE(isRefused("/sign_in/signin", kStart + 3600));
    EXPECT_FALSE(isRefused("/activities/drawStageReward", kStart, stage));
    EXPECT_FALSE(isRefused("/sign_in/drawOnlineReward", kStart, {{"achievementId", 600601}}));
    EXPECT_TRUE(updates.empty());

    // No login comes before this. PassTime notices the new date and makes the sign-in possible
    // again before the request is answered.
    EXPECT_FALSE(isRefused("/sign_in/signin", kStart + kDay)) << "a client that is still open";
    ASSERT_EQ(updates.size(), 1);
    // The client may handle this after the reply.
    EXPECT_TRUE(QZ::Dot::Bool("payload.user_prize_data.sign_in.is_signed", updates[0], false));
    EXPECT_TRUE(isRefused("/sign_in/signin", kStart + kDay));
    EXPECT_EQ(read("user_prize_data.sign_in.count"), "5");
    EXPECT_EQ(read("tasks.3003.state"), "running");
    // The client takes each name in this table for a claim.
    EXPECT_FALSE(QZ::Dot::Find("user_prize_data.online_reward", answers.GetPlayer("1")));

    ask("/auth/accountData", kStart + 2 * kDay);
    EXPECT_EQ(read("user_prize_data.sign_in.is_signed"), "False");
    // Two days have 172,800 seconds. At 0.092 gold per second, the miners dig about 15,900 in this
    // time, well above the limit.
    EXPECT_GT(ParseInt32(read("res.gold.v")).value(), gold + 10'000);
    EXPECT_TRUE(isRefused("/activities/drawStageReward", kStart + 2 * kDay, stage)) << "claimed before";
    const Table other{{"activityId", 4001}, {"stageId", 400102}};
    EXPECT_TRUE(isRefused("/activities/drawStageReward", kStart + 4 * kDay, other)) << "the event is over";
}

// Only the call with stage 0 logs in. In the second week, the claim itself must bring the new
// events: PassTime reads them with the new "week" before the request is answered. The points are
// then 30 again instead of 60, so the progress has started afresh.
TEST(PracticeAnswers, TheEventsOfTheNextWeekBeginForClientsThatAreStillOpen) {
    constexpr int64_t kWeek = 7 * 86400, kStart = 1'766'000'000 / 86400 * 86400;
    Answers answers(Server::GetFolder("answers"));
    const auto claim = [&](int week, int stage) {
        const int64_t begin = kStart + week * kWeek;
        const Table facts{{"now", begin + 3600}, {"week", Table{{"begin", begin}, {"end", begin + kWeek}}}};
        if (stage == 0) answers.Make({.path = "/auth/accountData"}, facts);
        const Table data{{"activityId", 4001}, {"stageId", stage}};
        return !answers.Make({.path = "/activities/drawStageReward", .data = data}, facts)["err"];
    };
    const auto getPoints = [&] { return QZ::Dot::Integer("tl_acs.4001.current", answers.GetPlayer("1"), 0); };
    claim(0, 0);
    EXPECT_TRUE(claim(0, 400101));
    EXPECT_EQ(getPoints(), 30);
    EXPECT_FALSE(claim(0, 400101));
    EXPECT_FALSE(claim(0, 400102)) << "too few points";
    EXPECT_TRUE(claim(1, 400101));
    EXPECT_EQ(getPoints(), 30);
}

// The steps of 61 seconds are just above the 60 after which PassTime books gold. Each step is
// worth 61 * 0.092 = 5.612 gold. If the fraction were dropped each time, about 60 of the 552 gold
// would be missing after 98 steps. The tolerance of 6 covers the end: the last request comes 22
// seconds after the one before, too soon for another booking, which leaves about 2 gold open.
TEST(PracticeAnswers, MinersDigWithoutLosingFractions) {
    Answers answers(Server::GetFolder("answers"));
    const auto getGoldAt = [&](int64_t now, const char* path = "/test/vigor") {
        answers.Make({.path = path}, {{"now", now}});
        return QZ::Dot::Integer("res.gold.v", answers.GetPlayer("1"), 0);
    };
    constexpr int kSeconds = 6000;
    const int atFirst = getGoldAt(1000, "/auth/accountData");
    for (int64_t now = 1000; now < 1000 + kSeconds; now += 61) getGoldAt(now);
    // The miners on the roads dig 0.092 gold in a second.
    EXPECT_NEAR(getGoldAt(1000 + kSeconds) - atFirst, 0.092 * kSeconds, 6);
}

// The answer contains parts of the player's own data in a new order. If Remember edited these in
// place, writing the member from position 2 to position 0 would also change the source for
// position 2, and one member would appear twice. The reply must show both, with their places
// exchanged.
TEST(PracticeAnswers, AReplyMaySwapPartsOfThePlayersData) {
    Answers answers(Server::GetFolder("answers"));
    answers.Make({.path = "/auth/accountData"}, {});
    const Table swap{{"type", 0}, {"position1", 0}, {"position2", 2}};
    const Table reply = answers.Make({.path = "/awar/leaderChangeMemberPosition", .data = swap}, {});
    const List team = QZ::Dot::Array("result.allianceWar.SemibattleField.hometeam", reply);
    EXPECT_EQ(QZ::Dot::String("name", team[0], ""), "Tam");
    EXPECT_EQ(QZ::Dot::String("name", team[2], ""), "Rowan");
}

// This answer has no "@amend", so it is the complete login data and nothing from the login file is
// added. Some tables must be gone, while others must exist even if they have no entries.
TEST(PracticeAnswers, NewCharactersHaveNoPast) {
    Answers answers(Server::GetFolder("answers"));
    answers.Set("/auth/accountData", [](const ApiRequest&) { return DescribeNewcomer(5001, "Ada", 1, "10000400"); });
    answers.Make({.path = "/auth/accountData"}, {});
    const Table player = answers.GetPlayer("5001");
    for (const char* path : {"alliance.account.aid", "alliance.detailMembers", "myinvitedata.leftbonus",
                             "user_prize_data.sevenday_reward.600101", "user_prize_data.level_reward.300101"})
        EXPECT_FALSE(QZ::Dot::Find(path, player)) << path;
    EXPECT_TRUE(QZ::Dot::Find("alliance.config", player));
    EXPECT_TRUE(QZ::Dot::Find("user_prize_data.level_reward", player)) << "the client would list no gifts";
    EXPECT_NE(QZ::Dot::Integer("MyInviteId", player, 0), 480213);
    EXPECT_EQ(QZ::Dot::Integer("heroStats.101.template_id", player, 0), 10017);
    EXPECT_EQ(QZ::Dot::Array("userTeam.team1.team_info", player).Size(), 3);
}

// The commands are collected first, because a step may go back to one that comes later in the
// table. A RollBackId without a step fails as well: the map then gives an empty text, which
// doesn't have the expected ending.
TEST(PracticeTables, GuidesGoBackToStepsOnWhichThePlayerCanAct) {
    const EntityTables<VQ::DataCache::Guide> guide("Guide");
    std::map<int, std::string> commands;
    for (const auto* step : *guide->GuideNodes()) commands[step->StepId()] = GetString(step->ExecuteCmd());
    for (const auto* step : *guide->GuideNodes()) {
        if (step->RollBackId() != 0)
            EXPECT_THAT(commands[step->RollBackId()], testing::EndsWith("ForbidOther")) << step->StepId();
    }
}

// The hours after kStart decide what is possible: a bet at 0 but not at 6, and the reward at 10
// but not at 6.
TEST(PracticeAnswers, ABetIsPaidOnceAfterItsMatch) {
    constexpr int64_t kStart = 1'766'000'000, kHour = 3600;
    Answers answers(Server::GetFolder("answers"));
    const auto ask = [&](const char* path, int hours, const Table& data = {}) {
        return answers.Make({.path = path, .data = data}, {{"now", kStart + hours * kHour}});
    };
    ask("/auth/accountData", 0);
    ask("/miner/modifyTradePass", 0, {{"rcode", "123456"}, {"pass", "654321"}});
    const Table bet{{"matchId", 23}, {"betResult", "draw"}, {"amount", 10}, {"passCode", "654321"}};
    EXPECT_FALSE(ask("/footballlottery/bet", 0, bet)["err"]);
    EXPECT_EQ(ask("/footballlottery/bet", 6, bet)["err"].ToText(), "not in bet time");

    const Table match{{"matchId", 23}};
    EXPECT_EQ(ask("/footballlottery/getReward", 6, match)["err"].ToText(), "not in GetRewardTime");
    const auto getCoins = [&] { return QZ::Dot::Double("res.diamond.v", answers.GetPlayer("1"), 0); };
    // Read after the bet, so the 32 are the whole payment, 3.2 times the stake of 10, and not the
    // gain.
    const double before = getCoins();
    EXPECT_FALSE(ask("/footballlottery/getReward", 10, match)["err"]);
    EXPECT_DOUBLE_EQ(getCoins(), before + 32);
    EXPECT_EQ(ask("/footballlottery/getReward", 10, match)["err"].ToText(), "already got");
}

// Counting begins at 1000, so the first point is due at 1360: one second earlier there are still
// 84. Two more intervals of 360 seconds give 87. The last request comes over 2,700 intervals
// later, and the vigor stops at its maximum of 120.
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
