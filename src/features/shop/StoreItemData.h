#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "shell/events/GameEvent.h"

#include <string>
#include <vector>

namespace game {

/// An item for sale in a store.
struct StoreItemData {
    /// The id of the item's template.
    std::string id;
    std::string type;
    /// The number of items per purchase.
    int32_t num = 0;
    /// The number of items that the player already has.
    int32_t have = 0;
    /// The currency of the price.
    std::string cost_id;
    int32_t cost = 0;
    bool sell_out = false;
    /// The index in the server's list, which identifies the item in a purchase.
    int32_t buy_id = 0;
    std::string store_type;

    /// Parses a store's "itemList". Entries without an item are skipped.
    static std::vector<StoreItemData> ParseList(const Value& store, const std::string& storeType);
};

/// The player has confirmed a purchase in the buy dialog. The current store page then sends the request.
struct StoreBuyEvent : GameEvent {
    StoreItemData data;
};

}  // namespace game
