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
    // How much the mine can hold.
    static int32_t GetresDiamond();
    static int32_t GetresCash();
    static int32_t GetresGold();
    static float GetServeSuanli();
    // What the mine has ever produced; known after GetBasicData.
    static double GetTotalDiamond();
    static double GetTotalGold();
    /// When the shield against visitors ends, in server time.
    static int32_t PlayerShiedTime();

    /// Sums up the miners on the roads for the four totals.
    void RefurbishMineData();
    float totalSuanLi() const { return totals.suanli; }
    /// Without the gear's share.
    float totalGoldDigg() const { return totals.goldDigg; }
    float totalEquipFees() const { return totals.equipFees; }
    float totalMinerValue() const { return totals.minerValue; }

    // These merge the reply and then call back. After a refusal that has a message of its own they don't call back.
    void GetBasicData(const Done& done);
    void GetDailyStatData(int32_t from, int32_t to, const Done& done);
    void MineUplevel(const Done& done);
    void GetLoginIncome(const Done& done);
    /// Buys a shield, or offers a recharge when the cash isn't enough.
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
