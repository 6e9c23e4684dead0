#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"

#include <cstdint>
#include <vector>

namespace engine {
class SceneObject;
}
namespace QZ::Lumox {
struct Player;
}
namespace game {
class PlayerController;
}

/// The player characters of the current scene. Without a real-time session the first one that registers is the local
/// player, so scenes create that one first.
namespace game::PlayerManager {

/// All enabled player controllers, in the order of their registration.
const std::vector<Ref<PlayerController>>& sPlayerControllers();
void RegisterPlayerController(PlayerController& controller);
void UnregisterPlayerController(const PlayerController& controller);
/// Destroys the local player's object.
void UnregsiterLocalPlayer();
void DestroyPlayerControllers();

/// Both are null while there is no player.
PlayerController* LocalPlayerController();
SceneObject* LocalPlayerGameObject();
bool IsLocalPlayer(const SceneObject* object);
/// True for objects on the layer "Player".
bool IsPlayer(const SceneObject* object);

/// The first with this user id, or null.
PlayerController* GetPlayerController(int64_t userid);
PlayerController* GetPlayerController(const QZ::Lumox::Player* player);

}  // namespace game::PlayerManager
