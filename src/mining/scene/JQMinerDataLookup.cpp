/*
 * Passes changes of the mine's roads on to the spawner, which keeps the miners. Single miners come
 * and go by events, while a visit to another mine, or the return from it, clears the scene and
 * adds the miners of all roads of the new mine.
 */
#include "mining/scene/JQMinerDataLookup.h"

#include "engine/base/Describe.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/scene/JQMinerManagerForFilter.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(JQMinerDataLookup)

namespace {

JQMinerManagerForFilter& Spawner() {
    return JQMinerManagerForFilter::Instance();
}

void Admit(const MineRoads& roads) {
    // The index in the list is the road number, by which the spawner finds the route.
    for (int32_t roadNum = 0; roadNum < std::ssize(roads); ++roadNum)
        Spawner().ProcessMinerCommInSync(roads[roadNum], roadNum);
}

}  // namespace

void JQMinerDataLookup::OnCreated() {
    EventManager::AddListener(this, &JQMinerDataLookup::OnMinerEnteringFunc);
    EventManager::AddListener(this, &JQMinerDataLookup::OnMinerLeavingFunc);
    EventManager::AddListener(this, &JQMinerDataLookup::OnGotoOtherMineFunc);
    EventManager::AddListener(this, &JQMinerDataLookup::OnLeaveOtherMineFunc);
}

void JQMinerDataLookup::Init() {
    Admit(JQMineRoadDataManager::Instance().GetAllRoadData());
}

void JQMinerDataLookup::OnMinerEnteringFunc(const OnMinerEnteringEvent& event) {
    Spawner().ProcessMinerCommInSync({event.mid}, event.roadNum);
}

void JQMinerDataLookup::OnMinerLeavingFunc(const OnMinerLeavingEvent& event) {
    Spawner().ProcessMinerLeaveInSync({event.mid});
}

void JQMinerDataLookup::OnGotoOtherMineFunc(const OnGotoOtherMineEvent& event) {
    if (event.PlayerId == Spawner().CurUserId) return;
    Spawner().CurUserId = event.PlayerId;
    // Ids that are still managed are skipped when adding, so the old miners have to go first, or a
    // visited miner with the same id would be missing.
    Spawner().ClearAllMiner();
    Admit(JQMineRoadDataManager::Instance().GetAllVisitRoadData());
}

void JQMinerDataLookup::OnLeaveOtherMineFunc(const OnLeaveOtherMineEvent&) {
    Spawner().CurUserId = MineUtil::GetLocalUserId();
    Spawner().ClearAllMiner();
    Init();
}

}  // namespace game
