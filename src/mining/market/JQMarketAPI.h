#pragma once

#include "core/runtime/Action.h"
#include "mining/MiningAPI.h"

#include <string>

namespace game {

/// The requests for the market. The handler is called once, without a table after a refusal; not at all if the request
/// isn't sent because an equal one waits.
class JQMarketAPI : public MiningAPI {
public:
    void GetInfo(const DataHandler& done);
    /// onGone is called after a refusal that says that the miner is no longer on sale.
    void Buy(int32_t minerId, const std::string& password, const DataHandler& done, const QZ::Action<>& onGone);
    void Sell(int32_t minerId, int32_t price, const std::string& password, const DataHandler& done);
    void SoldOut(int32_t minerId, const DataHandler& done, const QZ::Action<>& onGone);
    void GetMinerInfoById(int64_t minerId, const DataHandler& done);
};

}  // namespace game
