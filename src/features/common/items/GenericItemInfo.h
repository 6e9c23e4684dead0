#pragma once

#include "shell/events/GameEvent.h"

#include <cstdint>
#include <string>

namespace game {

/// A stack in the bag. The parameter of the screens for selling and using items.
struct GenericItemInfo {
    /// The id, either alone or as the path "inventory.<id>".
    std::string InventoryId;
    std::string EconomyId;
    int32_t Num = 0;
    /// The price of one item.
    int32_t Price = 0;
    std::string DropDesc;
};

/// Raised when items were sold or used, so that the bag is updated.
struct BagChangedEvent : GameEvent {};

}  // namespace game
