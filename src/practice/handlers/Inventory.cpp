/*
 * Handles two requests about the bag: wearing a complete new set of equipment, and buying more
 * slots. Equip derives every change from the old sets in the player's state and the new ones in
 * the request, and returns them together with the lead hero's new looks.
 */
#include "practice/PlayStates.h"
#include "practice/handlers/Rewards.h"

#include <algorithm>

namespace practice {

namespace {

using namespace QZ;

/// Stores the equipment of the four positions. The scenes read the lead hero's at "equippedItems".
Table Equip(const Table& request, const Table& player) {
    Table positions, items;
    const auto move = [&](const Value& piece, const char* location) {
        // A piece is named by its path in the player's state: "inventory.42" becomes the key "42".
        // Values that aren't such paths, as for a bare slot, are skipped.
        const std::string path = piece.ToText(), bag = "inventory.";
        const bool isInBag = std::string_view(location) == "bag_items";
        if (path.starts_with(bag))
            items.Set(path.substr(bag.size()), Table{{"location", location}, {"sellable", isInBag}});
    };
    // All worn pieces go to the bag first. A piece that stays on is then set to "equipment" below,
    // which replaces its bag entry; the reverse order would leave it in the bag.
    for (const auto& [position, hero] : Dot::Object("buddyinventory", player)) {
        for (const auto& [slot, piece] : Dot::Object("equippedItems", hero)) move(piece, "bag_items");
    }
    for (const char* position : {"pos0", "pos1", "pos2", "pos3"}) {
        Table worn;
        for (const char* slot : {"Weapon", "Armor", "Head", "Brooch", "Medal"}) {
            const Value piece = Dot::Object(position, request)[slot];
            worn.Set(slot, piece);
            move(piece, "equipment");
        }
        positions.Set(position, Table{{"equippedItems", worn}});
    }
    const Value lead = Dot::Find("pos0.equippedItems", positions);
    Table shown;
    for (const std::string slot : {"Weapon", "Armor", "Head"}) {
        const std::string piece = Dot::String(slot, lead, "");
        // The looks are keyed by the slot's first letter, W, A or H, and name the kind of piece,
        // not the piece itself.
        shown.Set(slot.substr(0, 1), piece.empty() ? Value("") : Dot::Find(piece + ".economy_id", player));
    }
    Table result = ChangeLooks(player, {{"equip", shown}});
    result.Set("equippedItems", lead);
    result.Set("buddyinventory", positions);
    result.Set("inventory", items);
    return result;
}

Table BuySlot(const Table&, const Table& player) {
    constexpr int kPrice = 100, kSlots = 5;
    const int total = Dot::Integer("bagSlots.total", player, 0), open = Dot::Integer("bagSlots.max_size", player, 0);
    if (open >= total) return Handler::Refuse("Your bag can't get any larger");
    // The last purchase may add fewer slots for the same price: with 48 of 50 open, it adds 2.
    const Table result{{"bagSlots", Table{{"max_size", std::min(open + kSlots, total)}}}};
    if (!Rewards::Spend(result, player, "hc", kPrice)) return Handler::Refuse("Not enough diamonds");
    return result;
}

const Handler equip("/equipment/equipAll", Equip);
const Handler buySlot("/gaminventory/buySlot", BuySlot);

}  // namespace

}  // namespace practice
