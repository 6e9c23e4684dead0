/*
 * Reads rewards from tables with long or short field names, one at a time or as a list.
 */
#include "platform/rewards/RedeemerItem.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

namespace QZ::Lumox {

RedeemerItem::RedeemerItem(const Value& data)
    : Type(Dot::String("type", data, "")),
      Data(Dot::String("data", data, "")),
      Quantity(Dot::Integer("quantity", data, 0)) {
    // Each field falls back on its own, so long and short names may be mixed in one table. An
    // empty text or a quantity of 0 counts as missing.
    if (Type.empty()) Type = Dot::String("t", data, "");
    if (Data.empty()) Data = Dot::String("n", data, "");
    if (Quantity == 0) Quantity = Dot::Integer("q", data, 0);
}

std::string RedeemerItem::ToString() const {
    return Debug::Format("Type:{0} Data:{1} Quantity:{2}", Type, Data, Quantity);
}

std::vector<RedeemerItem> RedeemerItem::ParseAll(std::string_view path, const Value& data) {
    std::vector<RedeemerItem> items;
    for (const Value& item : Dot::Array(path, data)) {
        // Only entries that aren't tables are dropped. Callers who need usable rewards must ask
        // IsValid().
        if (item.As<Table>()) items.emplace_back(item);
    }
    return items;
}

}  // namespace QZ::Lumox
