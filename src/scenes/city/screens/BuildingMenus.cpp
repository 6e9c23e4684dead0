/*
 * Drives the menus for the building that is selected in CityViewController. Enabling the details
 * or level-up menu enters a close-up, which moves the camera and hides the overlays; their buttons
 * leave it again. The level-up menu also compares the building's requirements with what the player
 * has, sends the upgrade and, after a success, closes itself with a delay. The celebration is
 * independent of the close-up and plays a timed sequence whenever it is enabled.
 */
#include "scenes/city/screens/BuildingMenus.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "scenes/city/CityBuildingData.h"
#include "scenes/city/CityViewController.h"
#include "scenes/city/screens/BuildingResAnim.h"
#include "service/Response.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BuildingDetailsMenu, buildingName, buildingDesc, OnOkBtnClick)
DESCRIBE_MEMBERS(BuildingLevelUpMenu, buildingName, buildingDesc, buildingRequirePlayerText,
                 buildingRequireTownHallText, buildingRequireFoodText, buildingRequireOreText,
                 buildingRequirePlayerState, buildingRequireTownHallState, buildingRequireFoodState,
                 buildingRequireOreState, m_EnoughSpriteName, m_UnEnoughSpriteName, m_BuildingLevelupBtn,
                 buildingUpgradeDialog, OnLevelUpBtnClick, OnCancelBtnClick)
DESCRIBE_MEMBERS(BuildingUPgradeVQ, m_Rating, m_BuildingUpgradeFx, m_FxDelt, OnOKBtnClick)

/// Shows the selected building close up and returns its data. Without a selection, does nothing and returns null.
static CityViewController::Data EnterCloseUp() {
    CityViewController* city = CityViewController::Instance();
    const auto building = city ? city->GetCurSelectBuildingData() : nullptr;
    // Returns before the camera or the overlays are touched. The calling menu then leaves its
    // texts as they were.
    if (!building) return nullptr;
    city->EnterCurBuildingCameraMotion();
    BuildingResAnimController::ShowOverlays(false);
    return building;
}

// The counterpart of EnterCloseUp. A menu that entered the close-up has to close through here, or
// the overlays stay hidden. They are shown again even if the city's controller is gone.
static void LeaveCloseUp(SceneObject& menu) {
    if (auto* city = CityViewController::Instance()) city->EnterDefaultCameraMotion();
    BuildingResAnimController::ShowOverlays(true);
    menu.SetActive(false);
}

void BuildingDetailsMenu::OnEnabled() {
    const auto building = EnterCloseUp();
    if (!building) return;
    buildingName->SetText(building->strName);
    buildingDesc->SetText(building->strDesc);
}

void BuildingDetailsMenu::OnOkBtnClick() {
    LeaveCloseUp(GetSceneObject());
}

bool BuildingLevelUpMenu::ShowRequirement(TextWidget& text, Sprite& state, const std::string& textId, int32_t needed,
                                          int32_t owned) const {
    text.SetText(Localizer::Format(textId, needed));
    // Owning exactly the needed amount is enough: 500 of 500 counts as met.
    state.SetSpriteName(owned >= needed ? m_EnoughSpriteName : m_UnEnoughSpriteName);
    return owned >= needed;
}

void BuildingLevelUpMenu::OnEnabled() {
    const auto building = EnterCloseUp();
    if (!building) return;
    buildingName->SetText(building->strName);
    buildingDesc->SetText(building->strUpgradeDesc);
    ShowRequirements(building->nConfigID);
}

void BuildingLevelUpMenu::ShowRequirements(int32_t buildingId) {
    const auto needed = CityViewController::GetBuilidngLevelUpRequireData(buildingId);
    // Without a level in the city's data, -1 fails any requirement of 0 or more.
    const int32_t hallLevel = Dot::Integer("town_hall.level", GetCityData(), -1);
    bool isMet = ShowRequirement(*buildingRequirePlayerText, *buildingRequirePlayerState, "ID_CITY_REQUIRE_PLAYER",
                                 needed.nPlayerLevel, BalanceResourceUtil::GetUserLevel());
    // The &= operator, unlike &&, makes the call even if an earlier requirement failed, so that
    // every row gets its text and sprite.
    isMet &= ShowRequirement(*buildingRequireTownHallText, *buildingRequireTownHallState, "ID_CITY_REQUIRE_TOWN_HALL",
                             needed.nTownHallLevel, hallLevel);
    isMet &= ShowRequirement(*buildingRequireFoodText, *buildingRequireFoodState, "ID_CITY_REQUIRE_FOOD", needed.nFood,
                             BalanceResourceUtil::GetUserFood());
    isMet &= ShowRequirement(*buildingRequireOreText, *buildingRequireOreState, "ID_CITY_REQUIRE_ORE", needed.nOre,
                             BalanceResourceUtil::GetUserOre());
    m_BuildingLevelupBtn->SetClickable(isMet);
}

void BuildingLevelUpMenu::OnLevelUpBtnClick() {
    // Blocked before the request goes out, so that a second press can't order the upgrade twice.
    // ShowRequirements sets the button afresh at the next opening.
    m_BuildingLevelupBtn->SetClickable(false);
    CityViewController::Instance()->CurBuildingLevelUp({this, &BuildingLevelUpMenu::OnLevelUp});
}

// Handles the reply to CurBuildingLevelUp. A failure only raises an alert and leaves the menu
// open; a success shows the dialog and lets DelayClose end the menu.
void BuildingLevelUpMenu::OnLevelUp(Lumox::Response& response) {
    // The player may have closed the menu meanwhile.
    if (!GetSceneObject().IsActiveInTree()) return;
    if (!response.sucessful) return ShowAlert("ID_CITY_UPGRADE_FAILED");
    buildingUpgradeDialog->SetActive(true);
    StartTask(DelayClose());
}

Task BuildingLevelUpMenu::DelayClose() {
    co_await Seconds(2);
    // Closing through the cancel handler also hides the dialog and ends the close-up.
    OnCancelBtnClick();
}

void BuildingLevelUpMenu::OnCancelBtnClick() {
    // If it stayed active, the dialog would already be showing at the next opening.
    buildingUpgradeDialog->SetActive(false);
    LeaveCloseUp(GetSceneObject());
}

// Each co_await holds back the next step: the badge stays hidden until the end of the frame, grows
// from a hundredth of its width and height to full size in 0.2 seconds, and only then does the
// effect start. With the default m_FxDelt, the effect goes off about 1.2 seconds after the badge
// appears.
Task BuildingUPgradeVQ::Play() {
    m_Rating->SetActive(false);
    co_await EndOfFrame();
    m_Rating->SetActive(true);
    m_Rating->SetLocalScale({0.01f, 0.01f, 1});
    co_await ScaleTo(*m_Rating, Vec3(1), {.seconds = 0.2f});
    m_BuildingUpgradeFx->SetActive(true);
    co_await Seconds(m_FxDelt);
    m_BuildingUpgradeFx->SetActive(false);
}

// Needs no LeaveCloseUp, since Play never entered the close-up.
void BuildingUPgradeVQ::OnOKBtnClick() {
    GetSceneObject().SetActive(false);
}

}  // namespace game
