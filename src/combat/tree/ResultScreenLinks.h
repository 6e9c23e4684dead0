#pragma once

#include "engine/base/Delegate.h"

namespace game {

using engine::Delegate;

/// What an event-tree battle asks of the result screen, which fills it in. A link that is unset does nothing.
struct ResultScreenLinks {
    Delegate<void()> preload;
    /// Goes back to the game, as after a look at the result.
    Delegate<void()> leave;
};
ResultScreenLinks& GetResultScreenLinks();

}  // namespace game
