#pragma once

#include <cstdint>
#include <vector>

namespace game {

/// The gold that one miner at work digs.
struct JQMinerGoldCell {
    int32_t minerID = 0;
    /// A second.
    float gold = 0;
    /// When its gold was last counted, in whole seconds of game time.
    int32_t beforeTime = 0;
    /// What that count has left for the next one.
    float beforeRandomLessGold = 0;
};

/// The totals of the miners that stand on the roads. JQUGoldLogic keeps them up to date.
class JQUGoldModel {
public:
    static JQUGoldModel& GetInstance();

    /// The gold balance and its cap.
    double CurrentGold = 0;
    double CurrentLimitGold = 0;
    std::vector<JQMinerGoldCell> listGoldCell;
    double BaseTotalSuanli = 0;
    double LockPosTotalSuanli = 0;

    /// Null for a miner that isn't at work.
    JQMinerGoldCell* GetGoldCell(int32_t minerId);

    // The setters raise their event of JQDorinEvent, also when the value is the same.
    double MakeGoldByDay() const { return _makeGoldByDay; }
    void SetMakeGoldByDay(double value);
    double TotalSuanli() const { return _totalSuanli; }
    void SetTotalSuanli(double value);

    /// The share that a running boost adds to the computing power; 0 without one.
    static float GetBoost();
    /// The computing power with the boost and the bonus for invitations.
    double GetEffectiveSuanli() const;
    /// What that power earns, by today's price and the power of all players.
    double EstimateCoinsPerDay() const;

private:
    double _makeGoldByDay = 0;
    double _totalSuanli = 0;
};

}  // namespace game
