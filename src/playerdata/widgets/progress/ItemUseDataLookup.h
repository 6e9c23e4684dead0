#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <cstdint>
#include <map>
#include <string>

namespace game {

/// Notices how much the player gets by using an item. Bound to resources, as "res.gold.v".
class ItemUseDataLookup : public DataLookup {
    DESCRIBE(ItemUseDataLookup, DataLookup)
public:
    /// Call this before an item is used.
    void ClearShowCache() { showCahe.clear(); }
    /// Shows the player what was received since ClearShowCache().
    void ShowAward();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    /// The last value at each path.
    std::map<std::string, int64_t> resCache;
    /// The gain of each resource.
    std::map<std::string, int64_t> showCahe;
};

}  // namespace game
