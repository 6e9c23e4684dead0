#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/frame/Task.h"
#include "shell/events/GameEvent.h"

#include <string>
#include <vector>

namespace game {

/// One good of a store.
struct StoreItemData {
    /// The item's.
    std::string id;
    std::string type;
    /// The pieces that one purchase gives.
    int32_t num = 0;
    /// The pieces that the player owns.
    int32_t have = 0;
    /// The currency of the price.
    std::string cost_id;
    int32_t cost = 0;
    bool sell_out = false;
    /// The position in the server's list, by which a purchase names the good.
    int32_t buy_id = 0;
    std::string store_type;

    /// The goods of a store's "itemList", without the entries that name no item.
    static std::vector<StoreItemData> ParseList(const Value& store, const std::string& storeType);
};

/// The player has confirmed a purchase in the buy dialog. The store page that is shown sends it.
struct StoreBuyEvent : GameEvent {
    StoreItemData data;
};

}  // namespace game
