#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "service/Id.h"

namespace QZ::Lumox {
class SocketDataSet;
}

namespace game {

class DungeonModel;

ENUM(eReadyState, NotConnected = 0, NotReady, Ready)

/// The state that the players of a party share before they enter a dungeon. Changes are applied here at once, and sent
/// to the session's other players.
namespace MultiplayerSession {

/// Called with null if no dungeon is chosen any more.
QZ::Action<DungeonModel*>& DungeonChanged();
/// Gets the level to load, the dungeon's level and its contents.
using SocketDataAction = QZ::Action<const std::string&, int32_t, const QZ::Lumox::SocketDataSet&>;
SocketDataAction& SocketDataChanged();
QZ::Action<>& PlayerReadyStateUpdatedEvent();

/// True if there are other players in the session. Alone, the player is always ready.
bool InMultiplayerGame();
int32_t NumberOfPlayersInGame();
int32_t NumberOfReadyPlayersInGame();
bool AllPlayersReady();
eReadyState GetPlayerReadyState(QZ::Lumox::Id playerId);
/// The local player's ready state.
eReadyState GetPlayerReadyState();

/// Registers the remote calls for the others' changes. The hub does this when it starts.
void InitRPCs();
/// Clears all ready states, and tracks them from now on. This happens whenever a session is joined.
void InitPlayerReadyStates();

void UpdateSocketData(const std::string& levelToLoad, int32_t dungeonLevel, const QZ::Lumox::SocketDataSet& socketData);
void UpdateDungeon(DungeonModel* dungeon);
void UpdatePlayerReadyState(eReadyState readyState);
/// Sends the local player's ready state again, for those who have come later.
void SyncReadyState();

/// Adds the local player's attributes for the session's other players.
void GatherPlayerAttributes(Table& attributes);

}  // namespace MultiplayerSession

}  // namespace game
