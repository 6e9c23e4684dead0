#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// What the sound asks about the player's character, whose components answer.
struct PlayerSoundHooks {
    Delegate<SceneObject*()> getLocalPlayer;
    /// Whom the player attacks.
    Delegate<SceneObject*(SceneObject& player)> getAttackTarget;
    Delegate<bool(SceneObject& character)> isEnemy;
    /// Whether any enemy attacks the player.
    Delegate<bool(SceneObject& player)> isAttacked;
    /// The music that the player has chosen for the mine.
    Delegate<std::string()> getMineMusic;
};
PlayerSoundHooks& GetPlayerSoundHooks();

}  // namespace game
