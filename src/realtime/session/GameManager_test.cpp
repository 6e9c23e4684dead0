/*
 * Runs GameManager against a practice game server and practice master servers, frame by frame. The
 * fixture writes the listener's events into a list of texts, and the tests compare this list, the
 * requests that the servers got and the logged errors with what they expect. Tests that need a
 * master server fetch the list first. Await and TakeCalls empty what they return, so a check
 * covers only what came since the last one.
 */
#include "realtime/session/GameManager.h"

#include "content/texts/Localizer.h"
#include "core/json/JSON.h"
#include "practice/GameServer.h"
#include "practice/realtime/Sessions.h"
#include "realtime/GameListenerCorvane.h"
#include "realtime/testing/SessionTest.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

class GameManagerTest : public SceneTest {
protected:
    GameManagerTest() {
        // The tests compare the player's texts word by word, so the language is fixed.
        Localizer::LoadAllFromResources(Language::English, true);
        auto& listener = game::GameListenerCorvane::Instance();
        listener.JoinedGameEvent = [this](Game&) { heard.push_back("joined"); };
        // Leaving on purpose has an empty reason, so it is heard as "left " with the space at the
        // end.
        listener.LeaveGameEvent = [this](Game&, const std::string& reason) { heard.push_back("left " + reason); };
        listener.JoinGameFailedEvent = [this](const std::string& error) { heard.push_back(error); };
        listener.PlayerJoinedEvent = [this](Game&, Player& player) { heard.push_back(ToText(player.PlayerId)); };
    }

    void Refresh() {
        bool isDone = false;
        manager.RefreshMasterServerList([&] { isDone = true; });
        RunFramesUntil([&] { return isDone; });
        server.TakeRequests();
    }
    std::vector<std::string> Await(size_t events = 1) {
        RunFramesUntil([&] { return heard.size() >= events; });
        return std::exchange(heard, {});
    }
    /// The calls to master servers, as "/master-client/name [arguments]".
    std::vector<std::string> TakeCalls() {
        std::vector<std::string> calls;
        for (const auto& request : server.TakeRequests()) {
            // The prefix has 15 characters, so /master-client/joinGame becomes joinGame. Requests
            // to other paths are taken as well, and dropped.
            if (request.path.starts_with("/master-client/"))
                calls.push_back(request.path.substr(15) + " " + *JSON::Stringify(request.data["arguments"]));
        }
        return calls;
    }

    std::vector<std::string> heard;
    practice::GameServer server{{"GameManager"}};
    practice::Sessions sessions{server};
    GameManager& manager = GameManager::Instance();
};

TEST_F(GameManagerTest, ALocalGameIsJoinedAtOnceAndOutlastsALostSession) {
    GameManager::LocalCreateGameParams params{.Attributes = {{"map", 1}}, .CampaignAttributes = {{"act", 2}}};
    params.AddAIPlayer({});
    params.AddAIPlayer({{"class", "archer"}});
    Game* local = manager.CreateLocalGame(params);
    ASSERT_TRUE(local);
    // No frame has run yet: the join and both computer players arrive inside CreateLocalGame.
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("joined", "10", "11"));
    EXPECT_TRUE(local->IsHost() && game::Replication::IsConnected() && game::Replication::IsLocalGame());
    EXPECT_EQ(local->Attributes(), (Table{{"map", 1}, {"act", 2}}));
    EXPECT_EQ(local->GetPlayer(11u)->UserId, LoginManager::Instance().LocalUserId());
    local->Start();
    EXPECT_TRUE(local->Started());

    // A new login ends the session without a logout, and entering the background concerns online
    // games, so neither ends this one.
    server.LogInAgain();
    manager.OnEnteredBackground();
    RunFrames(2);
    EXPECT_EQ(manager.Game(), local);
    Hub::Instance().Disconnect(true);
    EXPECT_THAT(heard, ElementsAre("left "));
    EXPECT_FALSE(game::Replication::IsConnected());
}

