#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The requests about what the mine produces. None of them shows the busy spinner, and each is always answered.
class JQDorinApi : public MiningAPI {
public:
    void GetCoin(const DataHandler& done) { PostQuietly("/miner/cyclicalOutputDiamond", {}, done); }
    /// Calls onGone when the server no longer has one of the coins.
    void PickupCoin(const std::vector<int32_t>& coinIds, const DataHandler& done, const QZ::Action<>& onGone);
    void GetGold(const DataHandler& done) { PostQuietly("/miner/collectGold", {}, done); }
};

}  // namespace game
