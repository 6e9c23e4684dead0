#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The requests about thefts.
class JQVisitDorinAPI : public MiningAPI {
public:
    /// After a refusal with a text of its own the handler isn't called. onCollected tells that the owner was quicker.
    void RequestStealMiner(int64_t tuid, int32_t did, const DataHandler& done, const QZ::Action<>& onCollected);
    /// The thefts from the player's own mine since then.
    void RequestStealMinerHistory(int64_t lastTime, const DataHandler& done);
};

}  // namespace game
