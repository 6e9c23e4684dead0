#pragma once

#include "mining/field/JQMineFieldAPI.h"
#include "service/Manager.h"

namespace game {

/// The player's mine as a whole: its level, storage, shield and statistics.
class JQMineFieldDataManager : public QZ::Lumox::SubSystem {
    MANAGER(JQMineFieldDataManager, QZ::Lumox::SubSystem)
public:
    using Done = QZ::Action<bool>;

    static constexpr int32_t kMaxMineLevel = 10;

    static int32_t GetmineLevel();
    // The mine's storage limits.
    static int32_t GetresDiamond();
    static int32_t GetresCash();
    static int32_t GetresGold();
    static float GetServeSuanli();
    // The totals that the mine has ever produced; 0 before GetBasicData.
    static double GetTotalDiamond();
    static double GetTotalGold();
    /// The server time at which the shield against visitors ends.
    static int32_t PlayerShiedTime();

    /// Recalculates the four totals for the miners on the roads.
    void RefurbishMineData();
    float totalSuanLi() const { return totals.suanli; }
    /// Without the gold from the miners' gear.
    float totalGoldDigg() const { return totals.goldDigg; }
    float totalEquipFees() const { return totals.equipFees; }
    float totalMinerValue() const { return totals.minerValue; }

    // These merge the reply into the player's data and then call back, except after a refusal that has its own message.
    void GetBasicData(const Done& done);
    void GetDailyStatData(int32_t from, int32_t to, const Done& done);
    void MineUplevel(const Done& done);
    void GetLoginIncome(const Done& done);
    /// Buys a shield, or offers a recharge if there isn't enough cash.
    void GetShieldTime(const Done& done);

    void Disconnect(bool isLogout) override;

private:
    struct Totals {
        float suanli = 0;
        float goldDigg = 0;
        float equipFees = 0;
        float minerValue = 0;
    };

    JQMineFieldAPI Api;
    Totals totals;
};

}  // namespace game
