#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The requests for stealing coins.
class JQVisitDorinAPI : public MiningAPI {
public:
    /// Doesn't call done after a refusal that has its own message. Calls onCollected if the owner was faster.
    void RequestStealMiner(int64_t tuid, int32_t did, const DataHandler& done, const QZ::Action<>& onCollected);
    /// Requests the thefts from the player's own mine since lastTime.
    void RequestStealMinerHistory(int64_t lastTime, const DataHandler& done);
};

}  // namespace game
