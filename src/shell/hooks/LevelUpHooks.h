#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

namespace game {

/// Callbacks from the scenes to the screen that announces a new level, set by UILevelUpController. They do nothing if
/// the player has no new level.
struct LevelUpHooks {
    /// Opens the screen at once, but not during a loading screen.
    Delegate<void()> show;
    /// Opens the screen when those before it are closed.
    Delegate<void()> queue;
};
LevelUpHooks& GetLevelUpHooks();

}  // namespace game
