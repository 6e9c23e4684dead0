#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <cstdint>

namespace game {

/// What the rating dialogs ask of the battle modes, each of which fills in its own at a HubStart. A link that is unset
/// does nothing and answers 0.
struct BattleLinks {
    /// The "gold" of the treasury's or experience spring's level that was started last.
    Delegate<int32_t()> getResourceLevelFactor;
};

BattleLinks& GetBattleLinks();

}  // namespace game
