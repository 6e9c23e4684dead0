/*
 * Sends the requests for real-time games and turns the replies into master servers, games or join
 * results. Requests to a master server meet in Call, which opens one endpoint for each URL on
 * first use and keeps it for later calls. Pings take another path: each has a probe of its own,
 * whose results are stored in the server before the caller hears of them.
 */
#include "realtime/session/GameManagerAPI.h"

#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"

namespace QZ::Lumox {

static constexpr int kProbes = 4;
static constexpr int kProbeTimeoutMs = 2000;
static constexpr size_t kProbeSize = 128;

void GameManagerAPI::GetMasterServers(const Action<std::string, std::vector<MasterServerPtr>>& callback) {
    Get("/master/list", {}, [callback](const std::string& error, const Value& result) {
        std::vector<MasterServerPtr> servers;
        for (const Value& record : Dot::Array("", result)) servers.push_back(std::make_shared<MasterServer>(record));
        callback(error, servers);
    });
}

void GameManagerAPI::FindPrivateGame(const std::string& key, const Callback& callback) {
    Post("/push/key-get", {{"key", key}}, callback);
}

static void ReadStatus(MasterServer& server, const std::string& reply) {
    try {
        const Value status = JSON::Parse(reply);
        // JSON that is no object, such as a bare 12, leaves the counts as they were. In an object
        // a missing count becomes 0, so {"g":3} gives 3 games and 0 players.
        if (!status.As<Table>()) return;
        server.GameCount = Dot::Integer("g", status, 0);
        server.PlayerCount = Dot::Integer("p", status, 0);
    } catch (const JsonError&) {
        // A server may just echo the probe's random bytes.
    }
}

void GameManagerAPI::PingMasterServer(const MasterServerPtr& server, const Action<std::string>& callback) {
    probes.push_back(
        std::make_unique<QosProbe>(kProbes, kProbeTimeoutMs, kProbeSize, server->Hostname, server->PingPort));
    // The reference stays good when the list grows, since only the pointers in it move.
    QosProbe& probe = *probes.back();
    const auto report = [this, &probe, server, callback](const std::string& error) {
        // First, because the callback may rank the servers by the new ping.
        FinishPing(*server, probe);
        callback(error);
    };
    probe.OnError.Add(this, report);
    probe.OnComplete.Add(this, [&probe, report] {
        Debug::Log("Probes complete {0}", probe.AvgPing());
        report("");
    });
}

void GameManagerAPI::FinishPing(MasterServer& server, const QosProbe& probe) {
    // With no answer there is nothing to average, and -1 marks the server as not reached.
    server.Ping = probe.Received() > 0 ? probe.AvgPing() : -1;
    ReadStatus(server, probe.Data());
    // The probe's own task is running now.
    const auto dispose = [this, &probe] {
        std::erase_if(probes, [&](const auto& other) { return other.get() == &probe; });
    };
    Coroutines::NextFrame({this, dispose});
}

void GameManagerAPI::ListGames(const MasterServer& server, const Table& attributes,
                               const Action<std::string, std::vector<MasterServerGame>>& callback) {
    Call(server, "listGames", List{attributes}, [callback](const std::string& error, const Value& result) {
        std::vector<MasterServerGame> games;
        for (const Value& record : Dot::Array("", result)) games.emplace_back(record);
        callback(error, games);
    });
}

void GameManagerAPI::FindGame(const MasterServer& server, const Table& search, const Table& player,
                              const Callback& callback) {
    Call(server, "find", {search, player}, callback);
}

void GameManagerAPI::FindOrCreateGame(const MasterServer& server, const Table& search, int32_t maxPlayers,
                                      const Table& attributes, const Table& player, const Callback& callback) {
    // These attributes are apart from the search: a search for map 1 may come with a game of map 1
    // and day 2.
    const Table game{{"max_players", maxPlayers}, {"attributes", attributes}};
    Call(server, "findOrCreate", {search, game, player}, callback);
}

void GameManagerAPI::ResetServer(const MasterServer& server, int32_t maxPlayers, const Table& attributes,
                                 const Value& privateKey, const Table& player, const Callback& callback) {
    const Table game{{"max_players", maxPlayers}, {"attributes", attributes}, {"private", privateKey}};
    Call(server, "resetServer", {game, player}, callback);
}

void GameManagerAPI::JoinGame(const MasterServer& server, int64_t gameId, const Table& player,
                              const Callback& callback) {
    Call(server, "joinGame", {gameId, player}, callback);
}

void GameManagerAPI::Call(const MasterServer& server, const std::string& name, const List& arguments,
                          const Callback& callback) {
    const bool canCall = server.EndPoint.starts_with("ws://") || server.EndPoint.starts_with("wss://");
    // Here the callback runs before Call returns. A walk over the servers then goes on to the next
    // one at once.
    if (!canCall) return callback("the master server " + server.Name + " has no websocket address", {});
    const auto answer = [callback](const std::string& error, const Value& result) {
        // A failed call passes on no result, so nobody takes an error's data for a game.
        callback(error, error.empty() ? result : Value());
    };
    GetEndPoint(server).RPC(name, arguments, {this, answer});
}

EndPoint& GameManagerAPI::GetEndPoint(const MasterServer& server) {
    // A new URL gets an empty entry, which is filled below through the reference. Servers with the
    // same URL share one endpoint, opened with the token of the first to be called.
    std::unique_ptr<EndPoint>& endPoint = endPoints[server.EndPoint];
    if (!endPoint) {
        endPoint = EndPoint::Create(
            server.EndPoint, {.Key = server.Token, .Protocol = "io.lumox.master-client", .ActivityTimeout = 30'000});
    }
    return *endPoint;
}

}  // namespace QZ::Lumox
