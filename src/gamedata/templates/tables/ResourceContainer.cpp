/*
 * Converts between the server's reward lists and a ResourceContainer. One table of currency names
 * and members serves both directions, so a new currency needs a single entry there to be read and
 * written.
 */
#include "gamedata/templates/tables/ResourceContainer.h"

#include "core/json/Dot.h"

#include <algorithm>

namespace game {

namespace Dot = QZ::Dot;

namespace {

struct Currency {
    std::string_view name;
    int32_t ResourceContainer::* amount;
};

// ToJson writes the currencies in this order, ahead of the items.
constexpr Currency currencies[] = {
    {"gold", &ResourceContainer::Gold},
    {"hc", &ResourceContainer::HC},
    {"exp", &ResourceContainer::Exp},
    {"vigor", &ResourceContainer::Vigor},
    {"food", &ResourceContainer::Food},
    {"ore", &ResourceContainer::Ore},
    {"arena-gold", &ResourceContainer::Arena_gold},
    {"expedition-gold", &ResourceContainer::Expedition_gold},
    {"alliance-gold", &ResourceContainer::Alliance_gold},
    {"alliance-donate", &ResourceContainer::Alliance_donate},
    {"ladder-gold", &ResourceContainer::Ladder_gold},
};

}  // namespace

std::optional<ResourceContainer> ResourceContainer::Parse(const Value& value) {
    // A single entry is wrapped in a list and takes the same path as the others.
    if (value.As<Table>()) return Parse(List{value});
    auto* entries = value.As<List>();
    if (!entries) return std::nullopt;

    ResourceContainer result;
    for (const Value& entry : *entries) {
        const std::string type = Dot::String("type", entry, "");
        const int32_t quantity = Dot::Integer("quantity", entry, 0);
        if (type == "res") {
            auto* currency = std::ranges::find(currencies, Dot::String("data", entry, ""), &Currency::name);
            // Assigns instead of adding: 50 hc followed by 20 hc gives 20. Negative amounts are
            // taken over, too.
            if (currency != std::end(currencies)) result.*currency->amount = quantity;
        } else if (type == "gaminventory") {
            const int32_t id = Dot::Integer("data", entry, 0);
            // Unlike a currency, an item needs a positive count, and a missing id reads as 0 and
            // is skipped.
            if (id > 0 && quantity > 0) result.Items.Set(id, quantity);
        }
    }
    return result;
}

List ResourceContainer::ToJson() const {
    List list;
    const auto add = [&](std::string_view type, const Value& data, int32_t quantity) {
        // Negative amounts are left out as well as zeros, so they don't survive writing and
        // reading again.
        if (quantity > 0) list.Add(Table{{"type", type}, {"data", data}, {"quantity", quantity}});
    };
    for (const auto& [name, amount] : currencies) add("res", name, this->*amount);
    for (const auto& [id, quantity] : Items) {
        if (id > 0) add("gaminventory", id, quantity);
    }
    return list;
}

}  // namespace game
