#pragma once

#include "playerdata/typed/INodeData.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

/// A miner that is on sale.
struct JQMarketCellData {
    /// The miner's id.
    int32_t id = 0;
    int32_t level = 0;
    std::string name;
    int32_t price = 0;
    /// Computing power.
    int32_t ability = 0;
    /// The miner's title.
    int32_t grade = 0;
    /// The server time at which the offer began.
    int32_t time = 0;
};

/// Updates change the object in place, as long as the offer exists.
using MarketOffer = std::shared_ptr<JQMarketCellData>;

/// The offers of other players. The server sends a list, or a table with the miners' ids as keys.
class JQMarketShelf : public INodeData {
public:
    static constexpr char kDataId[] = "talentsMarket.list";

    std::vector<MarketOffer> List;

    /// Null if there is no offer for this miner.
    MarketOffer Find(int32_t id) const;
    void Remove(int32_t id);

    void OnUpdate(const Value& payload) override;
    /// The server always sends the complete list.
    void OnMerge(const Value& payload) override { OnUpdate(payload); }
    void CleanUp() override { List.clear(); }

protected:
    /// Updates the offer of the miner whose id is the key, or creates a new one. Returns null for an empty value.
    MarketOffer Parse(const Value& value, const std::string& key) const;
};

/// The player's own offers.
class JQMarketSelfShelf : public JQMarketShelf {
public:
    static constexpr char kDataId[] = "selfShelf.list";

    /// Updates single offers. An empty entry removes its offer.
    void OnMerge(const Value& payload) override;
};

}  // namespace game