TEST_F(GameManagerTest, ASecondJoinLeavesTheFirstGameAndSurvivesItsEnd) {
    manager.CreateLocalGame({});
    manager.LeaveGame();
    const Game* second = manager.CreateLocalGame({});
    // Time for the first game's postponed end, which must not take the second game with it.
    RunFrames(3);
    EXPECT_THAT(heard, ElementsAre("joined", "left ", "joined"));
    EXPECT_EQ(manager.Game(), second);
}

TEST_F(GameManagerTest, UnreachableMasterServersRankLast) {
    Net::UdpSocket silent;
    silent.Bind("127.0.0.1", 0);
    // The first takes the probes and never answers, the second has no usable port. Both stand
    // before the practice server, so it can come first only by the ranking.
    const List masters{Table{{"name", "silent"}, {"endpoint", "ws://127.0.0.1:9"}, {"pingPort", silent.GetPort()}},
                       Table{{"name", "odd"}, {"endpoint", "ws://127.0.0.1:9"}, {"pingPort", -1}},
                       sessions.GetMasterRecord()};
    server.Answer("/master/list", [masters](const practice::ApiRequest&) { return masters; });
    manager.RefreshMasterServerList();
    RunFramesUntil([&] {
        const auto best = manager.BestMasterServer();
        // The silent server's timeouts needn't take real seconds.
        if (silent.Receive()) RunFrame(1.9f);
        return best && best->Name == "practice";
    });
    EXPECT_FALSE(manager.BestMasterServer()->Down());
    EXPECT_EQ(manager.GetMasterServer("silent")->Ping, -1);
    EXPECT_EQ(manager.GetMasterServer("odd")->Ping, -1);
}

TEST_F(GameManagerTest, AnEmptyMasterListEndsTheSession) {
    server.Answer("/master/list", [](const practice::ApiRequest&) { return List(); });
    manager.RefreshMasterServerList([] { FAIL(); });
    RunFramesUntil([] { return Hub::Instance().State() != HubState::Connected; });
    EXPECT_THAT(TakeErrors(), testing::Contains("Failed to get master server list!"));
}

TEST_F(GameManagerTest, AWalkGoesOnToTheNextMasterServer) {
    practice::Server full;
    full.Fail("/master-client/findOrCreate", "full");
    Table first = sessions.GetMasterRecord();
    first.Set("endpoint", "ws" + full.GetAddress().substr(4));
    const List masters{first, sessions.GetMasterRecord()};
    server.Answer("/master/list", [masters](const practice::ApiRequest&) { return masters; });
    // Without pings the list keeps its order, so the full server is surely asked first.
    Hub::Instance().Config().GetConfig<RealtimeConfig>().PingEnabled = false;
    manager.Initialize(Hub::Instance().Config());
    Refresh();
    // Nothing probed this server, so the 45 in the request below can come only from here.
    manager.MasterServers()[1]->Ping = 45;

    manager.FindOrCreateGame({4, {{"map", 1}}, {{"map", 1}, {"day", 2}}, {{"hat", 3}}});
    EXPECT_THAT(Await(), ElementsAre("joined"));
    EXPECT_THAT(full.TakePaths(), ElementsAre("/master-client/findOrCreate"));
    EXPECT_THAT(
        TakeCalls(),
        ElementsAre(
            R"(findOrCreate [{"map":1},{"max_players":4,"attributes":{"map":1,"day":2}},{"hat":3,"ping":45}])"));

    const MasterServerPtr master = manager.MasterServers()[1];
    manager.ListGames(master, {{"day", 2}});
    RunFramesUntil([&] { return !master->Games.empty(); });
    EXPECT_THAT(master->Games, ElementsAre(testing::FieldsAre(manager.Game()->Id(), 1, 4, testing::_)));

    manager.LeaveGame();
    EXPECT_THAT(Await(), ElementsAre("left "));
}

