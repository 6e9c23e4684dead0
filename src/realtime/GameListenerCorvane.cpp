/*
 * Routes the callbacks of a real-time session to replication and to events that the game can
 * subscribe to. One shared listener is put into the hub's configuration when the hub starts, and
 * Instance returns the same one.
 */
#include "realtime/GameListenerCorvane.h"

#include "engine/base/Global.h"
#include "realtime/Replication.h"
#include "realtime/session/GameManager.h"
#include "service/Config.h"
#include "service/Hooks.h"

namespace game {

namespace {

struct Shared {
    std::shared_ptr<GameListenerCorvane> listener = std::make_shared<GameListenerCorvane>();
};
Global<Shared> shared;

const QZ::Lumox::HubStart start("GameListenerCorvane", [](const QZ::Lumox::Config& config) {
    auto& listener = config.GetConfig<QZ::Lumox::RealtimeConfig>().Listener;
    // A listener that was configured before stays.
    if (!listener) listener = shared->listener;
});

}  // namespace

GameListenerCorvane& GameListenerCorvane::Instance() {
    return *shared->listener;
}

void GameListenerCorvane::OnJoinedGame(Session& session) {
    // Replication comes first, so that handlers of the event already find it bound to this
    // session.
    Replication::SetGame(session);
    JoinedGameEvent(session);
}

void GameListenerCorvane::OnLeaveGame(Session& session, const std::string& reason) {
    Replication::ClearGame();
    LeaveGameEvent(session, reason);
}

void GameListenerCorvane::OnPlayerLeft(Session& session, SessionPlayer& player) {
    Replication::OnPlayerLeft(session, player);
    PlayerLeftEvent(session, player);
}

void GameListenerCorvane::OnReceive(Session&, SessionPlayer* sender, const QZ::Lumox::Packet& packet) {
    // Without a sender, the player id is 0.
    Replication::Receive(sender ? sender->PlayerId : 0, packet.Data);
}

}  // namespace game
