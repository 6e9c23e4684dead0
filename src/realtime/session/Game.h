#pragma once

#include "realtime/session/GameListener.h"
#include "realtime/session/Player.h"
#include "realtime/transport/Network.h"

#include <memory>
#include <vector>

namespace QZ::Lumox {

struct TextCommand;

/// Where a session is, as a master server's join result says.
struct GameParams {
    static GameParams FromResult(const Value& result);

    uint32_t ConnId = 0;
    int64_t GameId = 0;
    /// Its scheme chooses the transport.
    std::string Url;
    /// May be null; must outlive the game.
    GameListener* Listener = nullptr;
};

/// A real-time session as this client sees it: the transport, the roster and the shared attributes. GameManager makes
/// and destroys it.
class Game : public Tracked {
public:
    using Roster = std::vector<std::shared_ptr<Player>>;

    /// Throws std::invalid_argument if no transport is registered for the URL.
    explicit Game(GameParams params);

    /// The connection is gone, with a text for the player. The owner should destroy the game, but not inside the call.
    Action<std::string> OnClosed;
    /// The server's first roster lacks this client, so there is no session to take part in.
    Action<> OnRefused;

    void Connect();
    void Update() { network->Update(); }
    void Disconnect(bool now);
    /// Disconnects in order; the listener gets the text of this id as the reason.
    void LeaveGame(const std::string& messageId);

    int64_t Id() const { return params.GameId; }
    /// True from the first roster on.
    bool Connected() const { return local != nullptr; }
    bool Started() const { return started; }
    const Table& Attributes() const { return attributes; }
    const std::string& PrivateKey() const { return privateKey; }
    bool IsPrivate() const { return !privateKey.empty(); }
    Lumox::Network& Network() const { return *network; }
    NetworkStats Stats() const { return network->Stats(); }

    const Roster& Players() const { return players; }
    Player* LocalPlayer() const { return local.get(); }
    /// The first of the roster; null while that is empty.
    Player* HostPlayer() const { return players.empty() ? nullptr : players.front().get(); }
    bool IsHost() const { return local && local.get() == HostPlayer(); }
    Player* GetPlayer(uint32_t playerId) const;
    Player* GetPlayer(Lumox::Id userId) const;

    // These four do nothing unless this client hosts.

    void Start();
    void End();
    /// Adds or replaces top-level entries.
    void SetAttributes(const Table& values);
    void KickPlayer(uint32_t playerId);

    /// Merges the values into the local player's attributes, nested tables too.
    void UpdatePlayerAttributes(const Table& values);

    void SendTo(uint32_t playerId, Channel channel, const Buffer& data) { network->SendTo(playerId, {channel, data}); }
    void Broadcast(Channel channel, const Buffer& data) { network->Broadcast({channel, data}); }
    void SendGameCommand(uint32_t playerId, const std::string& command, const Value& data = {});

private:
    void OnNetworkConnect();
    void OnNetworkDisconnect(const std::string& reason);
    void OnNetworkError(const std::string& error);
    void OnNetworkReceive(uint32_t fromId, const Packet& packet);

    bool MayCommand(uint32_t senderId) const;
    void HandleCommand(const TextCommand& command);
    void HandleAttributes(const Table& values);
    void HandleRoster(const List& records);
    void FinishJoining();
    GameListener& Listener();

    const GameParams params;
    const std::unique_ptr<Lumox::Network> network;
    /// Stands in for a missing listener.
    GameListener nobody;

    Roster players;
    std::shared_ptr<Player> local;
    Table attributes;
    std::string privateKey;

    bool started = false;
    bool sentStart = false;
    bool sentEnd = false;
    bool wantDisconnect = false;
    std::string disconnectMessage;
};

}  // namespace QZ::Lumox
