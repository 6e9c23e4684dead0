#pragma once

#include "ui/framework/menus/MenuCreator.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

/// A MenuManager that also knows views which aren't loaded yet, by the creators below its object.
class MenuCreatorManager : public MenuManager {
    DESCRIBE(MenuCreatorManager, MenuManager)
public:
    /// A name that is taken stays with the creator that has it; that of a template only if its view is loaded.
    void AddCreator(MenuCreator& creator);
    void RemoveCreator(const MenuCreator& creator);
    bool HasMenuCreator(const std::string& viewname) const { return FindCreator(viewname); }

    using MenuManager::GetMenu;
    UIController* GetMenu(const std::string& viewname) const override;
    UIController* GetMenuByTemplateName(const std::string& templateName) const;
    void OpenMenu(const std::string& viewname, const Value& param = {}, bool queue = false) override;
    void CloseMenu(const std::string& viewname) override;
    virtual void PreloadMenu(const std::string& viewname);
    /// Destroys all views that creators have loaded.
    void DestroyMenus();

    void OnCreated() override;
    void OnDisabled() override;

protected:
    using Creators = std::map<std::string, Ref<MenuCreator>>;

    MenuCreator* FindCreator(const std::string& viewname) const;
    Creators creators;
    Creators creatorsByTemplate;
};

/// Opens any view of the game by its name. Each is loaded at its first use, or scaffolded when it has no template yet:
///
///     GlobalMenuManager::Instance()->Open("MailBoxView", mailId);
class GlobalMenuManager : public MenuCreatorManager {
    DESCRIBE(GlobalMenuManager, MenuCreatorManager)
public:
    /// Null, and a warning, before there is a UI.
    static GlobalMenuManager* Instance();

    void Open(const std::string& viewname, const Value& param = {}, bool queue = false) {
        OpenMenu(viewname, param, queue);
    }
    /// For templates.
    void OpenWithNameOnly(const std::string& viewname) { OpenMenu(viewname); }
    void OpenMenu(const std::string& viewname, const Value& param = {}, bool queue = false) override;
    void CloseMenu(const std::string& viewname) override;
    void PreloadMenu(const std::string& viewname) override;
    void CloseAllOpeningUI();

    // Views that should be there again when the player comes back to the main scene. Each is kept once.

    static void PushCache(const std::string& viewname);
    static void RemoveCache(const std::string& viewname);
    static bool IsContain(const std::string& viewname);
    /// Opens them one after the other, and forgets them.
    static void PopCaches();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    MenuCreator* AddCreatorFor(const std::string& viewname);
};

/// Opens a view by its name; does nothing before there is a UI.
void OpenView(const std::string& viewname, const Value& param = {});

}  // namespace game
