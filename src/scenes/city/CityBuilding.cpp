/*
 * Connects a building's model with its data: its look while unbuilt, its reaction to a click, and
 * its replacement when the level rises. The data is shared and may be absent, which SetLockState
 * and IsBuildingLock allow for, while Upgrade and OnLeveAnimationOver need it to be set. New
 * models are requested from CityViewController by model name and slot. The lookup sits on the same
 * object and updates the lock bar for as long as the level is below 1.
 */
#include "scenes/city/CityBuilding.h"

#include "characters/headbars/HeadBarHud.h"
#include "characters/headbars/HeadBars2D.h"
#include "characters/headbars/LockBarHud.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/city/CityAnimations.h"
#include "scenes/city/CityBuildingData.h"
#include "scenes/city/CityViewController.h"
#include "scenes/city/screens/BuildingResAnim.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CityBuilding, cameraTarget, iconsMenuPos, levelUpAni)
DESCRIBE_MEMBERS(BuildingStateDataLookup)

void CityBuilding::OnStarted() {
    if (!levelUpAni) return;
    // Links the end of the animation to the change of model. The object stays hidden until
    // BeginAnimation shows it.
    levelUpAni->gifAni->OverFunc = {this, &CityBuilding::OnLeveAnimationOver};
    levelUpAni->GetSceneObject().SetActive(false);
}

void CityBuilding::SetBuildingData(std::shared_ptr<CityBuildingData> data) {
    _buildingData = std::move(data);
    // Icons are found by the building's type, so without data none is looked up.
    const BuildingResAnimController* icons = _buildingData ? BuildingResAnimController::Instance() : nullptr;
    if (auto* icon = icons ? icons->GetBuildingResAnim(_buildingData->strType) : nullptr) icon->SetBuilding(this);
}

void CityBuilding::OnMeshClick(SceneObject& go) {
    // The selection is set first, so listeners to the event already find the clicked building
    // selected.
    CityViewController::Instance()->SetCurSlectBuilding(&go);
    EventManager::Raise(OnBuildingClick{.buildingData = this});
}

void CityBuilding::SetLockState() {
    if (!_buildingData) return;
    // Level 0 means not built. From level 1 on, the lock bar is switched off and the model gets
    // its normal look back.
    if (_buildingData->nLevel == 0) return CityViewController::SetBuildingDark(GetSceneObject());
    GetSceneObject().GetOrAdd<HeadBars2D>().SetBarHudState(eHeadBarHud::LockBarHud, {}, false);
    CityViewController::RecoverBuildingDark(GetSceneObject());
}

eCityBuildingState CityBuilding::IsBuildingLock(int32_t playerlevel, int32_t halllevel) const {
    if (!_buildingData) return eCityBuildingState::Lock;
    const auto needed = CityViewController::GetBuilidngLevelUpRequireData(_buildingData->nConfigID);
    // Either shortfall locks the building, whatever its own level. If player level 10 and hall
    // level 3 are needed, 12 and 2 give Lock, while 10 and 3 give UnActive at level 0 and Active
    // above it.
    if (playerlevel < needed.nPlayerLevel || halllevel < needed.nTownHallLevel) return eCityBuildingState::Lock;
    return _buildingData->nLevel == 0 ? eCityBuildingState::UnActive : eCityBuildingState::Active;
}

void CityBuilding::Upgrade() {
    // Comes first, because the lock state and the model name below are read from the same data.
    CityViewController::GetNextLevelData(*_buildingData);
    SetLockState();
    CityViewController::Instance()->CreateBuilding(_buildingData->strModelName, _buildingData->nSlotID);
}

void CityBuilding::OnLeveAnimationOver() {
    levelUpAni->GetSceneObject().SetActive(false);
    CityViewController::Instance()->EnterDefaultCameraMotion();
    CityViewController::Instance()->CreateBuilding(_buildingData->strModelName, _buildingData->nSlotID);
}

void CityBuilding::Retire() {
    GetSceneObject().SetActive(false);
    Destroy(&GetSceneObject(), CityBuildingDataRule::BUILDING_DESTROY_DELAY_TIME);
}

void BuildingStateDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const auto* building = GetSceneObject().Get<CityBuilding>();
    // Both ids are indexed below, so a shorter list has to stop here. Built buildings are left to
    // SetLockState, which has already removed their lock.
    if (dataIDList.size() < 2 || !building || !building->buildingData() || building->buildingData()->nLevel >= 1)
        return;
    int32_t playerLevel = 0;
    int32_t hallLevel = 0;
    const DataLookupsCache& data = DataLookupsCache::Instance();
    // A level that can't be found must not pass for 0, which could show a lock that isn't due.
    if (!data.SearchDataByID(dataIDList[0], playerLevel) || !data.SearchDataByID(dataIDList[1], hallLevel)) return;
    const eCityBuildingState state = building->IsBuildingLock(playerLevel, hallLevel);
    // At level 0 the state is Lock or UnActive, so the bar is shown and LockState tells it which
    // of the two applies.
    GetSceneObject().GetOrAdd<HeadBars2D>().SetBarHudState(
        eHeadBarHud::LockBarHud, Table{{"LockState", int32_t(state)}}, state != eCityBuildingState::Active);
}

}  // namespace game
