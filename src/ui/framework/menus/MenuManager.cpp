/*
 * Keeps a map from object names to the screens below one object and opens or closes them on
 * request. OnCreated fills the map and hides what it finds; events are heard only while the
 * component is enabled. Events and direct calls meet in OpenMenu and CloseMenu, which ignore a
 * name without a screen.
 */
#include "ui/framework/menus/MenuManager.h"

#include "engine/base/Describe.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "ui/common/messages/Notices.h"

namespace game {

DESCRIBE_MEMBERS(MenuManager, m_hudMenu)

void MenuManager::OnCreated() {
    for (auto* menu : GetSceneObject().GetAllBelow<UIController>(Search::All)) {
        menu->Show(false);
        AddMenu(*menu);
        if (!m_hudMenu) m_hudMenu = menu;
    }
}

void MenuManager::OnEnabled() {
    EventManager::AddListener(this, &MenuManager::OnShowMenuListener);
    EventManager::AddListener(this, &MenuManager::OnCloseMenuListener);
}

void MenuManager::OnDisabled() {
    EventManager::RemoveListener(this, &MenuManager::OnShowMenuListener);
    EventManager::RemoveListener(this, &MenuManager::OnCloseMenuListener);
    // Closing a screen may run code that changes menus, so the loop goes over a copy whose
    // iterators stay valid.
    for (auto& [name, menu] : std::map(menus)) {
        if (menu) menu->Close();
    }
}

UIController* MenuManager::GetMenu(const std::string& name) const {
    const auto found = menus.find(name);
    return found == menus.end() ? nullptr : found->second.Get();
}

void MenuManager::OpenMenu(const std::string& name, const Value& param, bool queue) {
    // The qualified call passes by overrides of GetMenu: only screens in this map are opened here.
    UIController* menu = MenuManager::GetMenu(name);
    if (!menu) return;
    menu->SetMenuData(param);
    if (queue) menu->Queue();
    else menu->Open();
}

void MenuManager::CloseMenu(const std::string& name) {
    if (UIController* menu = MenuManager::GetMenu(name)) menu->Close();
}

void MenuManager::OpenHud(const Value& param) {
    if (m_hudMenu) OpenMenu(m_hudMenu->GetName(), param);
}

void MenuManager::CloseHud() {
    if (m_hudMenu) CloseMenu(m_hudMenu->GetName());
}

void MenuManager::OnShowMenuListener(const ShowMenu& event) {
    const bool isHud = event.menuName == GetName();
    if (!isHud && !HasMenu(event.menuName)) return;
    // Tells whoever raised the event that it was taken. For a name unknown here the event stays
    // untouched.
    event.isAnswered = true;
    if (isHud) OpenHud(event.menuParam);
    else OpenMenu(event.menuName, event.menuParam, event.queue);
}

void MenuManager::OnCloseMenuListener(const game::CloseMenu& event) {
    if (event.menuName == GetName()) CloseHud();
    else if (HasMenu(event.menuName)) CloseMenu(event.menuName);
}

void MenuManager::ShowMessage(const std::string& title, const std::string& content) {
    ShowAlert(content, {}, {.title = title});
}

}  // namespace game
