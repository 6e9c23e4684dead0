#pragma once

#include <string>

namespace QZ::Lumox {

class Game;
struct Packet;
struct Player;

/// Hears what happens in a real-time session, on the main thread.
class GameListener {
public:
    virtual ~GameListener() = default;

    /// The first roster has arrived. Its players raise no OnPlayerJoined.
    virtual void OnJoinedGame(Game&) {}
    /// The reason is a text for the player, empty after leaving on purpose. The game is destroyed after this call.
    virtual void OnLeaveGame(Game&, const std::string& /*reason*/) {}
    virtual void OnPlayerJoined(Game&, Player&) {}
    virtual void OnPlayerLeft(Game&, Player&) {}
    virtual void OnAttributesUpdated(Game&) {}
    /// The sender is null if it isn't in the roster, like the server.
    virtual void OnReceive(Game&, Player* /*sender*/, const Packet&) {}
    virtual void OnGameStarted(Game&) {}
    virtual void OnGameEnded(Game&) {}
    virtual void OnJoinGameFailed(const std::string& /*error*/) {}
    /// Every frame, after the transport's update.
    virtual void OnUpdate(Game&) {}
};

}  // namespace QZ::Lumox
