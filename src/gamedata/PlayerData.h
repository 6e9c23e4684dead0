#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

namespace game {

/// All that the server has told about the player: Dot::Integer("res.gold.v", GetPlayerData(), 0). Only read it here;
/// DataLookupsCache, which stands above this folder, fills it in and tells who is bound to it. A test sets what it
/// needs.
Table& GetPlayerData();

}  // namespace game
