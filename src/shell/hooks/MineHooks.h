#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <cstdint>
#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// Callbacks from lower folders to the mine, set by MineLinks. A callback that isn't set does nothing, and returns an
/// empty value.
struct MineHooks {
    /// The sound event of the music that plays in the mine and before the game.
    Delegate<std::string()> getMusic;
    Delegate<void(SceneObject& land)> onMainLandCreated;
    /// Lets coins and gold appear.
    Delegate<void()> open;
    Delegate<void(bool areShown)> showMiners;
    Delegate<void(int64_t uid)> visit;
};
MineHooks& GetMineHooks();

}  // namespace game