TEST_F(GameManagerTest, APrivateGameIsMadeOrJoinedByItsKey) {
    Refresh();
    manager.BestMasterServer()->Ping = 7;
    manager.CreateOrJoinPrivateGame("sesame", {.MaxPlayers = 2});
    EXPECT_THAT(Await(), ElementsAre("joined"));
    EXPECT_EQ(manager.Game()->PrivateKey(), "sesame");
    EXPECT_THAT(TakeCalls(),
                ElementsAre(R"(resetServer [{"max_players":2,"attributes":{},"private":"sesame"},{"ping":7}])"));

    // The key now leads to a game, so it is joined rather than made. The first one is left only
    // once the reply is in, hence two events.
    manager.CreateOrJoinPrivateGame("sesame", {});
    EXPECT_THAT(Await(2), ElementsAre("left ", "joined"));
    EXPECT_THAT(TakeCalls(), ElementsAre("joinGame [1,{}]"));

    // A game is found, but its master server isn't in the list.
    server.Answer("/push/key-get", {{"gameId", 5}, {"master", "stranger"}});
    manager.CreateOrJoinPrivateGame("other", {});
    RunFramesUntil([&] { return std::ranges::count(heard, "The server of this game is unknown."); });
}

TEST_F(GameManagerTest, FailedJoinsReachTheListenerAndLeaveNoGame) {
    // No list has been fetched, so the walk ends before it asks a server.
    manager.FindGame({});
    EXPECT_THAT(Await(), ElementsAre("There is no free game right now."));
    EXPECT_THAT(TakeErrors(), ElementsAre("Join game (0) failed: ID_LUMOX_ERROR_NOFREEGAMES"));

    Refresh();
    // An error without a text of its own, a reply without a game and a scheme that no transport
    // has. All three are shown to the player as the same text.
    const std::vector<Table> results = {
        {{"@error", "no such text"}}, {{"gameId", 0}}, {{"gameId", 1}, {"url", "pigeon://roof"}}};
    for (const Table& result : results) {
        server.Answer("/master-client/find", result);
        manager.FindGame({});
        EXPECT_THAT(Await(), ElementsAre("The game could not be joined."));
        EXPECT_THAT(TakeErrors(), ElementsAre(StartsWith("Join game (")));
        EXPECT_FALSE(manager.Game());
    }

    NetworkFactory::Register<game::ScriptedNetwork>("scripted");
    // The reply makes this client 3, while the roster sent below has only 7, so the game refuses
    // the join.
    server.Answer("/master-client/find", {{"gameId", 1}, {"connId", 3}, {"url", "scripted://x"}});
    manager.FindGame({});
    RunFramesUntil([&] { return manager.Game() != nullptr; });
    manager.Game()->Network().OnReceive(0, {Channel::Manager_Reliable, R"(roster:[{"id":7}])"});
    // No "left " is heard, since the game was never joined.
    EXPECT_THAT(Await(), ElementsAre("The game could not be joined."));
    EXPECT_THAT(TakeErrors(), ElementsAre(StartsWith("The roster of game 1 lacks this client")));
    EXPECT_FALSE(manager.Game());
}

TEST_F(GameManagerTest, TheBackgroundEndsAnOnlineGameAndALogoutAJoin) {
    Refresh();
    manager.CreateGame(nullptr, {.MaxPlayers = 2});
    EXPECT_THAT(Await(), ElementsAre("joined"));
    manager.OnEnteredBackground();
    EXPECT_THAT(Await(), ElementsAre("left "));
    EXPECT_THAT(TakeErrors(), ElementsAre("Entered Background, disconnecting game"));

    // Takes away the first game's call, so that the loop below waits for the second one.
    server.TakeRequests();
    manager.CreateGame(nullptr, {.MaxPlayers = 2});
    while (TakeCalls().empty()) std::this_thread::yield();
    // The request has reached the server, but no frame has run since, so its reply is still
    // unheard.
    server.LogInAgain();
    EXPECT_FALSE(manager.Game());
    EXPECT_THAT(heard, ElementsAre("The game could not be joined.")) << "whoever waits for the outcome hears it";
}

}  // namespace
}  // namespace QZ::Lumox
