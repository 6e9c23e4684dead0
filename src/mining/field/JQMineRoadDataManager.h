#pragma once

#include "mining/field/JQMinerTakeTheFieldAPI.h"
#include "mining/miners/JQMinerData.h"
#include "service/Manager.h"

#include <map>
#include <vector>

namespace game {

/// The miner ids on a road by position. Free positions have an id below 1, or are beyond the end of the list.
using MineRoad = std::vector<int32_t>;
/// By road number: the middle, the west and the east road.
using MineRoads = std::vector<MineRoad>;

/// The appearance of a miner in another player's mine.
struct VisitMinerData : minerPart {
    int32_t MinerId = 0;
    int32_t Title = 0;
};

/// Manages the positions of the miners on the roads, for the player's own mine and for the last mine that was visited.
class JQMineRoadDataManager : public QZ::Lumox::SubSystem {
    MANAGER(JQMineRoadDataManager, QZ::Lumox::SubSystem)
public:
    /// Reads the roads at a path in the player's data, such as "player.mineRoad".
    static MineRoads ReadRoads(std::string_view path);

    void InitAllRoad();
    void UpdateSingleRoad(int32_t roadNum);

    const MineRoads& GetAllRoadData() const { return roadDataDic; }
    /// Empty if the mine doesn't have this road.
    MineRoad GetRoadDataByNum(int32_t roadNum) const;
    /// 0 if the position is free.
    int32_t GetMinerIdByPos(int32_t roadNum, int32_t pos) const;
    /// -1 if the miner isn't on a road.
    int32_t GetRoadNumByMinerId(int32_t minerId) const;
    bool IsMinerFree(int32_t minerId) const { return GetRoadNumByMinerId(minerId) < 0; }
    int32_t CountMinersOnRoads() const;
    /// The number of free positions on all roads.
    int32_t GetFreePosNum() const;
    /// The position for the next miner; -1 if the road is full.
    int32_t GetEnteringPos(int32_t roadNum) const;

    // If the server accepts the request, these raise their event. They always call back.
    void MinerEntering(int32_t mid, int32_t roadNum, int32_t pos, const QZ::Action<>& done = {});
    void MinerLeaving(int32_t roadNum, int32_t pos, const QZ::Action<>& done = {});

    /// Loads another player's mine and raises OnGotoOtherMineEvent.
    void VisitPlayerMine(int64_t uid);
    void InitVisitData();
    void InitVisitRoadData();
    void InitVisitMinerData();
    const MineRoads& GetAllVisitRoadData() const { return visitRoadDataDic; }
    int32_t GetVisitRoadNumByMinerId(int32_t minerId) const;
    /// Null if the visited mine doesn't have this miner.
    const VisitMinerData* GetVistMinerDataById(int32_t minerId) const;

    void OnLoggedIn() override { InitAllRoad(); }
    void Disconnect(bool isLogout) override;

private:
    bool HasRoad(int32_t roadNum) const { return roadNum >= 0 && roadNum < std::ssize(roadDataDic); }

    JQMinerTakeTheFieldAPI Api;
    MineRoads roadDataDic;
    MineRoads visitRoadDataDic;
    std::map<int32_t, VisitMinerData> visitMinerDataDic;
    bool isAskingForVisit = false;
};

}  // namespace game
