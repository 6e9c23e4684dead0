#pragma once

#include "mining/coins/JQDorinEvent.h"
#include "playerdata/typed/INodeData.h"

namespace game {

/// The coins that lie ready in the player's mine, and whether there is room for them.
struct JQDorinModel {
    /// Seconds between two polls of the pool, and between two batches of touched coins.
    static constexpr float checkTime = 30;
    static constexpr float sendWaitTime = 2;

    static JQDorinModel& GetInstance();

    /// The balance and its cap.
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
