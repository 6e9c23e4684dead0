#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <cstdint>

namespace game {

/// Callbacks from lower folders to the player's alliance, set by AllianceLinks. A callback that isn't set does nothing,
/// and returns false or 0.
struct AllianceHooks {
    /// Shows the alliance, or the list of alliances that the player can join.
    Delegate<void()> open;
    Delegate<bool()> isMember;
    /// True while the player escorts the alliance's cart.
    Delegate<bool()> isEscorting;
    /// The worst rank in the arena that still lets players rob carts.
    Delegate<int32_t()> getRobArenaRankLimit;
};
AllianceHooks& GetAllianceHooks();

}  // namespace game
