#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// Callbacks with which the audio code asks about the player's character. The character's components set them.
struct PlayerSoundHooks {
    Delegate<SceneObject*()> getLocalPlayer;
    /// The player's current target.
    Delegate<SceneObject*(SceneObject& player)> getAttackTarget;
    Delegate<bool(SceneObject& character)> isEnemy;
    /// True if any enemy attacks the player.
    Delegate<bool(SceneObject& player)> isAttacked;
    /// The music that the player has chosen for the mine.
    Delegate<std::string()> getMineMusic;
};
PlayerSoundHooks& GetPlayerSoundHooks();

}  // namespace game
