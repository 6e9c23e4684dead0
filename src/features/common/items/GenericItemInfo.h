#pragma once

#include "shell/events/GameEvent.h"

#include <cstdint>
#include <string>

namespace game {

/// A stack of the bag, as the screens that sell and use it are opened with.
struct GenericItemInfo {
    /// The bare id, or the path "inventory." and the id.
    std::string InventoryId;
    std::string EconomyId;
    int32_t Num = 0;
    /// Of one item.
    int32_t Price = 0;
    std::string DropDesc;
};

/// A screen has sold or used items; an open bag shows what is left.
struct BagChangedEvent : GameEvent {};

}  // namespace game
