#pragma once

#include "engine/base/Delegate.h"

namespace game {

using engine::Delegate;

/// Asks the player to confirm giving up the battle, and then requests it from the server. Calls back when the server
/// has accepted, before its reply is handled; until then the battle goes on.
void AskToLeaveBattle(const Delegate<void()>& onLeave = {});

}  // namespace game
