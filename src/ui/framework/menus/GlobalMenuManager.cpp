/*
 * Opens, closes and preloads views by name. MenuCreatorManager looks among its creators first and
 * leaves most other names to its base class. For names that neither knows, GlobalMenuManager
 * raises an event that a MenuCreator elsewhere may answer, and for opening and preloading it makes
 * a new creator if none did. A static list holds the names that PopCaches reopens.
 */
#include "ui/framework/menus/GlobalMenuManager.h"

#include "content/bundles/BundleDownloads.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "service/Hooks.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(MenuCreatorManager)
DESCRIBE_MEMBERS(GlobalMenuManager, OpenWithNameOnly)

static const QZ::Lumox::HubStart start("GlobalMenuManager", [](const QZ::Lumox::Config&) {
    FuncTemplateManager::GetHooks().openView = &OpenView;
});

// Views below the manager

void MenuCreatorManager::OnCreated() {
    Super::OnCreated();
    for (auto* creator : GetSceneObject().GetAllBelow<MenuCreator>()) AddCreator(*creator);
}

void MenuCreatorManager::OnDisabled() {
    DestroyMenus();
    Super::OnDisabled();
}

void MenuCreatorManager::DestroyMenus() {
    // Runs over a copy, so that creators can be added or removed during the calls without
    // upsetting the loop.
    for (auto& [name, creator] : Creators(creators)) {
        if (creator) creator->CloseAndDestroyMenu();
    }
}

void MenuCreatorManager::AddCreator(MenuCreator& creator) {
    creators.try_emplace(creator.GetName(), &creator);
    Ref<MenuCreator>& sameTemplate = creatorsByTemplate[creator.menuTemplateName];
    // An entry whose creator is gone or has no menu gives way to the newcomer: if A and then B are
    // added with one template and neither is loaded, B gets the entry.
    if (!sameTemplate || !sameTemplate->Menu()) sameTemplate = &creator;
}

void MenuCreatorManager::RemoveCreator(const MenuCreator& creator) {
    creators.erase(creator.GetName());
    creatorsByTemplate.erase(creator.menuTemplateName);
}

MenuCreator* MenuCreatorManager::FindCreator(const std::string& viewname) const {
    const auto found = creators.find(viewname);
    return found == creators.end() ? nullptr : found->second.Get();
}

UIController* MenuCreatorManager::GetMenu(const std::string& viewname) const {
    const MenuCreator* creator = FindCreator(viewname);
    // A creator answers for its name even while it has no menu, and then the result is null; the
    // base class is asked only about names without a creator.
    return creator ? creator->Menu() : Super::GetMenu(viewname);
}

UIController* MenuCreatorManager::GetMenuByTemplateName(const std::string& templateName) const {
    const auto found = creatorsByTemplate.find(templateName);
    return found != creatorsByTemplate.end() && found->second ? found->second->Menu() : nullptr;
}

void MenuCreatorManager::OpenMenu(const std::string& viewname, const Value& param, bool queue) {
    if (MenuCreator* creator = FindCreator(viewname)) creator->CreateMenu(param, queue);
    else Super::OpenMenu(viewname, param, queue);
}

void MenuCreatorManager::CloseMenu(const std::string& viewname) {
    // A creator's own name goes first, then a menu that the base class holds, and a template name
    // last.
    if (MenuCreator* creator = FindCreator(viewname)) return creator->CloseMenu();
    if (HasMenu(viewname)) return Super::CloseMenu(viewname);
    const auto found = creatorsByTemplate.find(viewname);
    if (found != creatorsByTemplate.end() && found->second) found->second->CloseMenu();
}

void MenuCreatorManager::PreloadMenu(const std::string& viewname) {
    if (MenuCreator* creator = FindCreator(viewname)) creator->PreloadMenu();
}

// Any view

static Global<Ref<GlobalMenuManager>> instance;
static Global<std::vector<std::string>> cachedViews(Lifetime::Account);

GlobalMenuManager* GlobalMenuManager::Instance() {
    if (!*instance) QZ::Debug::LogWarning("UIFramePopManager is not awake yet!");
    return instance->Get();
}

