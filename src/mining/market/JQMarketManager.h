#pragma once

#include "core/runtime/Action.h"
#include "mining/market/JQMarketAPI.h"
#include "mining/market/JQMarketShelf.h"
#include "service/Manager.h"

#include <string>

namespace game {

/// Manages the market in which players trade miners. To follow the offers, screens listen to the kDataId of each shelf.
class JQMarketManager : public QZ::Lumox::SubSystem {
    MANAGER(JQMarketManager, QZ::Lumox::SubSystem)
public:
    using Done = QZ::Action<bool>;

    /// The maximum number of miners that a player can have on sale.
    static constexpr size_t kSaleSlots = 5;

    std::shared_ptr<JQMarketShelf> OtherShelf;
    std::shared_ptr<JQMarketSelfShelf> SelfShelf;

    /// Fetches the offers of all players, including the player's own.
    void GetInfo();
    /// For a purchase, since the seller may have changed the price: fetches all offers again, and calls back with that
    /// of this miner. If it is gone, tells the player instead. Does nothing while another call waits for its reply.
    void FetchOffer(int32_t minerId, const QZ::Action<const JQMarketCellData&>& done);
    /// Removes the offer if the purchase succeeded, or if the miner is no longer on sale.
    void Buy(int32_t minerId, const std::string& password, const Done& done);
    void Sell(int32_t minerId, int32_t price, const std::string& password, const Done& done);
    /// Cancels one of the player's offers. Removes it if the server agrees, or if the miner was already sold.
    void SoldOut(int32_t minerId, const Done& done = {});
    /// Calls back with the reply, which has the miner in "minerInfo", or with an empty value.
    void GetMinerInfoById(int32_t minerId, const QZ::Action<const Value&>& done) {
        API.GetMinerInfoById(minerId, done);
    }

    // These pass a reply to the player's data, as a full or as a partial update. An empty one changes nothing.
    static void FetchDataHandler(const Value& result);
    static void MergeDataHandler(const Value& result);

    bool GetIsSaling(int32_t minerId) const { return SelfShelf->Find(minerId) != nullptr; }
    bool HasFreeSlot() const { return SelfShelf->List.size() < kSaleSlots; }

    void Initialize(const QZ::Lumox::Config& config) override;
    void Async(const std::string& message, const Value& payload) override;

private:
    void RemoveOffer(int32_t minerId);
    void RemoveOwnOffer(int32_t minerId);

    JQMarketAPI API;
};

}  // namespace game
