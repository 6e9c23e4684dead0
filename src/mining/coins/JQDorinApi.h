#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The requests for the mine's coins and gold. They don't show the busy spinner, and always call their handler. A lost
/// reply doesn't end the session, since the next ones bring the coins and balances again.
class JQDorinApi : public MiningAPI {
public:
    void GetCoin(const DataHandler& done);
    /// Calls onGone if one of the coins no longer exists on the server.
    void PickupCoin(const std::vector<int32_t>& coinIds, const DataHandler& done, const QZ::Action<>& onGone);
    void GetGold(const DataHandler& done);
};

}  // namespace game
