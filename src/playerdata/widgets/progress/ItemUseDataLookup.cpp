/*
 * Collects the gains of resources as their balances change, until ShowAward announces the sums and
 * starts afresh.
 */
#include "playerdata/widgets/progress/ItemUseDataLookup.h"

#include "engine/base/Describe.h"
#include "playerdata/tree/DataID.h"
#include "playerdata/widgets/WidgetHooks.h"

namespace game {

DESCRIBE_MEMBERS(ItemUseDataLookup)

void ItemUseDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    int64_t balance = 0;
    ReadValue(value, balance);
    // The first balance of a path is only remembered, so its gain is 0. A later change from 50 to
    // 80 gives 30.
    const int64_t gain = balance - std::exchange(resCache.emplace(dataID, balance).first->second, balance);
    const std::vector<DataKey> keys = SplitDataID(dataID);
    if (gain > 0 && keys.size() >= 3) showCahe[std::string(keys[1].name)] += gain;
}

void ItemUseDataLookup::ShowAward() {
    for (const auto& [resource, gain] : std::exchange(showCahe, {})) GetWidgetHooks().showAward(resource, gain);
}

}  // namespace game
