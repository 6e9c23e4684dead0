/*
 * Keeps an icon over a producing building and turns a tap on it into a request to collect. In each
 * late frame, the icon asks the building's data whether to show, and follows the building's
 * projected position. The controller holds one icon for each of three building types, and its
 * static reference lets the menus hide them together with the locks.
 */
#include "scenes/city/screens/BuildingResAnim.h"

#include "characters/headbars/LockBarHud.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/UIRoot.h"
#include "scenes/city/CityBuilding.h"
#include "scenes/city/CityBuildingData.h"
#include "scenes/city/CityViewController.h"
#include "scenes/city/FlyingComponent.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BuildingResAnim, resProductAni, m_offset, m_screenOffset, OnResProductAniClick)
DESCRIBE_MEMBERS(BuildingResAnimController, m_GoldRes, m_MineRes, m_GrainRes)

static Global<Ref<BuildingResAnimController>> _instance;

// A null building clears the locator too, so that the icon is hidden and no longer moved.
void BuildingResAnim::SetBuilding(CityBuilding* building) {
    m_building = building;
    m_locator = building ? building->GetSceneObject().FindPath("ResBarTarget") : nullptr;
    if (building && !m_locator) m_locator = &building->GetSceneObject();
}

bool BuildingResAnim::IsResProductNeedShow() const {
    return m_building && m_building->buildingData()->IsResProductNeedShow();
}

void BuildingResAnim::OnLateFrame() {
    // Switches resProductAni rather than the component's own object, so that this check goes on
    // while the icon is hidden.
    resProductAni->SetActive(IsResProductNeedShow());
    const Camera* camera = Camera::GetMain();
    if (!camera || !m_locator) return;
    // m_offset is applied in the locator's space before the projection, so its size on screen
    // varies with the view. m_screenOffset is added afterwards and stays the same number of pixels
    // at any distance.
    const Vec3 pixels = camera->WorldToScreen(m_locator->ToWorld(m_offset)) + m_screenOffset;
    GetSceneObject().SetPosition(UIRoot::ToWorld(Vec2(pixels)));
}

void BuildingResAnim::OnResProductAniClick() {
    if (!m_building) return;
    // The start is set before the request goes out, so that it is in place whenever the answer
    // comes.
    if (auto* flight = CityViewController::getFlyingCommponet(m_building->buildingData()->strType))
        flight->startItem = resProductAni;
    CityViewController::Instance()->RequestCollectRes(m_building->buildingData());
}

BuildingResAnimController* BuildingResAnimController::Instance() {
    return _instance->Get();
}

void BuildingResAnimController::OnCreated() {
    *_instance = this;
}

void BuildingResAnimController::ShowOverlays(bool areShown) {
    if (*_instance) (*_instance)->GetSceneObject().SetActive(areShown);
    if (auto* locks = LockBarHUDController::Instance()) locks->GetSceneObject().SetActive(areShown);
}

BuildingResAnim* BuildingResAnimController::GetBuildingResAnim(const std::string& buildtype) const {
    if (buildtype == CityBuildingDataRule::BUILDING_TYPE_RESIDENCE) return m_GoldRes.Get();
    if (buildtype == CityBuildingDataRule::BUILDING_TYPE_MINE) return m_MineRes.Get();
    return buildtype == CityBuildingDataRule::BUILDING_TYPE_FARM ? m_GrainRes.Get() : nullptr;
}

}  // namespace game
