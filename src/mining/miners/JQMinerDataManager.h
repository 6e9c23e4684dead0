#pragma once

#include "mining/miners/JQMinerData.h"
#include "mining/miners/JQminerAPI.h"
#include "service/Manager.h"

#include <map>
#include <optional>
#include <vector>

namespace game {

/// The player's miners, and the requests that change them.
///
/// The lists and totals are as of the last InitAllMiners, which no reply runs by itself. The static functions always
/// read the player's data.
class JQMinerDataManager : public QZ::Lumox::SubSystem {
    MANAGER(JQMinerDataManager, QZ::Lumox::SubSystem)
public:
    using Done = QZ::Action<bool>;

    /// What a unit of computing power earns a day at most, in cash.
    static constexpr float minerRecordRatio = 0.051769856f;

    /// The miner that the last purchase brought.
    int32_t NewMinerDataID = 0;
    /// The charge fee that the server quoted last.
    float CurFee = 0;

    void InitAllMiners();
    static JQMinerData ParseMinerData(const Value& entry);
    static std::optional<JQMinerData> GetMinerDataById(int32_t minerId);
    std::optional<JQMinerData> GetNewMinerData() const { return GetMinerDataById(NewMinerDataID); }

    const std::vector<int32_t>& GetAllMinerIdList() const { return minersDataList; }
    /// The miners that are neither on a road nor on sale, the best first.
    std::vector<JQMinerData> GetIdleMinerIdList() const;
    /// The miners that have never worked and aren't on sale, the best first.
    std::vector<JQMinerData> GetNoWorkedMinerIdList() const;

    // Totals over all miners, at work or not.
    float GetGoldDigg() const { return totals.goldDigg; }
    float GetDiamond() const { return totals.diamond; }
    float GetAllEquipFees() const { return totals.equipFees; }
    int32_t GetAllMinerValue() const;

    /// True if a piece of the miner's gear has no charge.
    static bool IfNeedEngine(int32_t minerId);
    /// True if the miner can gain a level, or a title, and the player has the cash for it.
    static bool IsCanLevelUp(int32_t minerId);
    static bool IsCanUpgrade(int32_t minerId);
    bool HaveCanLevelUpOrUpGrade() const;

    /// The computing power of all players together.
    static float GlobalPower();
    static float DiamondPrice();
    /// The coins that all players together mine in a day.
    static float DorinMineOutput();
    /// The coins that the player has ever mined.
    static float HistoryDiamond();
    /// The share of those that hasn't been exported.
    static float LockPosRatio();

    // These merge the reply and then call back. After a refusal that was shown as a floating text they don't call back.
    void LevelUp(int32_t mid, const Done& done);
    void GradeUp(int32_t mid, const Done& done);
    void OneKeyCharge(const Done& done);
    void EquipmentCharge(int32_t mid, const std::string& name, const Done& done);
    void GetAMinerInfor(int32_t mid, const Done& done);
    void GetGlobalPowerAndPrice(const Done& done);
    void GetAllMinersInfo(const Done& done);
    void AddMinerLife(int32_t mid, const Done& done);
    /// Buys a miner, and calls back with its id only if that worked.
    void GetNewMiner(bool isGuideBuy, const QZ::Action<int32_t>& done);
    /// Sets CurFee to the fee for one piece of gear, or for all gear of all miners.
    void GetMinerFee(const Done& done, int32_t mid = 0, const std::string& name = "");

    void OnLoggedIn() override { InitAllMiners(); }
    void Disconnect(bool isLogout) override;

private:
    struct Totals {
        float goldDigg = 0;
        float diamond = 0;
        float equipFees = 0;
        int64_t minerValue = 0;
    };

    void Clear();
    void Add(const JQMinerData& miner);
    std::vector<JQMinerData> GetMinersNotOnSale() const;

    JQminerAPI Api;
    std::map<int32_t, JQMinerData> minerDataDic;
    std::vector<int32_t> minersDataList;
    Totals totals;
};

}  // namespace game
