#pragma once

#include "mining/field/JQMinerTakeTheFieldAPI.h"
#include "mining/miners/JQMinerData.h"
#include "service/Manager.h"

#include <map>
#include <vector>

namespace game {

/// The ids of a road's miners by their positions. An id below 1 marks a free position, and so does the end of the list.
using MineRoad = std::vector<int32_t>;
/// By their numbers: the middle, the west and the east road.
using MineRoads = std::vector<MineRoad>;

/// How a miner of a visited mine looks.
struct VisitMinerData : minerPart {
    int32_t MinerId = 0;
    int32_t Title = 0;
};

/// Which miner works where, in the player's own mine and in the one last visited.
class JQMineRoadDataManager : public QZ::Lumox::SubSystem {
    MANAGER(JQMineRoadDataManager, QZ::Lumox::SubSystem)
public:
    /// The roads of a player's data, such as "player.mineRoad".
    static MineRoads ReadRoads(std::string_view path);

    void InitAllRoad();
    void UpdateSingleRoad(int32_t roadNum);

    const MineRoads& GetAllRoadData() const { return roadDataDic; }
    /// Empty for a road that the mine doesn't have.
    MineRoad GetRoadDataByNum(int32_t roadNum) const;
    /// 0 for a free position.
    int32_t GetMinerIdByPos(int32_t roadNum, int32_t pos) const;
    /// -1 for a miner that is on no road.
    int32_t GetRoadNumByMinerId(int32_t minerId) const;
    bool IsMinerFree(int32_t minerId) const { return GetRoadNumByMinerId(minerId) < 0; }
    int32_t CountMinersOnRoads() const;
    /// How many more miners find room on all roads together.
    int32_t GetFreePosNum() const;
    /// Where the next miner goes; -1 when the road is full.
    int32_t GetEnteringPos(int32_t roadNum) const;

    // These raise their event if the server agrees, and call back in any case.
    void MinerEntering(int32_t mid, int32_t roadNum, int32_t pos, const QZ::Action<>& done = {});
    void MinerLeaving(int32_t roadNum, int32_t pos, const QZ::Action<>& done = {});

    /// Loads another player's mine and raises OnGotoOtherMineEvent.
    void VisitPlayerMine(int64_t uid);
    void InitVisitData();
    void InitVisitRoadData();
    void InitVisitMinerData();
    const MineRoads& GetAllVisitRoadData() const { return visitRoadDataDic; }
    int32_t GetVisitRoadNumByMinerId(int32_t minerId) const;
    /// Null for a miner that the visited mine doesn't have.
    const VisitMinerData* GetVistMinerDataById(int32_t minerId) const;

    void OnLoggedIn() override { InitAllRoad(); }
    void Disconnect(bool isLogout) override;

private:
    bool HasRoad(int32_t roadNum) const { return roadNum >= 0 && roadNum < std::ssize(roadDataDic); }

    JQMinerTakeTheFieldAPI Api;
    MineRoads roadDataDic;
    MineRoads visitRoadDataDic;
    std::map<int32_t, VisitMinerData> visitMinerDataDic;
};

}  // namespace game
