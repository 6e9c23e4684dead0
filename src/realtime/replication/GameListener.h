#pragma once

#include "realtime/session/GameListener.h"

namespace QZ::Replication {

/// Binds replication to the session, and tells every scene object what happens by a message of the callback's name.
class GameListener : public Lumox::GameListener {
public:
    void OnJoinedGame(Lumox::Game& game) override;
    void OnLeaveGame(Lumox::Game& game, const std::string& reason) override;
    void OnPlayerJoined(Lumox::Game& game, Lumox::Player& player) override;
    void OnPlayerLeft(Lumox::Game& game, Lumox::Player& player) override;
    void OnAttributesUpdated(Lumox::Game& game) override;
    void OnReceive(Lumox::Game& game, Lumox::Player* sender, const Lumox::Packet& packet) override;
    void OnGameStarted(Lumox::Game& game) override;
    void OnGameEnded(Lumox::Game& game) override;
    void OnJoinGameFailed(const std::string& error) override;
    void OnUpdate(Lumox::Game& game) override;
};

}  // namespace QZ::Replication
