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

/// What the players of a party share before they enter a dungeon. A change counts here at once, and is sent to the
/// others of a session.
namespace MultiplayerSession {

/// With null when no dungeon is chosen any more.
QZ::Action<DungeonModel*>& DungeonChanged();
/// With the level to load, the dungeon's level and its contents.
using SocketDataAction = QZ::Action<const std::string&, int32_t, const QZ::Lumox::SocketDataSet&>;
SocketDataAction& SocketDataChanged();
QZ::Action<>& PlayerReadyStateUpdatedEvent();

/// Somebody else is in the session. Alone, the player counts as ready.
bool InMultiplayerGame();
int32_t NumberOfPlayersInGame();
int32_t NumberOfReadyPlayersInGame();
bool AllPlayersReady();
eReadyState GetPlayerReadyState(QZ::Lumox::Id playerId);
/// The local player's.
eReadyState GetPlayerReadyState();

/// Lets the others' changes arrive. Call it before the first party game.
void InitRPCs();
/// Forgets who was ready, and keeps ready states from now on.
void InitPlayerReadyStates();

void UpdateSocketData(const std::string& levelToLoad, int32_t dungeonLevel, const QZ::Lumox::SocketDataSet& socketData);
void UpdateDungeon(DungeonModel* dungeon);
void UpdatePlayerReadyState(eReadyState readyState);
/// Sends the local player's ready state again, for those who have come later.
void SyncReadyState();

/// Adds what the others of a session are to know of the local player.
void GatherPlayerAttributes(Table& attributes);

}  // namespace MultiplayerSession

}  // namespace game
