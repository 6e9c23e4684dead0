#pragma once

#include "platform/ServiceAPI.h"
#include "realtime/session/MasterServer.h"
#include "realtime/session/QosProbe.h"

#include <map>

namespace QZ::Lumox {

/// The requests for real-time games: two to the game server, the others to master servers. No callback comes after the
/// end of this object.
class GameManagerAPI : public ServiceAPI {
public:
    void GetMasterServers(const Action<std::string, std::vector<MasterServerPtr>>& callback);
    /// The result has "gameId" and "master".
    void FindPrivateGame(const std::string& key, const Callback& callback);

    /// Stores the ping and the counts that come with it in the server. The callback gets the error text.
    void PingMasterServer(const MasterServerPtr& server, const Action<std::string>& callback);
    void ListGames(const MasterServer& server, const Table& attributes,
                   const Action<std::string, std::vector<MasterServerGame>>& callback);

    // These bring a join result: "gameId", "connId" and "url".

    void FindGame(const MasterServer& server, const Table& search, const Table& player, const Callback& callback);
    void FindOrCreateGame(const MasterServer& server, const Table& search, int32_t maxPlayers, const Table& attributes,
                          const Table& player, const Callback& callback);
    /// Makes a game, which is public if privateKey is none.
    void ResetServer(const MasterServer& server, int32_t maxPlayers, const Table& attributes, const Value& privateKey,
                     const Table& player, const Callback& callback);
    void JoinGame(const MasterServer& server, int64_t gameId, const Table& player, const Callback& callback);

    /// Hangs up on the master servers. Not from inside a callback of theirs.
    void DisconnectEndPoints() { endPoints.clear(); }

private:
    void Call(const MasterServer& server, const std::string& name, const List& arguments, const Callback& callback);
    EndPoint& GetEndPoint(const MasterServer& server);
    void FinishPing(MasterServer& server, const QosProbe& probe);

    /// By their URLs.
    std::map<std::string, std::unique_ptr<EndPoint>> endPoints;
    std::vector<std::unique_ptr<QosProbe>> probes;
};

}  // namespace QZ::Lumox
