#include "core/json/Dot.h"
#include "practice/Handler.h"

namespace practice {

namespace {

using namespace QZ;

/// Takes over what the four positions wear. The lead hero's pieces also stand at "equippedItems".
Table Equip(const Table& request, const Table&) {
    Table lead;
    for (const char* slot : {"Weapon", "Armor", "Head", "Brooch", "Medal"})
        lead.Set(slot, Dot::Object("pos0", request)[slot]);
    return {{"equippedItems", lead}};
}

Table BuySlot(const Table&, const Table& player) {
    constexpr int kPrice = 100;
    const int left = Dot::Integer("res.hc.v", player, 0) - kPrice;
    if (left < 0) return Handler::Refuse("Not enough diamonds");
    return {{"res", Table{{"hc", Table{{"v", left}}}}}};
}

const Handler equip("/equipment/equipAll", Equip);
const Handler buySlot("/gaminventory/buySlot", BuySlot);

}  // namespace

}  // namespace practice
