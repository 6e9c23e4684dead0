#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

namespace engine {
class SceneObject;
}

namespace game {

/// Callbacks from lower folders to the player's character, set by PlayerLinks. A callback that isn't set does nothing,
/// and returns null or false.
struct PlayerHooks {
    Delegate<SceneObject*()> getLocalPlayer;
    /// The player's current target.
    Delegate<SceneObject*(SceneObject& player)> getAttackTarget;
    Delegate<bool(SceneObject& character)> isEnemy;
    /// True if any enemy attacks the player.
    Delegate<bool(SceneObject& player)> isAttacked;
    /// Lets the player's character walk, or not.
    Delegate<void(bool)> setNavigation;
};
PlayerHooks& GetPlayerHooks();

}  // namespace game
