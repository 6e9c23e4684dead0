/*
 * Loads one view by its template name, places it and shows or hides it, on direct calls or on
 * events. Loading finishes later: CreateMenu and PreloadMenu note in mShow whether the view is
 * wanted, and OnAssetReady acts on that. DestroyMenu resets the state, and by clearing isLoading
 * it makes a load under way drop its result. A view without a UIController is switched on and off
 * as an object instead.
 */
#include "ui/framework/menus/MenuCreator.h"

#include "content/bundles/AssetManager.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MenuCreator, menuTemplateName, parentTransform, preloadDelay)

void MenuCreator::OnCreated() {
    if (menuTemplateName.empty()) menuTemplateName = GetName();
    if (!parentTransform) parentTransform = &GetSceneObject();
}

// Events

void MenuCreator::OnStarted() {
    EventManager::AddListener(this, &MenuCreator::OnShowMenuListener);
    EventManager::AddListener(this, &MenuCreator::OnCloseMenuListener);
    EventManager::AddListener(this, &MenuCreator::OnPreloadMenuListener);
}

void MenuCreator::OnShowMenuListener(const ShowMenu& event) {
    if (!IsNamed(event.menuName)) return;
    // Tells GlobalMenuManager that it needn't make a creator of its own.
    event.isAnswered = true;
    CreateMenu(event.menuParam, event.queue);
}

void MenuCreator::OnCloseMenuListener(const game::CloseMenu& event) {
    if (IsNamed(event.menuName)) CloseMenu();
}

void MenuCreator::OnPreloadMenuListener(const game::PreloadMenu& event) {
    if (!IsNamed(event.menuName)) return;
    event.isAnswered = true;
    PreloadMenu();
}

// Loading

void MenuCreator::TryPreloadMenu() {
    if (preloadDelay <= 0 || menuObject || isLoading) return;
    preloading = StartTask([this]() -> Task {
        co_await Seconds(preloadDelay);
        // PreloadMenu checks the state again, since the view may have been requested during the
        // delay.
        PreloadMenu();
    });
}

void MenuCreator::PreloadMenu() {
    if (menuObject || isLoading) return;
    // The view will arrive hidden, unless CreateMenu sets this while it loads.
    mShow = false;
    Load();
}

void MenuCreator::Load() {
    // A view that was destroyed without DestroyMenu leaves hasAssets set; that hold is given back
    // before a new one is taken.
    ReleaseAssets();
    isLoading = true;
    // With this parent, nothing is created if the MenuCreator is gone by then. OnAssetReady moves the view to its
    // place.
    VQ::AssetManager::GetAsset<SceneObject>(menuTemplateName, {this, &MenuCreator::OnAssetReady},
                                            {.skipUnload = true, .parent = &GetSceneObject(), .isParentNeed = true});
}

void MenuCreator::OnAssetReady(std::string assetname, SceneObject* go, bool successed) {
    const bool isWanted = std::exchange(isLoading, false);
    if (!successed) {
        Debug::LogError("MenuCreater.OnAssetReady: load {0} failed", assetname);
    } else if (isWanted) {
        Place(*go);
        if (mShow) ShowView();
        else HideView();
    } else {
        // The view was given up during the load, so it and its assets are released at once.
        Destroy(go);
        VQ::AssetManager::UnloadAsset(assetname, false);
    }
    // The callbacks are taken out before they run, so each is called once, and one that asks for
    // the menu again joins a new list.
    std::exchange(onReady, {})(menuObject.Get());
}

void MenuCreator::ReleaseAssets() {
    if (std::exchange(hasAssets, false)) VQ::AssetManager::UnloadAsset(menuTemplateName, false);
}

void MenuCreator::Place(SceneObject& view) {
    hasAssets = true;
    view.SetParent(parentTransform ? parentTransform.Get() : GetSceneObject().GetParent());
    view.SetPosition(Vec3(0));
    view.SetRotation(Quat(1, 0, 0, 0));
    view.SetLocalScale(Vec3(1));
    menuObject = &view;
    menu = view.Get<UIController>();
    if (menu) menu->destroyHandler = {this, &MenuCreator::DestroyMenuHandler};
}

// Showing and hiding

void MenuCreator::CreateMenu(const Value& param, bool queue, const OnReady& ready) {
    onReady.Add(ready);
    // A new request replaces one that waits for the view to leave, but the callbacks of both are
    // kept.
    opening.Stop();
    if (menu && menu->IsLeaving()) {
        opening = StartTask(OpenWhenLeft(param, queue));
        return;
    }
    // During a load these are only overwritten: a call with 1 and then one with 2 show the view
    // once, with 2, and both callbacks run.
    mParam = param;
    mQueue = queue;
    mShow = true;
    // A doomed view still exists but is about to go, so it is loaded anew.
    if (menuObject && !menuObject->IsDoomed()) {
        ShowView();
        std::exchange(onReady, {})(menuObject.Get());
    } else if (isLoading) {
        Debug::LogWarning("CreateMenuWithParam: menu {0} is loading", menuTemplateName);
    } else {
        Load();
    }
}

/// Waits until the view has left, since many destroy themselves then and must be loaded again.
Task MenuCreator::OpenWhenLeft(Value param, bool queue) {
    while (menu && menu->IsLeaving()) co_await NextFrame();
    CreateMenu(param, queue);
}

void MenuCreator::CancelOpening() {
    if (!opening.IsRunning()) return;
    opening.Stop();
    // Those who waited get null, as the opening they asked for won't happen.
    std::exchange(onReady, {})(nullptr);
}

void MenuCreator::ShowView() {
    if (menu) {
        menu->SetMenuData(mParam);
        // Queuing needs a controller; a view without one is shown at once.
        if (mQueue) menu->Queue();
        else menu->Open();
    } else {
        menuObject->SetActive(true);
        menuObject->Broadcast("SetMenuData", mParam);
    }
}

void MenuCreator::HideView() {
    if (menu) menu->Close();
    else if (menuObject) menuObject->SetActive(false);
}

void MenuCreator::CloseMenu() {
    CancelOpening();
    if (!menu || !menu->IsLeaving()) HideView();
    // A view that is still loading then stays hidden when it arrives.
    mShow = false;
}

void MenuCreator::CloseAndDestroyMenu() {
    CancelOpening();
    if (menu && menu->IsOpen()) menu->Close();
    // If closing has already led here through DestroyMenuHandler, there is no view left and this
    // only resets the state again.
    DestroyMenu();
}

void MenuCreator::DestroyMenuHandler(UIController& ui) {
    if (menu == &ui) return DestroyMenu();
    Debug::LogError("DestroyMenuHandler: invalid ui = {0} != {1}", ui.GetName(), menu ? menu->GetName() : "");
}

void MenuCreator::DestroyMenu() {
    preloading.Stop();
    if (menuObject) {
        // Cleared first, so that the destruction can't call DestroyMenuHandler and come back here.
        if (menu) menu->destroyHandler.Clear();
        Destroy(menuObject.Get());
    }
    ReleaseAssets();
    menuObject = nullptr;
    menu = nullptr;
    mParam = {};
    mQueue = mShow = isLoading = false;
}

}  // namespace game
