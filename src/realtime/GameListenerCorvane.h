#pragma once

#include "core/runtime/Action.h"
#include "realtime/session/GameListener.h"

namespace game {

/// The game's listener of real-time sessions: binds replication to them, and turns the callbacks into events.
class GameListenerCorvane : public QZ::Lumox::GameListener {
public:
    using Session = QZ::Lumox::Game;
    using SessionPlayer = QZ::Lumox::Player;

    /// The one that the hub's configuration gets.
    static GameListenerCorvane& Instance();

    QZ::Action<Session&> JoinedGameEvent;
    /// With the reason.
    QZ::Action<Session&, std::string> LeaveGameEvent;
    QZ::Action<Session&, SessionPlayer&> PlayerJoinedEvent;
    /// After the player's views have migrated.
    QZ::Action<Session&, SessionPlayer&> PlayerLeftEvent;
    QZ::Action<Session&> GameStartedEvent;
    QZ::Action<Session&> GameEndedEvent;
    QZ::Action<std::string> JoinGameFailedEvent;

    void OnJoinedGame(Session& session) override;
    void OnLeaveGame(Session& session, const std::string& reason) override;
    void OnPlayerJoined(Session& session, SessionPlayer& player) override { PlayerJoinedEvent(session, player); }
    void OnPlayerLeft(Session& session, SessionPlayer& player) override;
    void OnReceive(Session& session, SessionPlayer* sender, const QZ::Lumox::Packet& packet) override;
    void OnGameStarted(Session& session) override { GameStartedEvent(session); }
    void OnGameEnded(Session& session) override { GameEndedEvent(session); }
    void OnJoinGameFailed(const std::string& error) override { JoinGameFailedEvent(error); }
};

}  // namespace game
