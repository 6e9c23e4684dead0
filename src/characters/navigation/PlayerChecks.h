/*
 * Tells players apart by layer, which several objects can share, or by identity with the one local
 * player.
 */
#pragma once

#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "shell/audio/PlayerSoundHooks.h"

namespace game {

inline bool IsPlayerObject(const SceneObject& object) {
    return object.GetLayer() == FindLayer("Player");
}

inline bool IsLocalPlayerObject(const SceneObject& object) {
    return GetPlayerSoundHooks().getLocalPlayer() == &object;
}

}  // namespace game
