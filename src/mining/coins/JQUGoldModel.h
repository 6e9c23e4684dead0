#pragma once

#include <cstdint>
#include <vector>

namespace game {

/// The gold production of a working miner.
struct JQMinerGoldCell {
    int32_t minerID = 0;
    /// Gold per second.
    float gold = 0;
    /// The game time in whole seconds at which the gold was last counted.
    int32_t beforeTime = 0;
    /// The rest of the last count, which is added to the next one.
    float beforeRandomLessGold = 0;
};

/// The totals of all miners on the roads. JQUGoldLogic keeps them up to date.
class JQUGoldModel {
public:
    static JQUGoldModel& GetInstance();

    /// The gold balance and its limit.
    double CurrentGold = 0;
    double CurrentLimitGold = 0;
    std::vector<JQMinerGoldCell> listGoldCell;
    double BaseTotalSuanli = 0;
    double LockPosTotalSuanli = 0;

    /// Null if the miner isn't working.
    JQMinerGoldCell* GetGoldCell(int32_t minerId);

    // The setters always raise the matching event of JQDorinEvent, even if the value hasn't changed.
    double MakeGoldByDay() const { return _makeGoldByDay; }
    void SetMakeGoldByDay(double value);
    double TotalSuanli() const { return _totalSuanli; }
    void SetTotalSuanli(double value);

    /// The fraction by which an active boost increases the computing power; 0 without a boost.
    static float GetBoost();
    /// The computing power including the boost and the invitation bonus.
    double GetEffectiveSuanli() const;
    /// The estimated income for this power at today's coin price and the total power of all players.
    double EstimateCoinsPerDay() const;

private:
    double _makeGoldByDay = 0;
    double _totalSuanli = 0;
};

}  // namespace game
