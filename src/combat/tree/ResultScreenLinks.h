#pragma once

#include "engine/base/Delegate.h"

namespace game {

using engine::Delegate;

/// Callbacks from an event-tree battle to the result screen, which sets them. A callback that isn't set does nothing.
struct ResultScreenLinks {
    Delegate<void()> preload;
    /// Returns to the game, as the result screen does when it closes.
    Delegate<void()> leave;
};
ResultScreenLinks& GetResultScreenLinks();

}  // namespace game
