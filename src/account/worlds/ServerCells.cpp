/*
 * Draws the cells of the server list and reacts to presses. A region's cell only reports itself to
 * the controller above it, while a world's cell keeps the id from its last Fill and passes it to
 * PickWorld on a click.
 */
#include "account/worlds/ServerCells.h"

#include "account/worlds/ServerListController.h"
#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(RegionCellController, m_WName, m_PressWName, Select)
DESCRIBE_MEMBERS(RegionDymamicScroll)
DESCRIBE_MEMBERS(UIServerCellController, m_WName_N, m_WID_N, m_State_N, m_Level)
DESCRIBE_MEMBERS(UIServerRowController, cellCtrls)
DESCRIBE_MEMBERS(UIServerDynamicScroll)

void ShowWorldState(Label& label, Lumox::GameWorld::eState state) {
    label.SetText(ServerListController::MapWorldState(state));
    label.SetColour(ServerListController::MapWorldColor(state));
}

void PickWorld(int32_t worldId) {
    Lumox::LoginManager::Instance().ChooseWorld(worldId);
    EventManager::Raise(CloseMenu{.menuName = "ServerSelect"});
}

void RegionCellController::Fill(const RegionCollection& item) {
    m_WName->SetText(item.Name);
    m_PressWName->SetText(item.Name);
    HighLight(item.Selected);
}

void RegionCellController::HighLight(bool state) {
    m_PressWName->GetSceneObject().SetActive(state);
    m_WName->GetSceneObject().SetActive(!state);
}

void RegionCellController::Select() {
    // The cell must sit below a ServerListController in the scene, since the controller is found
    // through the parents.
    GetSceneObject().GetInParents<ServerListController>()->OnSelectRegionClick(*this);
}

void UIServerCellController::Fill(const ServerData& item) {
    worldId = item.WID;
    m_WName_N->SetText(item.WName);
    m_WID_N->SetText(item.WID);
    ShowWorldState(*m_State_N, item.State);
    // "ID_LEVEL" with a colon would read "Lv.:3".
    m_Level->SetText(Localizer::Format("ID_LEVEL_FORMAT", item.Level));
    // Level 0 means that there is no character in this world, so the label is hidden.
    m_Level->GetSceneObject().SetActive(item.Level >= 1);
    // Clean deactivates the object, so a reused cell has to be activated again.
    GetSceneObject().SetActive(true);
}

}  // namespace game
