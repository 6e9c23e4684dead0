#pragma once

#include "playerdata/typed/INodeData.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

/// A miner that is on sale.
struct JQMarketCellData {
    /// The miner's.
    int32_t id = 0;
    int32_t level = 0;
    std::string name;
    int32_t price = 0;
    /// Computing power.
    int32_t ability = 0;
    /// The title.
    int32_t grade = 0;
    /// When it was put on sale, in server time.
    int32_t time = 0;
};

/// An offer stays the same object as long as it is on its shelf.
using MarketOffer = std::shared_ptr<JQMarketCellData>;

/// The offers of other players. The server sends them as a list, or as a table by the miners' ids.
class JQMarketShelf : public INodeData {
public:
    static constexpr char kDataId[] = "talentsMarket.list";

    std::vector<MarketOffer> List;

    /// Null for a miner that isn't on the shelf.
    MarketOffer Find(int32_t id) const;
    void Remove(int32_t id);

    void OnUpdate(const Value& payload) override;
    /// The listing always arrives whole.
    void OnMerge(const Value& payload) override { OnUpdate(payload); }
    void CleanUp() override { List.clear(); }

protected:
    /// Overwrites the offer of the miner whose id is the key, or makes a new one. Null for an empty value.
    MarketOffer Parse(const Value& value, const std::string& key) const;
};

/// The player's own offers.
class JQMarketSelfShelf : public JQMarketShelf {
public:
    static constexpr char kDataId[] = "selfShelf.list";

    /// Goes entry by entry; an empty one removes its offer.
    void OnMerge(const Value& payload) override;
};

}  // namespace game