void GlobalMenuManager::OnCreated() {
    Super::OnCreated();
    *instance = this;
}

void GlobalMenuManager::OnDestroyed() {
    *instance = nullptr;
    cachedViews->clear();
    Super::OnDestroyed();
}

/// True if anything can be shown under this name: from a bundle, a packaged template or the class alone.
static bool IsView(const std::string& viewname) {
    // LoadAsset runs only for names that the bundles don't contain.
    return VQ::AssetManager::GetRemoteBundles().GetBundleInfoContainsAsset(viewname) ||
           LoadAsset<SceneObject>(viewname);
}

MenuCreator* GlobalMenuManager::AddCreatorFor(const std::string& viewname) {
    if (!IsView(viewname)) {
        QZ::Debug::LogWarning("GlobalMenuManager: there is no view {0}", viewname);
        return nullptr;
    }
    // The object bears the view's name, which MenuCreator::OnCreated also takes as the template
    // name when none is set. Once added, the creator is found by HasMenuCreator, so later calls
    // don't come here.
    MenuCreator& creator = SceneObject::Create(viewname, &GetSceneObject()).Add<MenuCreator>();
    AddCreator(creator);
    return &creator;
}

void GlobalMenuManager::OpenMenu(const std::string& viewname, const Value& param, bool queue) {
    if (HasMenuCreator(viewname) || HasMenu(viewname)) return Super::OpenMenu(viewname, param, queue);
    const ShowMenu request{.menuName = viewname, .menuParam = param, .queue = queue};
    // A creator that answers sets isAnswered during Raise, so it can be read right afterwards.
    EventManager::Raise(request);
    // Most views need no creator in a scene.
    if (request.isAnswered) return;
    if (MenuCreator* creator = AddCreatorFor(viewname)) creator->CreateMenu(param, queue);
}

void GlobalMenuManager::CloseMenu(const std::string& viewname) {
    if (HasMenuCreator(viewname) || HasMenu(viewname)) Super::CloseMenu(viewname);
    else EventManager::Raise(game::CloseMenu{.menuName = viewname});
}

void GlobalMenuManager::PreloadMenu(const std::string& viewname) {
    if (HasMenuCreator(viewname) || HasMenu(viewname)) return Super::PreloadMenu(viewname);
    const game::PreloadMenu request{.menuName = viewname};
    EventManager::Raise(request);
    if (request.isAnswered) return;
    if (MenuCreator* creator = AddCreatorFor(viewname)) creator->PreloadMenu();
}

void GlobalMenuManager::CloseAllOpeningUI() {
    // Creators get the call even when their view isn't open, because it also cancels an opening
    // that still waits and keeps a view that is loading hidden.
    for (auto& [name, creator] : Creators(creators)) {
        if (creator) creator->CloseMenu();
    }
    for (auto& [name, menu] : std::map(menus)) {
        if (menu && menu->IsOpen()) menu->Close();
    }
}

// Views to reopen in the main scene

void GlobalMenuManager::PushCache(const std::string& viewname) {
    if (!IsContain(viewname)) cachedViews->push_back(viewname);
}

void GlobalMenuManager::RemoveCache(const std::string& viewname) {
    std::erase(*cachedViews, viewname);
}

bool GlobalMenuManager::IsContain(const std::string& viewname) {
    return std::ranges::find(*cachedViews, viewname) != cachedViews->end();
}

void GlobalMenuManager::PopCaches() {
    // The list is emptied before the first view opens, so names that are cached meanwhile stay for
    // the next time.
    for (const std::string& viewname : std::exchange(*cachedViews, {})) {
        // Without a manager, the event can still reach a creator that listens.
        if (*instance) (*instance)->OpenMenu(viewname, {}, true);
        else EventManager::Raise(ShowMenu{.menuName = viewname, .queue = true});
    }
}

void OpenView(const std::string& viewname, const Value& param) {
    if (auto* menus = GlobalMenuManager::Instance()) menus->Open(viewname, param);
}

}  // namespace game
