/*
 * Holds at most one real-time game, and carries a request for a new one from the master servers to
 * the listener. Requests go out through the API object, often as a walk that asks one server after
 * the other, and join results meet in OnJoinGameResult, which replaces the current game and
 * connects the next. DestroyGame ends a game with OnLeaveGame, while ForgetGame ends it without a
 * word. Initialize has to run first, since it makes the listener and the API object that other
 * methods use.
 */
#include "realtime/session/GameManager.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/device/Desktop.h"
#include "platform/device/BugReport.h"
#include "realtime/session/GameManagerAPI.h"
#include "realtime/transport/NetworkENet.h"
#include "realtime/transport/NetworkFactory.h"
#include "realtime/transport/NetworkNull.h"
#include "realtime/transport/NetworkWS.h"
#include "service/Config.h"
#include "service/login/LoginManager.h"

#include <algorithm>

namespace QZ::Lumox {

DESCRIBE_MEMBERS(GameManager)

/// Master servers match players by their ping. Tables share their entries, so the caller's gets it too.
static Table WithPing(Table playerAttributes, const MasterServer& server) {
    playerAttributes.Set("ping", server.Ping);
    return playerAttributes;
}

void GameManager::LocalCreateGameParams::AddAIPlayer(const Table& attributes) {
    // The id counts from the list's size before the add, so the first player gets NpcId and the
    // second NpcId + 1. All of them carry the local user's id as uid, so only the id tells them
    // apart.
    AIPlayers.Add(Table{{"uid", LoginManager::Instance().LocalUserId().ToString()},
                        {"id", Network::NpcId + AIPlayers.Size()},
                        {"attributes", attributes}});
}

GameManager::GameManager() = default;
GameManager::~GameManager() = default;

void GameManager::Initialize(const Config& config) {
    const auto& settings = config.GetConfig<RealtimeConfig>();
    listener = settings.Listener ? settings.Listener : std::make_shared<GameListener>();
    pingEnabled = settings.PingEnabled;
    api = std::make_shared<GameManagerAPI>();

    // The scheme of a join result's url picks the transport by these names. One without an entry
    // makes the game's constructor throw, which OnJoinGameResult turns into a failed join.
    NetworkFactory::Register<NetworkNull>("null");
    NetworkFactory::Register<NetworkENet>("udp");
    NetworkFactory::Register<NetworkWS>("ws");
    NetworkFactory::Register<NetworkWS>("wss");
    BugReport::OnBugReport().Add(this, &GameManager::OnBugReport);
    // The list holds the player's tokens.
    LoginManager::Instance().OnPlayerLeft.Add({this, [this] { masterServers.clear(); }});
}

void GameManager::Update() {
    const auto running = game;
    if (running) running->Update();
    // If the update ended the game or brought in another, neither gets this call; the new one
    // waits for the next frame.
    if (running && running == game) listener->OnUpdate(*running);
}

void GameManager::Disconnect(bool isLogout) {
    // A join that is under way must not bring the next player into this one's game. The old object's callback may be
    // running, so its memory stays for a frame.
    api->EndLife();
    Coroutines::NextFrame([old = std::exchange(api, std::make_shared<GameManagerAPI>())] {});

    // The old API object calls back no more, so the waiting listener has to be told here. The new
    // object is already in place, since the listener may ask for another game at once.
    if (isJoining) ReportFailure(Localizer::GetString("ID_LUMOX_ERROR_JOIN_GAME"));

    // A local game needs no session and outlasts a lost one, but not a logout.
    const bool keepsGame = !isLogout && game && game->Network().IsLocal();
    if (!keepsGame) DestroyGame("");
}

void GameManager::OnEnteredBackground() {
    if (!game || game->Network().IsLocal()) return;
    LogError("Entered Background, disconnecting game");
    game->Disconnect(true);
}

void GameManager::OnBugReport() {
    if (game) game->Disconnect(true);
}

void GameManager::Dispose() {
    api.reset();
    ForgetGame();
}

void GameManager::RefreshMasterServerList(const Action<>& done) {
    api->GetMasterServers([this, done](const std::string& error, const std::vector<MasterServerPtr>& servers) {
        // An empty list has to stop here too: PingMasterServers calls done from the last reply,
        // and with no servers there would be none.
        if (!error.empty() || servers.empty()) {
            LogError("Failed to get master server list!");
            return FatalError(Localizer::GetString("ID_LUMOX_ERROR_UNKNOWN"));
        }
        masterServers = servers;
        if (pingEnabled) PingMasterServers(done);
        else done();
    });
}

void GameManager::PingMasterServers(const Action<>& done) {
    // Counted for each refresh, since two may overlap.
    const auto remaining = std::make_shared<size_t>(masterServers.size());
    for (const MasterServerPtr& server : masterServers) {
        // The error can be ignored, since a server that didn't answer has a ping of -1 by now and
        // still counts. With three servers the replies leave 2, 1 and 0, and the third sorts the
        // list.
        api->PingMasterServer(server, [this, server, remaining, done](const std::string&) {
            LogInfo("Ping Result: " + server->ToString());
            if (--*remaining > 0) return;
            LogInfo("Ping complete");
            std::ranges::stable_sort(masterServers, [](auto& a, auto& b) { return a->CompareTo(*b) < 0; });
            done();
        });
    }
}

MasterServerPtr GameManager::GetMasterServer(std::string_view name) const {
    const auto found = std::ranges::find(masterServers, name, &MasterServer::Name);
    return found != masterServers.end() ? *found : nullptr;
}

void GameManager::ListGames(const MasterServerPtr& server, const Table& attributes, const Action<>& complete) {
    api->ListGames(*server, attributes, [server, complete](const std::string& error, const auto& games) {
        // After an error the server keeps the games of its last good reply.
        if (error.empty()) server->Games = games;
        else LogError("List Games Error:" + error);
        complete();
    });
}

void GameManager::WalkServers(std::vector<MasterServerPtr> servers, const Attempt& attempt,
                              const std::string& lastError) {
    isJoining = true;
    // Only a walk that began with no servers has no error to pass on. With servers A and B, an
    // error from A leads to a walk over B alone, and an error from B then ends here as the
    // outcome.
    if (servers.empty()) return OnJoinGameResult(lastError.empty() ? "ID_LUMOX_ERROR_NOFREEGAMES" : lastError, {});
    const MasterServerPtr server = servers.front();
    servers.erase(servers.begin());
    attempt(*server, [this, servers, attempt](const std::string& error, const Value& result) {
        if (error.empty()) OnJoinGameResult(error, result);
        else WalkServers(servers, attempt, error);
    });
}

void GameManager::FindGame(const FindGameParams& params) {
    WalkServers(masterServers, [this, params](const MasterServer& server, const Callback& done) {
        api->FindGame(server, params.SearchAttributes, WithPing(params.PlayerAttributes, server), done);
    });
}

void GameManager::FindOrCreateGame(const FindOrCreateGameParams& params) {
    WalkServers(masterServers, [this, params](const MasterServer& server, const Callback& done) {
        api->FindOrCreateGame(server, params.SearchAttributes, params.MaxPlayers, params.ResetAttributes,
                              WithPing(params.PlayerAttributes, server), done);
    });
}

void GameManager::CreateGame(const MasterServerPtr& first, const CreateGameParams& params) {
    std::vector<MasterServerPtr> servers = masterServers;
    // Stable, so the others keep their rank: A, B, C with C given become C, A, B. A server that
    // isn't in the list changes nothing.
    if (first) std::ranges::stable_partition(servers, [&](const auto& server) { return *server == *first; });
    WalkServers(servers, [this, params](const MasterServer& server, const Callback& done) {
        api->ResetServer(server, params.MaxPlayers, params.Attributes, {}, params.PlayerAttributes, done);
    });
}

void GameManager::JoinGame(const MasterServer& server, const JoinGameParams& params) {
    isJoining = true;
    api->JoinGame(server, params.GameId, params.PlayerAttributes, {this, &GameManager::OnJoinGameResult});
}

void GameManager::CreateOrJoinPrivateGame(const std::string& key, const CreateGameParams& params) {
    isJoining = true;
    api->FindPrivateGame(key, [this, key, params](const std::string& error, const Value& found) {
        if (error.empty()) OnPrivateGameFound(key, params, found);
        else ReportFailure(error);
    });
}

void GameManager::OnPrivateGameFound(const std::string& key, const CreateGameParams& params, const Value& found) {
    const int64_t gameId = Dot::Long("gameId", found, 0);
    // No id means that no game has this key yet, so one is made under it.
    if (gameId < 1) {
        return WalkServers(masterServers, [this, key, params](const MasterServer& server, const Callback& done) {
            api->ResetServer(server, params.MaxPlayers, params.Attributes, key,
                             WithPing(params.PlayerAttributes, server), done);
        });
    }
    const MasterServerPtr server = GetMasterServer(Dot::String("master", found, ""));
    if (server) JoinGame(*server, {gameId, params.PlayerAttributes});
    else ReportFailure(Localizer::GetString("ID_LUMOX_ERROR_MASTER_SERVER_UNKNOWN"));
}

Game* GameManager::CreateLocalGame(const LocalCreateGameParams& params) {
    // A made-up reply sends the local game down the same path as an online one. The id must not be
    // 0, which would count as a failure.
    OnJoinGameResult("", Table{{"connId", 1}, {"gameId", 1}, {"url", "null://locahost"}});
    const auto local = game;
    if (!local || !local->Connected()) return nullptr;
    local->SetAttributes(params.Attributes);
    local->SetAttributes(params.CampaignAttributes);
    local->HostPlayer()->Attributes = params.PlayerAttributes;
    if (!params.AIPlayers.Empty()) local->SendGameCommand(Network::HostId, "ai", params.AIPlayers);
    // Reads the member again, since the listener may have ended the game during the calls above.
    return game.get();
}

void GameManager::OnJoinGameResult(const std::string& error, const Value& result) {
    isJoining = false;
    GameParams params = GameParams::FromResult(result);
    if (params.GameId == 0 || !error.empty()) return FailJoin(params.GameId, error);

    LogInfo("Connecting to game");
    // The current game goes only when another is granted, so a failed request leaves it running.
    DestroyGame("");
    params.Listener = listener.get();
    try {
        SetGame(std::make_shared<Lumox::Game>(params));
    } catch (const std::invalid_argument& unknownScheme) {
        return FailJoin(params.GameId, unknownScheme.what());
    }
    const auto joining = game;
    // Hooked up before Connect, since a local game is already joined when that returns.
    joining->OnClosed.Add(this, &GameManager::DestroyGameSoon);
    joining->OnRefused.Add(this, &GameManager::OnRefused);
    // This is an endpoint's callback.
    Coroutines::NextFrame({api.get(), &GameManagerAPI::DisconnectEndPoints});
    joining->Connect();
}

void GameManager::FailJoin(int64_t gameId, const std::string& error) {
    Debug::LogError("Join game ({0}) failed: {1}", gameId, error);
    // A key with a text shows that text, such as ID_LUMOX_ERROR_NOFREEGAMES. Other errors reach
    // only the log, and the player gets the general text.
    ReportFailure(Localizer::GetString(Localizer::HasString(error) ? error : "ID_LUMOX_ERROR_JOIN_GAME"));
}

void GameManager::ReportFailure(const std::string& text) {
    // Cleared before the listener is called, because a join that it starts from there sets the
    // flag again.
    isJoining = false;
    listener->OnJoinGameFailed(text);
}

void GameManager::OnRefused() {
    // The game's own code is running, so its memory stays for a frame.
    Coroutines::NextFrame([refused = game] {});
    // Without OnLeaveGame, as this game was never joined; the listener hears only of the failed
    // join.
    ForgetGame();
    ReportFailure(Localizer::GetString("ID_LUMOX_ERROR_JOIN_GAME"));
}

void GameManager::LeaveGame() {
    if (game) game->Disconnect(false);
}

void GameManager::DestroyGameSoon(const std::string& reason) {
    // Owned by the game, so that it can't hit one that is joined meanwhile.
    if (game) Coroutines::NextFrame({game.get(), [this, reason] { DestroyGame(reason); }});
}

void GameManager::DestroyGame(const std::string& reason) {
    // Out of reach first: the listener may join the next game, or end the session.
    const auto leaving = game;
    if (!leaving) return;
    SetGame(nullptr);
    listener->OnLeaveGame(*leaving, reason);
    leaving->EndLife();
}

void GameManager::ForgetGame() {
    if (!game) return;
    game->EndLife();
    SetGame(nullptr);
}

void GameManager::SetGame(std::shared_ptr<Lumox::Game> next) {
    game = std::move(next);
    SetScreenMaySleep(!game);
}

}  // namespace QZ::Lumox
