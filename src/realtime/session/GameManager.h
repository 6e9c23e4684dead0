#pragma once

#include "realtime/session/Game.h"
#include "realtime/session/MasterServer.h"
#include "service/Manager.h"

namespace QZ::Lumox {

class GameManagerAPI;

/// Read by GameManager, which the hub makes only with GameManagerConfig::Enabled.
struct RealtimeConfig {
    std::shared_ptr<GameListener> Listener;
    /// True if master servers are probed and ranked.
    bool PingEnabled = true;
};

/// Finds, makes and joins real-time games through master servers, and drives the one that is joined. Each way to join
/// ends in the listener: in OnJoinedGame or OnJoinGameFailed, or in OnLeaveGame if the game's server can't be reached.
class GameManager : public SubSystem, public Updatable {
    MANAGER(GameManager, SubSystem)
public:
    struct CreateGameParams {
        int32_t MaxPlayers = 0;
        Table Attributes = {};
        Table PlayerAttributes = {};
    };
    struct LocalCreateGameParams {
        /// Adds a computer-controlled player with the next id from Network::NpcId on.
        void AddAIPlayer(const Table& attributes);

        Table Attributes = {};
        Table PlayerAttributes = {};
        List AIPlayers = {};
        Table CampaignAttributes = {};
    };
    struct JoinGameParams {
        int64_t GameId = 0;
        Table PlayerAttributes = {};
    };
    struct FindGameParams {
        Table SearchAttributes = {};
        Table PlayerAttributes = {};
    };
    struct FindOrCreateGameParams {
        int32_t MaxPlayers = 0;
        Table SearchAttributes = {};
        Table ResetAttributes = {};
        Table PlayerAttributes = {};
    };

    GameManager();
    ~GameManager() override;

    /// The current game, or null.
    Lumox::Game* Game() const { return game.get(); }

    /// Fetches the master servers, then probes and ranks them. The session ends if there are none.
    void RefreshMasterServerList(const Action<>& done = {});
    /// The best first.
    const std::vector<MasterServerPtr>& MasterServers() const { return masterServers; }
    MasterServerPtr BestMasterServer() const { return masterServers.empty() ? nullptr : masterServers.front(); }
    MasterServerPtr GetMasterServer(std::string_view name) const;
    /// Fills the server's Games, and calls back whatever the outcome.
    void ListGames(const MasterServerPtr& server, const Table& attributes, const Action<>& complete = {});

    // These try one master server after the other, until one has a game.

    void FindGame(const FindGameParams& params);
    void FindOrCreateGame(const FindOrCreateGameParams& params);
    /// Begins with the given server, unless that is null.
    void CreateGame(const MasterServerPtr& server, const CreateGameParams& params);
    void CreateOrJoinPrivateGame(const std::string& key, const CreateGameParams& params);

    void JoinGame(const MasterServer& server, const JoinGameParams& params);
    /// An offline game, joined when the call returns. Null only if the listener has ended it meanwhile.
    Lumox::Game* CreateLocalGame(const LocalCreateGameParams& params);

    void LeaveGame();
    /// Destroys the current game in the next frame, with this reason for the listener.
    void DestroyGameSoon(const std::string& reason);

    void Initialize(const Config& config) override;
    void Disconnect(bool isLogout) override;
    void Update() override;
    void OnEnteredBackground() override;
    void Dispose() override;

private:
    using Callback = Action<std::string, Value>;
    /// Sends one request to a master server.
    using Attempt = Action<const MasterServer&, const Callback&>;

    void PingMasterServers(const Action<>& done);
    void WalkServers(std::vector<MasterServerPtr> servers, const Attempt& attempt, const std::string& lastError = "");
    void OnPrivateGameFound(const std::string& key, const CreateGameParams& params, const Value& found);
    void OnJoinGameResult(const std::string& error, const Value& result);
    void FailJoin(int64_t gameId, const std::string& error);
    void ReportFailure(const std::string& text);
    void OnRefused();
    void OnBugReport();
    void DestroyGame(const std::string& reason);
    void ForgetGame();
    /// The screen stays on during a game.
    void SetGame(std::shared_ptr<Lumox::Game> next);

    std::shared_ptr<GameListener> listener;
    bool pingEnabled = true;
    std::shared_ptr<GameManagerAPI> api;
    std::vector<MasterServerPtr> masterServers;
    /// True from a request for a game until its reply.
    bool isJoining = false;
    /// Shared with the calls that run its code, since a listener may end it from there.
    std::shared_ptr<Lumox::Game> game;
};

}  // namespace QZ::Lumox
