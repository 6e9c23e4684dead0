#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "mining/market/JQMarketAPI.h"
#include "mining/market/JQMarketShelf.h"
#include "service/Manager.h"

#include <string>

namespace game {

/// The market in which players trade miners. Screens listen to the two shelves at their kDataId.
class JQMarketManager : public QZ::Lumox::SubSystem {
    MANAGER(JQMarketManager, QZ::Lumox::SubSystem)
public:
    using Done = QZ::Action<bool>;

    /// A player has at most so many miners on sale.
    static constexpr size_t kSaleSlots = 5;

    std::shared_ptr<JQMarketShelf> OtherShelf;
    std::shared_ptr<JQMarketSelfShelf> SelfShelf;

    /// Fetches both shelves.
    void GetInfo();
    /// The offer leaves the listing when it was bought, or turns out to be gone.
    void Buy(int32_t minerId, const std::string& password, const Done& done);
    void Sell(int32_t minerId, int32_t price, const std::string& password, const Done& done);
    /// Takes an own offer back. It stays on the shelf unless that has worked, or a buyer was faster.
    void SoldOut(int32_t minerId, const Done& done = {});
    /// Calls back with the reply, whose "minerInfo" is the miner, or with none.
    void GetMinerInfoById(int32_t minerId, const QZ::Action<const Value&>& done) {
        API.GetMinerInfoById(minerId, done);
    }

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
