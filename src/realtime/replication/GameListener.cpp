/*
 * Passes the session's callbacks on to the replication Manager, to the scene as broadcast
 * messages, or to both. Where both are told, the Manager goes first, so that the scene's handlers
 * already find its new state. Packets and updates go to the Manager alone.
 */
#include "realtime/replication/GameListener.h"

#include "core/util/ObjectTrees.h"
#include "realtime/replication/Manager.h"
#include "realtime/session/Game.h"

namespace QZ::Replication {

using Lumox::Game;
using Lumox::Player;

void GameListener::OnJoinedGame(Game& game) {
    Manager::SetGame(game);
    Util::BroadcastMessage("OnJoinedGame");
}

void GameListener::OnLeaveGame(Game&, const std::string& reason) {
    Manager::ClearGame();
    Util::BroadcastMessage("OnLeaveGame", reason);
}

void GameListener::OnPlayerJoined(Game&, Player& player) {
    Util::BroadcastMessage("OnPlayerJoined", Value::Of(player));
}

void GameListener::OnPlayerLeft(Game& game, Player& player) {
    // Objects of the leaving player are destroyed or claimed by the host before the scene hears of
    // it.
    Manager::OnPlayerLeft(game, player);
    Util::BroadcastMessage("OnPlayerLeft", Value::Of(player));
}

void GameListener::OnAttributesUpdated(Game&) {
    Util::BroadcastMessage("OnAttributesUpdated");
}

void GameListener::OnReceive(Game&, Player* sender, const Lumox::Packet& packet) {
    // A packet without a known sender counts as coming from player 0.
    Manager::Receive(sender ? sender->PlayerId : 0, packet.Data);
}

void GameListener::OnGameStarted(Game&) {
    Util::BroadcastMessage("OnGameStarted");
}

void GameListener::OnGameEnded(Game&) {
    Util::BroadcastMessage("OnGameEnded");
}

void GameListener::OnJoinGameFailed(const std::string& error) {
    Util::BroadcastMessage("OnJoinGameFailed", error);
}

void GameListener::OnUpdate(Game&) {
    Manager::Update();
}

}  // namespace QZ::Replication
