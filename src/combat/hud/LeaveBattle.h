#pragma once

#include "engine/base/Delegate.h"

namespace game {

using engine::Delegate;

/// Asks the player whether to give the battle up, and tells the server. The callback comes first.
void AskToLeaveBattle(const Delegate<void()>& onConfirm = {});

}  // namespace game
