#pragma once

#include "mining/coins/JQDorinEvent.h"
#include "playerdata/typed/INodeData.h"

namespace game {

/// The coins in the player's mine that can be collected, and the coin balance.
struct JQDorinModel {
    /// The seconds between two requests for the list of coins, and between two batches of touched coins.
    static constexpr float checkTime = 30;
    static constexpr float sendWaitTime = 2;

    static JQDorinModel& GetInstance();

    /// The coin balance and its limit.
    double TotalDorinCount = 0;
    double MaxDorinCount = 1'000'000;
    /// In the server's order.
    std::vector<DorinCoinData> listCoinData;

    bool IsDorinLimit() const { return TotalDorinCount >= MaxDorinCount; }
    bool HasCoin(int32_t id) const;
};

/// Reads "player.producePool" and raises NotifyCurrentCoins.
class JQDorinCoinData : public INodeData {
public:
    void OnUpdate(const Value& pool) override;
    void OnMerge(const Value& pool) override { OnUpdate(pool); }
    void CleanUp() override { coinData = List(); }

private:
    List coinData;
};

}  // namespace game
