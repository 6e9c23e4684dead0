#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// What the mine asks of other features, which fill it in at a HubStart. A link that is unset does nothing and answers
/// false or empty.
struct MineLinks {
    // The level
    /// Switches the environment effect of this name on or off.
    QZ::Action<const std::string&, bool> showEnvironmentEffect;
    /// Shows the buildings of a visited mine, by its level and its owner.
    QZ::Action<int32_t, int64_t> showVisitedMine;
    QZ::Action<> showOwnMine;
};

MineLinks& GetMineLinks();

}  // namespace game
