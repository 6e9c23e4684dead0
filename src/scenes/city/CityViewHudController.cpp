/*
 * Runs the menus over the city's buildings by events. An OnBuildingClick shows the icons above the
 * building; each icon raises an event of its own and hides the icons, and the controller answers
 * by toggling a menu or opening a view. The selected building is kept by CityViewController: this
 * code clears it and reads it, but never chooses one.
 */
#include "scenes/city/CityViewHudController.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "scenes/city/CityBuilding.h"
#include "scenes/city/CityBuildingData.h"
#include "scenes/city/CityViewController.h"
#include "scenes/city/screens/BuildingMenus.h"
#include "shell/boot/Outline.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <map>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CityViewIcons, m_FunctionObj, OnDetailsBtnClick, OnLevelUpBtnClick, OnFunctionBtnClick)
DESCRIBE_MEMBERS(CityViewHudController, iconsMenu, detailsMenu, levelUpMenu)

/// The wall's "ExpeditionView" doesn't exist, so the wall counts among those that are yet to come.
static const std::map<std::string, std::string> BuildingType2MenuDic{
    {CityBuildingDataRule::BUILDING_TYPE_PORT, "PortView"},
    {CityBuildingDataRule::BUILDING_TYPE_MARKET, "MarketView"},
};

static Global<Ref<CityViewHudController>> m_Instance;

/// Over the walls: the main menu would cover it at the foot of the front buildings.
constexpr Vec3 kMenuOffset{0, 80, 0};

void CityViewIcons::Show(const CityBuilding& building) {
    attachObj = building.iconsMenuPos ? building.iconsMenuPos.Get() : &building.GetSceneObject();
    m_FunctionObj->SetActive(building.buildingData()->nLevel != 0);
    GetSceneObject().SetActive(true);
    // Places the menu at once, so that it doesn't show for a moment where it last was; OnLateFrame
    // then keeps it above the building while the camera moves.
    UpdatePos();
}

/// The player must reach all buttons, also over a building at the edge or behind the main menu.
static void KeepInReach(SceneObject& menu) {
    constexpr float kStatusHeight = 130;
    // The main menu, and the buttons right above it.
    constexpr float kFootHeight = 440;
    const auto* root = menu.GetInParents<UIRoot>();
    if (!root) return;
    const Bounds bounds = GetWidgetBounds(menu, root->GetSceneObject());
    // The farthest that the menu's centre may lie from the screen's. A screen of 1000 by 2000 and
    // a menu of 200 by 100 give 400 and 950. The lower limit of 0 centres a menu wider than the
    // screen and keeps the range for std::clamp valid.
    const Vec2 reach = glm::max((Vec2(root->GetScreenSize()) - Vec2(bounds.Size())) / 2.f, Vec2(0));
    const float x = std::clamp(bounds.centre.x, -reach.x, reach.x);
    // In that example y may run from -510 to 820, so a centre at (450, -700) moves to (400, -510).
    // On a very low screen the two limits can cross; the foot is applied last and wins, where
    // std::clamp would be undefined.
    const float y = std::max(std::min(bounds.centre.y, reach.y - kStatusHeight), kFootHeight - reach.y);
    // Moves by the difference between the centres, as the menu's own origin needn't be its centre.
    menu.SetLocalPosition(menu.GetLocalPosition() + Vec3(x, y, 0) - Vec3(bounds.centre.x, bounds.centre.y, 0));
}

void CityViewIcons::UpdatePos() {
    const Camera* camera = Camera::GetMain();
    if (!camera || !attachObj) return;
    SceneObject& menu = GetSceneObject();
    menu.SetPosition(UIRoot::ToWorld(Vec2(camera->WorldToScreen(attachObj->GetPosition()))));
    // Added to the local position, so the offset is measured in the units of the UI and not of the
    // world.
    menu.SetLocalPosition(menu.GetLocalPosition() + kMenuOffset);
    KeepInReach(menu);
}

void CityViewIcons::OnDetailsBtnClick() {
    EventManager::Raise(OnBuildingDetailClick{});
    GetSceneObject().SetActive(false);
}

void CityViewIcons::OnLevelUpBtnClick() {
    EventManager::Raise(OnBuildingLevelUpClick{});
    GetSceneObject().SetActive(false);
}

void CityViewIcons::OnFunctionBtnClick() {
    // Hides the icons but keeps the selection, from which the listener learns the building.
    EventManager::Raise(OnBuildingFunctionClick{});
    GetSceneObject().SetActive(false);
}

void CityViewHudController::OnCreated() {
    *m_Instance = this;
}

void CityViewHudController::OnStarted() {
    EventManager::AddListener(this, &CityViewHudController::OnBuildingClickFunc);
    EventManager::AddListener(this, &CityViewHudController::OnBuildingDetailClickFunc);
    EventManager::AddListener(this, &CityViewHudController::OnBuildingLevelUpClickFunc);
    EventManager::AddListener(this, &CityViewHudController::OnBuildingFunctionClickFunc);
}

void CityViewHudController::OnBuildingClickFunc(const OnBuildingClick& event) {
    // With the icons open, a click on another building only closes them and removes the selection;
    // it takes a second click to open them there.
    if (iconsMenu->GetSceneObject().IsActive()) {
        iconsMenu->GetSceneObject().SetActive(false);
        return CityViewController::Instance()->SetCurSlectBuilding(nullptr);
    }
    if (const auto* building = dynamic_cast<CityBuilding*>(event.buildingData.Get())) iconsMenu->Show(*building);
}

bool CityViewHudController::CloseOpenMenu() {
    const Ref<CityViewHudController>& hud = *m_Instance;
    if (!hud) return false;
    // Closes one menu per call. The two large menus are closed through their own buttons'
    // handlers, so that this has the same effect as a tap on them.
    if (hud->detailsMenu->IsActiveInTree()) {
        hud->detailsMenu->Get<BuildingDetailsMenu>()->OnOkBtnClick();
        return true;
    }
    if (hud->levelUpMenu->IsActiveInTree()) {
        hud->levelUpMenu->Get<BuildingLevelUpMenu>()->OnCancelBtnClick();
        return true;
    }
    SceneObject& icons = hud->iconsMenu->GetSceneObject();
    if (!icons.IsActiveInTree()) return false;
    icons.SetActive(false);
    CityViewController::Instance()->SetCurSlectBuilding(nullptr);
    return true;
}

static void ToggleMenu(SceneObject& menu) {
    menu.SetActive(!menu.IsActive());
    // An open menu removes the outline only; the building stays selected.
    if (menu.IsActive()) SetOutlineTarget(nullptr, eOutlineColor::Building);
}

void CityViewHudController::OnBuildingDetailClickFunc(const OnBuildingDetailClick&) {
    ToggleMenu(*detailsMenu);
}

void CityViewHudController::OnBuildingLevelUpClickFunc(const OnBuildingLevelUpClick&) {
    ToggleMenu(*levelUpMenu);
}

void CityViewHudController::OnBuildingFunctionClickFunc(const OnBuildingFunctionClick&) {
    const auto building = CityViewController::Instance()->GetCurSelectBuildingData();
    if (!building) return;
    // A port leads to "PortView", while a farm isn't listed and gets the notice.
    const auto view = BuildingType2MenuDic.find(building->strType);
    if (view != BuildingType2MenuDic.end()) GlobalMenuManager::Instance()->Open(view->second);
    else ShowAlert("ID_CITY_COMING_SOON");
}

}  // namespace game
