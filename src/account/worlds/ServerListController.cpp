/*
 * Runs the screen for choosing a world. On opening, it copies the regions from the login's data,
 * loads the background, and fills the lists once the base class has added the screen. A press on a
 * region comes back through OnSelectRegionClick, and SelectRegion then moves the Selected flag and
 * refills both the regions and their worlds.
 */
#include "account/worlds/ServerListController.h"

#include "account/ScreenPicture.h"
#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "service/login/LoginManager.h"

namespace game {

using namespace QZ;
using Lumox::LoginManager;

DESCRIBE_MEMBERS(ServerListController, m_UIRegionList, m_UIServerList, m_UIRecommendServerList, LastlyLoginServerArray,
                 m_LatestLoginTitle, m_Container, m_BG, m_BGResource, m_ServersPerFrame)

std::string ServerListController::MapWorldState(eState state) {
    if (state == eState::Down) return Localizer::GetString("ID_LOGIN_STATE_DOWN");
    // Smooth, Busy and Hot share one text here, and one colour below.
    return Localizer::GetString(state == eState::New ? "ID_LOGIN_STATE_NEW" : "ID_LOGIN_STATE_HOT");
}

Colour ServerListController::MapWorldColor(eState state) {
    if (state == eState::Down) return Colour::white;
    return state == eState::New ? GreenColor : RedColor;
}

std::string ServerListController::MapWorldFlag(eState state) {
    // The flags group the states differently from the texts: New and Smooth share the second flag.
    if (state == eState::Busy || state == eState::Hot) return "Ty_Flag_1";
    return state == eState::Down ? "Ty_Flag_3" : "Ty_Flag_2";
}

Task ServerListController::OnAddToStack() {
    // This must come before ShowData. Fresh regions also have nothing selected, so SelectRegion(0)
    // takes effect when the screen opens again.
    InitData();
    LoadPicture(*m_BG, m_BGResource);
    co_await Super::OnAddToStack();
    ShowData();
}

Task ServerListController::OnRemoveFromStack() {
    UnloadPicture(*m_BG, m_BGResource);
    co_await Super::OnRemoveFromStack();
}

void ServerListController::InitData() {
    const LoginManager& login = LoginManager::Instance();
    m_RegionsData = PrepareRegionData(login.GameWorlds(), login.Account(), m_ServersPerFrame);
}

void ServerListController::ShowData() {
    m_LatestLoginTitle->SetText(Localizer::GetString("ID_LOGIN_LATEST_LOGIN_TITLE"));
    ShowRecommendList();
    SelectRegion(0);
}

void ServerListController::ShowRecommendList() {
    const LoginManager& login = LoginManager::Instance();
    const std::vector<ServerData> recent = GetLastlyLoginData(login.GameWorlds(), login.Account());
    // Hide the title for new accounts, which have no recent worlds.
    m_LatestLoginTitle->GetSceneObject().SetActive(!recent.empty());
    // With two recent worlds, cells 0 and 1 are filled and the others are cleaned, which hides
    // them.
    for (size_t i = 0; i < LastlyLoginServerArray.size(); ++i) {
        if (i < recent.size()) LastlyLoginServerArray[i]->Fill(recent[i]);
        else LastlyLoginServerArray[i]->Clean();
    }
    m_UIRecommendServerList->SetItemDatas(GetRecommendData(login.GameWorlds()));
}

void ServerListController::OnSelectRegionClick(const RegionCellController& region) {
    SelectRegion(region.DataIndex);
}

/// The regions store the selection, since a recycled cell may show another region when it is pressed again.
void ServerListController::SelectRegion(size_t index) {
    // A press on the selected region doesn't refill the lists.
    if (index >= m_RegionsData.size() || m_RegionsData[index].Selected) return;
    for (size_t i = 0; i < m_RegionsData.size(); ++i) m_RegionsData[i].Selected = i == index;
    // The cells read Selected in Fill, so the regions are handed over again after the flags have
    // moved.
    m_UIRegionList->SetDataItems(m_RegionsData);
    m_UIServerList->SetItemDatas(m_RegionsData[index].List);
}

}  // namespace game
