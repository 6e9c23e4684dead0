/*
 * Keeps track of which miner stands where, for the player's own mine and for the mine visited
 * last. Both sets are copies parsed from the player's data, so a merged reply changes nothing here
 * until the matching Init or Update method runs. Entering and leaving follow one path: request,
 * merge, update of the one road, event, then the caller's callback. A visit replaces the cached
 * mine, rebuilds its roads and miners and only then raises its event.
 */
#include "mining/field/JQMineRoadDataManager.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/MinersTemplateManager.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineFieldDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "scenes/SceneLogic.h"
#include "scenes/npcs/NpcIntactUI.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"

#include <algorithm>
#include <utility>

namespace game {

namespace Dot = QZ::Dot;

DESCRIBE_MEMBERS(JQMineRoadDataManager)

namespace {

// Searches from the last road down, so the highest road number wins if an id is on several. Road
// numbers are indexes: with the roads {5, 0} and {7}, miner 7 gives 1 and miner 9 gives -1.
int32_t FindRoadOf(const MineRoads& roads, int32_t minerId) {
    for (auto roadNum = static_cast<int32_t>(roads.size()) - 1; roadNum >= 0; --roadNum) {
        if (std::ranges::count(roads[roadNum], minerId) > 0) return roadNum;
    }
    return -1;
}

}  // namespace

MineRoads JQMineRoadDataManager::ReadRoads(std::string_view path) {
    MineRoads roads;
    for (const Value& entry : MineUtil::Read<List>(path)) {
        // A road is added even if it has no miners, because its index is its number.
        MineRoad& road = roads.emplace_back();
        for (const Value& id : Dot::Array("miners", entry)) road.push_back(Dot::Integer("", id, 0));
    }
    return roads;
}

void JQMineRoadDataManager::InitAllRoad() {
    roadDataDic = ReadRoads("player.mineRoad");
}

void JQMineRoadDataManager::UpdateSingleRoad(int32_t roadNum) {
    if (!HasRoad(roadNum)) return;
    const MineRoads roads = ReadRoads("player.mineRoad");
    // The new data may have fewer roads than the copy; the road then becomes empty instead of
    // being read beyond the end.
    roadDataDic[roadNum] = roadNum < std::ssize(roads) ? roads[roadNum] : MineRoad();
}

MineRoad JQMineRoadDataManager::GetRoadDataByNum(int32_t roadNum) const {
    return HasRoad(roadNum) ? roadDataDic[roadNum] : MineRoad();
}

int32_t JQMineRoadDataManager::GetMinerIdByPos(int32_t roadNum, int32_t pos) const {
    const MineRoad road = GetRoadDataByNum(roadNum);
    return pos >= 0 && pos < std::ssize(road) ? road[pos] : 0;
}

int32_t JQMineRoadDataManager::GetRoadNumByMinerId(int32_t minerId) const {
    return FindRoadOf(roadDataDic, minerId);
}

int32_t JQMineRoadDataManager::CountMinersOnRoads() const {
    int32_t count = 0;
    for (const MineRoad& road : roadDataDic) {
        // Gaps inside a road have ids below 1 and don't count: {5, 0, 7} holds two miners.
        count += static_cast<int32_t>(std::ranges::count_if(road, [](int32_t id) { return id > 0; }));
    }
    return count;
}

int32_t JQMineRoadDataManager::GetFreePosNum() const {
    const int32_t level = JQMineFieldDataManager::GetmineLevel();
    return MinersTemplateManager::Instance().GetVaildPosCount(level) - CountMinersOnRoads();
}

int32_t JQMineRoadDataManager::GetEnteringPos(int32_t roadNum) const {
    if (!HasRoad(roadNum)) return -1;
    const MineRoad& road = roadDataDic[roadNum];
    // A gap is filled before the road grows: {5, 0, 7} gives 1. Without a gap, pos equals the
    // length, so {5, 7} gives 2 if the road has more than two positions at this level, and -1
    // otherwise.
    const auto gap = std::ranges::find_if(road, [](int32_t id) { return id < 1; });
    const auto pos = static_cast<int32_t>(gap - road.begin());
    if (gap != road.end()) return pos;
    const int32_t level = JQMineFieldDataManager::GetmineLevel();
    return pos < MinersTemplateManager::Instance().GetRoadPosCountByLevel(roadNum, level) ? pos : -1;
}

void JQMineRoadDataManager::MinerEntering(int32_t mid, int32_t roadNum, int32_t pos, const QZ::Action<>& done) {
    const auto onMerged = [this, mid, roadNum, done](bool accepted) {
        if (accepted) {
            // The copies are updated before the event and the callback, so both see the new
            // position.
            UpdateSingleRoad(roadNum);
            JQMinerDataManager::Instance().InitAllMiners();
            EventManager::Raise(OnMinerEnteringEvent{.mid = mid, .roadNum = roadNum});
        }
        done();
    };
    Api.RequestMinerEntering(mid, roadNum, pos, MiningAPI::MergeReply(onMerged));
}

void JQMineRoadDataManager::MinerLeaving(int32_t roadNum, int32_t pos, const QZ::Action<>& done) {
    // The id is looked up before the request is sent, since the updated road no longer has the
    // miner at this position.
    const auto onMerged = [this, mid = GetMinerIdByPos(roadNum, pos), roadNum, done](bool accepted) {
        if (accepted) {
            UpdateSingleRoad(roadNum);
            EventManager::Raise(OnMinerLeavingEvent{.mid = mid});
        }
        done();
    };
    Api.RequestMinerLeaving(roadNum, pos, MiningAPI::MergeReply(onMerged));
}

void JQMineRoadDataManager::VisitPlayerMine(int64_t uid) {
    // While the server is slow, the player may press another house, too.
    if (std::exchange(isAskingForVisit, true)) return;
    Api.RequestVisitPlayerMine(uid, [this, uid](const Value& result) {
        // Cleared before the early return below, so that a visit dropped there doesn't block the
        // next one.
        isAskingForVisit = false;
        // A battle may have begun meanwhile; the mine would lie over its stage.
        const eSceneState state = SceneLogic::SceneState();
        // This relies on the order of the values in eSceneState: every state from the first to the
        // last named here counts as battle.
        const bool isInBattle = state >= eSceneState::CombatTransition && state <= eSceneState::SceneTransition;
        if (isInBattle || !Dot::Find("visitPlayer", result)) return;
        // Clear the last visited mine first: a merge would keep fields that the new data lacks, such as a boost.
        DataLookupsCache::Instance().SetCache("visitPlayer", {});
        DataLookupsCache::Instance().CacheData(result);
        InitVisitData();
        NpcIntactUI::StopTalking();
        EventManager::Raise(OnGotoOtherMineEvent{.PlayerId = uid});
    });
}

void JQMineRoadDataManager::InitVisitData() {
    InitVisitRoadData();
    InitVisitMinerData();
}

void JQMineRoadDataManager::InitVisitRoadData() {
    visitRoadDataDic = ReadRoads("visitPlayer.player.mineRoad");
}

void JQMineRoadDataManager::InitVisitMinerData() {
    visitMinerDataDic.clear();
    for (const auto& [key, entry] : MineUtil::Read<Table>("visitPlayer.miners")) {
        // The id comes from the entry, not from its key in the table, and an entry without one is
        // stored under 0.
        const int32_t id = Dot::Integer("id", entry, 0);
        visitMinerDataDic[id] = {minerPart::Parse(Dot::Find("part", entry)), id, Dot::Integer("title", entry, 0)};
    }
}

int32_t JQMineRoadDataManager::GetVisitRoadNumByMinerId(int32_t minerId) const {
    return FindRoadOf(visitRoadDataDic, minerId);
}

const VisitMinerData* JQMineRoadDataManager::GetVistMinerDataById(int32_t minerId) const {
    const auto found = visitMinerDataDic.find(minerId);
    return found == visitMinerDataDic.end() ? nullptr : &found->second;
}

void JQMineRoadDataManager::Disconnect(bool) {
    State = QZ::Lumox::SubSystemState::Disconnected;
    // If the connection ends before the reply comes, the flag would otherwise keep later visits
    // blocked.
    isAskingForVisit = false;
    roadDataDic.clear();
    visitRoadDataDic.clear();
    visitMinerDataDic.clear();
}

}  // namespace game
