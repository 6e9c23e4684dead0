#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "gamedata/templates/tables/OrderedMap.h"

#include <cstdint>
#include <optional>

namespace game {

/// Currencies and items: a reward, a price, or the materials for something.
struct ResourceContainer {
    int32_t Gold = 0;
    int32_t HC = 0;
    int32_t Exp = 0;
    int32_t Vigor = 0;
    int32_t Arena_gold = 0;
    int32_t Expedition_gold = 0;
    int32_t Alliance_gold = 0;
    int32_t Alliance_donate = 0;
    int32_t Ladder_gold = 0;
    int32_t Food = 0;
    int32_t Ore = 0;
    /// How many, by the items' ids.
    OrderedMap<int32_t, int32_t> Items;

    /// Reads a list of the server, or a single entry of one, and gives nothing for anything else:
    ///     [{"type": "res", "data": "gold", "quantity": 300}, {"type": "gaminventory", "data": 1001, "quantity": 2}]
    /// What this client doesn't know is left out, and of two entries for the same thing the later one counts.
    static std::optional<ResourceContainer> Parse(const Value& value);
    /// The list in the server's form, without entries whose count is 0.
    List ToJson() const;

    friend bool operator==(const ResourceContainer&, const ResourceContainer&) = default;
};

}  // namespace game
