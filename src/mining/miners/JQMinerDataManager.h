#pragma once

#include "mining/miners/JQMinerData.h"
#include "mining/miners/JQminerAPI.h"
#include "service/Manager.h"

#include <map>
#include <optional>
#include <vector>

namespace game {

/// Manages the player's miners, and sends the requests that change them.
///
/// Only InitAllMiners updates the lists and totals: call it after a reply. The static functions always read current
/// data.
class JQMinerDataManager : public QZ::Lumox::SubSystem {
    MANAGER(JQMinerDataManager, QZ::Lumox::SubSystem)
public:
    using Done = QZ::Action<bool>;

    /// The maximum amount in cash that a unit of computing power earns per day.
    static constexpr float minerRecordRatio = 0.051769856f;

    /// The miner from the last purchase.
    int32_t NewMinerDataID = 0;
    /// The last charge fee from the server.
    float CurFee = 0;

    void InitAllMiners();
    static JQMinerData ParseMinerData(const Value& entry);
    static std::optional<JQMinerData> GetMinerDataById(int32_t minerId);
    std::optional<JQMinerData> GetNewMinerData() const { return GetMinerDataById(NewMinerDataID); }

    const std::vector<int32_t>& GetAllMinerIdList() const { return minersDataList; }
    /// The miners that are neither on a road nor on sale, sorted from best to worst.
    std::vector<JQMinerData> GetIdleMinerIdList() const;
    /// The miners that have never worked and aren't on sale, sorted from best to worst.
    std::vector<JQMinerData> GetNoWorkedMinerIdList() const;

    // The totals include all miners, whether they work or not.
    float GetGoldDigg() const { return totals.goldDigg; }
    float GetDiamond() const { return totals.diamond; }
    float GetAllEquipFees() const { return totals.equipFees; }
    int32_t GetAllMinerValue() const;

    /// True if any of the miner's gear is fully discharged.
    static bool IfNeedEngine(int32_t minerId);
    /// True if the miner can reach the next level or the next title, and the player has enough cash for it.
    static bool IsCanLevelUp(int32_t minerId);
    static bool IsCanUpgrade(int32_t minerId);
    bool HaveCanLevelUpOrUpGrade() const;

    /// The total computing power of all players.
    static float GlobalPower();
    static float DiamondPrice();
    /// The coins that all players together produce per day.
    static float DorinMineOutput();
    /// All coins that the player has ever produced.
    static float HistoryDiamond();
    /// The fraction of these coins that wasn't exported.
    static float LockPosRatio();

    // These merge the reply into the player's data and then call back, except after a refusal that has its own message.
    void LevelUp(int32_t mid, const Done& done);
    void GradeUp(int32_t mid, const Done& done);
    void OneKeyCharge(const Done& done);
    void EquipmentCharge(int32_t mid, const std::string& name, const Done& done);
    void GetAMinerInfor(int32_t mid, const Done& done);
    void GetGlobalPowerAndPrice(const Done& done);
    void GetAllMinersInfo(const Done& done);
    void AddMinerLife(int32_t mid, const Done& done);
    /// Buys a miner. Only calls back if that succeeded, with the miner's id.
    void GetNewMiner(bool isGuideBuy, const QZ::Action<int32_t>& done);
    /// Fetches the charge fee into CurFee, for one piece of gear or for all gear of all miners.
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
