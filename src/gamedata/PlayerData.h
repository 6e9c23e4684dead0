#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

namespace game {

/// The client's copy of the player's data: Dot::Integer("res.gold.v", GetPlayerData(), 0). Don't write to it:
/// DataLookupsCache, in a higher folder, updates it and notifies the components that are bound to it. Tests may set
/// what they need.
Table& GetPlayerData();

}  // namespace game
