/*
 * Reads one store offer from the server's data and tells whether a given reward is among its
 * redeemers.
 */
#include "platform/store/StoreItem.h"

#include "core/json/Dot.h"

#include <algorithm>

namespace QZ::IAP {

// An offer is valid only with both an id and a price text. The valid flag is worked out from those
// two members, so they must stay declared before it. An offer is shown unless the data says
// otherwise.
Item::Item(const Value& data, std::string trackingId)
    : id(Dot::String("payoutid", data, "")),
      localizedTitle(Dot::String("title", data, "")),
      localizedCost(Dot::String("cost", data, "")),
      localizedDesc(Dot::String("desc", data, "")),
      icon(Dot::String("icon", data, "")),
      value(Dot::Integer("value", data, 0)),
      twoMultiple(Dot::Bool("twoMultiple", data, false)),
      show(Dot::Bool("show", data, true)),
      valid(!id.empty() && !localizedCost.empty()),
      redeemers(Dot::List<Lumox::RedeemerItem>("redeemers", data)),
      trackingId(std::move(trackingId)) {}

bool Item::Contains(const Lumox::RedeemerItem& candidate) const {
    return std::ranges::any_of(redeemers, [&](auto& item) { return item.IsSameItem(candidate); });
}

}  // namespace QZ::IAP
