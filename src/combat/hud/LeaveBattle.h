#pragma once

#include "engine/base/Delegate.h"

namespace game {

using engine::Delegate;

/// Asks the player whether to give the battle up, and tells the server. Calls back when the server has agreed, before
/// its reply takes effect; until then the battle goes on.
void AskToLeaveBattle(const Delegate<void()>& onLeave = {});

}  // namespace game
