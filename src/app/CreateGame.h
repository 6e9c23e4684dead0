#pragma once

#include "shell/boot/GameComponents.h"
#include "shell/boot/GameEngine.h"

namespace game {

/// Creates the complete game. It starts in the next frames, so the caller can still change its settings.
inline GameEngine& CreateGame() {
    auto& engine = SceneObject::Create("GameEngine").Add<GameEngine>();
    engine.GameComponents = kGameComponents;
    return engine;
}

}  // namespace game
