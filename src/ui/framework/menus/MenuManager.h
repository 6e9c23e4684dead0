#pragma once

#include "content/texts/Localizer.h"
#include "engine/base/Value.h"
#include "ui/framework/stack/UIController.h"

#include <map>
#include <string>

namespace game {

struct ShowMenu;
struct CloseMenu;

/// Opens the screens below its object by their names, directly or for the event ShowMenu. Its own name opens its HUD.
class MenuManager : public Component {
    DESCRIBE(MenuManager, Component)
public:
    /// The first of its screens, when a template names none.
    Ref<UIController> m_hudMenu;

    /// A name that is taken stays with the screen that has it.
    void AddMenu(UIController& menu) { menus.try_emplace(menu.GetName(), &menu); }
    void RemoveMenu(const UIController& menu) { menus.erase(menu.GetName()); }
    bool HasMenu(const std::string& name) const { return menus.contains(name); }

    /// Null when there is none of this name, or it isn't loaded yet.
    virtual UIController* GetMenu(const std::string& name) const;
    /// Throws when the screen is of another class.
    template <class T>
    T* GetMenu(const std::string& name) const {
        UIController* menu = GetMenu(name);
        return menu ? &dynamic_cast<T&>(*menu) : nullptr;
    }
    virtual void OpenMenu(const std::string& name, const Value& param = {}, bool queue = false);
    virtual void CloseMenu(const std::string& name);
    virtual void OpenHud(const Value& param = {});
    virtual void CloseHud();

    // Messages with an OK button, from the ids of their texts and what fills the places in these.

    template <class... Arguments>
    static void Warning(const std::string& contentFormat, const Arguments&... args) {
        WarningAlert("ID_DIALOG_TITLE_WARNING", contentFormat, args...);
    }
    template <class... Arguments>
    static void WarningAlert(const std::string& titleFormat, const std::string& contentFormat,
                             const Arguments&... args) {
        ShowMessage(QZ::Localizer::Format(titleFormat, args...), QZ::Localizer::Format(contentFormat, args...));
    }
    /// Without a title.
    template <class... Arguments>
    static void Alert(const std::string& contentFormat, const Arguments&... args) {
        ShowMessage("", QZ::Localizer::Format(contentFormat, args...));
    }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    std::map<std::string, Ref<UIController>> menus;

private:
    static void ShowMessage(const std::string& title, const std::string& content);
    void OnShowMenuListener(const ShowMenu& event);
    void OnCloseMenuListener(const game::CloseMenu& event);
};

}  // namespace game
