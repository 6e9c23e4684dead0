#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The requests for the mine as a whole.
class JQMineFieldAPI : public MiningAPI {
public:
    void RequestMineData(const DataHandler& done);
    /// Days are counted from 1 January 2000.
    void RequestDailyStatData(int32_t from, int32_t to, const DataHandler& done);
    void RequestPlayerLevelUp(const DataHandler& done);
    void RequestLoginIncome(const DataHandler& done);
    void RequestShield(const DataHandler& done);
};

}  // namespace game
