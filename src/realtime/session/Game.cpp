/*
 * Turns the events of a transport into the roster, the attributes and the started state of a
 * session, and tells the listener what changed. Once connected it sends "hello"; commands then
 * arrive as text on the manager channels, and the first roster that holds this client completes
 * the join. Packets on the game channels go to the listener uninterpreted. Start and End only send
 * a request: the state changes when a "start" or "end" command arrives.
 */
#include "realtime/session/Game.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "realtime/transport/NetworkFactory.h"
#include "realtime/transport/TextCommand.h"

#include <algorithm>

namespace QZ::Lumox {

static std::shared_ptr<Player> FindPlayer(const Game::Roster& roster, uint32_t playerId) {
    const auto found = std::ranges::find(roster, playerId, &Player::PlayerId);
    return found != roster.end() ? *found : nullptr;
}

GameParams GameParams::FromResult(const Value& result) {
    return {.ConnId = static_cast<uint32_t>(Dot::Long("connId", result, 0)),
            .GameId = Dot::Long("gameId", result, 0),
            .Url = Dot::String("url", result, "")};
}

// The factory reads params and not the moved-from joinParams, which works because params is
// declared before network and so is initialized first.
Game::Game(GameParams joinParams) : params(std::move(joinParams)), network(NetworkFactory::Create(params.Url)) {
    network->OnConnect.Add(this, &Game::OnNetworkConnect);
    network->OnDisconnect.Add(this, &Game::OnNetworkDisconnect);
    network->OnError.Add(this, &Game::OnNetworkError);
    network->OnReceive.Add(this, &Game::OnNetworkReceive);
}

void Game::Connect() {
    network->Connect(params.Url, params.ConnId);
}

void Game::Disconnect(bool now) {
    // Set before the network call, so that a disconnect event raised inside it already counts as
    // wanted.
    wantDisconnect = true;
    network->Disconnect(now);
}

void Game::LeaveGame(const std::string& messageId) {
    // OnNetworkDisconnect prefers this text to the transport's reason, so it has to be in place
    // before the disconnect begins.
    disconnectMessage = messageId;
    Disconnect(false);
}

Player* Game::GetPlayer(uint32_t playerId) const {
    return FindPlayer(players, playerId).get();
}

Player* Game::GetPlayer(Lumox::Id userId) const {
    const auto found = std::ranges::find(players, userId, &Player::UserId);
    return found != players.end() ? found->get() : nullptr;
}

void Game::Start() {
    // sentStart blocks a second request while the first is pending. The "end" command clears it,
    // as "start" clears sentEnd, so a session can be started again after it has ended.
    if (!IsHost() || started || sentStart) return;
    sentStart = true;
    SendGameCommand(Network::HostId, "start");
}

void Game::End() {
    if (!IsHost() || !started || sentEnd) return;
    sentEnd = true;
    SendGameCommand(Network::HostId, "end");
}

void Game::SetAttributes(const Table& values) {
    if (!IsHost()) return;
    SendGameCommand(Network::HostId, "attributes", values);
    // The host sees its change at once: {a: 1, b: 2} with the values {b: 3} becomes {a: 1, b: 3}.
    // The listener isn't told of this local step.
    for (const auto& [name, value] : values) attributes.Set(name, value);
}

void Game::KickPlayer(uint32_t playerId) {
    if (IsHost()) SendGameCommand(Network::HostId, "kick", playerId);
}

void Game::UpdatePlayerAttributes(const Table& values) {
    // Before the first roster there is no local player to merge into, but the command is sent all
    // the same.
    if (local) Dot::DeepCopy(values, local->Attributes);
    SendGameCommand(Network::HostId, "playerattributes", values);
}

void Game::SendGameCommand(uint32_t playerId, const std::string& command, const Value& data) {
    network->SendTo(playerId, TextCommand{command, data}.ToPacket());
}

void Game::OnNetworkConnect() {
    LogInfo("Network connected, sending hello");
    SendGameCommand(Network::HostId, "hello");
}

void Game::OnNetworkDisconnect(const std::string& reason) {
    LogInfo("OnNetworkDisconnect: " + reason);
    // A message from LeaveGame comes first, then the lost-connection text if nobody here asked to
    // disconnect, and the transport's reason only after a plain Disconnect.
    if (!disconnectMessage.empty()) OnClosed(Localizer::GetString(disconnectMessage));
    else if (!wantDisconnect) OnClosed(Localizer::GetString("ID_LUMOX_ERROR_GAME_LOST_CONNECTION"));
    else OnClosed(reason);
}

void Game::OnNetworkError(const std::string& error) {
    LogError("OnNetworkError: " + error);
    OnClosed(error);
}

void Game::OnNetworkReceive(uint32_t fromId, const Packet& packet) {
    switch (packet.Channel) {
        case Channel::Manager_Reliable:
        case Channel::Manager_Unreliable:
            if (MayCommand(fromId)) HandleCommand(TextCommand::Parse(packet.Utf8Data()));
            else Debug::LogWarning("Ignoring a game command from player {0}, who doesn't host", fromId);
            break;
        case Channel::Game_Reliable:
        // The listener gets a null player if the roster has no fromId.
        case Channel::Game_UnReliable: Listener().OnReceive(*this, GetPlayer(fromId), packet); break;
    }
}

/// The server relays the manager channels like any other, so every guest could otherwise kick players or forge rosters.
bool Game::MayCommand(uint32_t senderId) const {
    // While the roster is empty there is no host player, so only Network::HostId may command.
    return senderId == Network::HostId || (HostPlayer() && HostPlayer()->PlayerId == senderId);
}

void Game::HandleCommand(const TextCommand& command) {
    const auto& [name, payload] = command;
    // The key of a private game lets anybody join it.
    Debug::Log("Got game command {0} {1}", name, name == "private" ? Value("") : payload);

    if (name == "private") {
        if (payload) privateKey = payload.ToText();
    } else if (name == "attributes") {
        if (auto* values = payload.As<Table>()) HandleAttributes(*values);
    } else if (name == "roster") {
        if (auto* records = payload.As<List>()) HandleRoster(*records);
    } else if (name == "start") {
        // Both flags change before the listener is called, so it can already call End from
        // OnGameStarted.
        sentEnd = false;
        started = true;
        Listener().OnGameStarted(*this);
    } else if (name == "end") {
        sentStart = false;
        started = false;
        Listener().OnGameEnded(*this);
    } else if (name == "kick") {
        LeaveGame("ID_LUMOX_ERROR_GAME_KICKED");
    }
}

void Game::HandleAttributes(const Table& values) {
    LogInfo("Updating attributes");
    // Replaces the whole table, so an entry that the payload lacks is gone. Before the join the
    // values are stored without a call to the listener.
    attributes = values;
    if (Connected()) Listener().OnAttributesUpdated(*this);
}

void Game::HandleRoster(const List& records) {
    // The roster is rebuilt in the order of the records, which decides Index and the host. A known
    // player keeps the same object, so pointers to it stay valid. From players 1, 2, 3 and records
    // 2, 3, 4, player 2 becomes host with Index 0, player 4 is new with Index 2, and player 1 has
    // left.
    const Roster before = std::exchange(players, {});
    Roster joined;
    for (const Value& record : records) {
        auto player = std::make_shared<Player>(record);
        if (auto known = FindPlayer(before, player->PlayerId)) {
            known->Update(record);
            player = known;
        } else {
            joined.push_back(player);
        }
        player->Index = static_cast<int32_t>(players.size());
        players.push_back(player);
    }
    // The first roster is reported as one OnJoinedGame, without OnPlayerJoined for those in it.
    if (!Connected()) return FinishJoining();
    // A roster may lack this player, and the next one has a new record then.
    if (const auto self = FindPlayer(players, params.ConnId)) local = self;

    // Listeners are told only now, when the new roster is complete; before still owns the players
    // who left, so the references passed stay valid during the calls.
    for (const auto& player : before) {
        if (!GetPlayer(player->PlayerId)) Listener().OnPlayerLeft(*this, *player);
    }
    for (const auto& player : joined) Listener().OnPlayerJoined(*this, *player);
}

void Game::FinishJoining() {
    local = FindPlayer(players, params.ConnId);
    if (local) return Listener().OnJoinedGame(*this);
    // local is still null here, so Connected() stays false and another roster would come through
    // this method again.
    Debug::LogError("The roster of game {0} lacks this client; not joining", params.GameId);
    OnRefused();
}

GameListener& Game::Listener() {
    return params.Listener ? *params.Listener : nobody;
}

}  // namespace QZ::Lumox
