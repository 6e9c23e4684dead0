#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"
#include "ui/framework/stack/UIController.h"

#include <string>

namespace game {

struct ShowMenu;
struct CloseMenu;
struct PreloadMenu;

/// Loads a view when it is first opened. The view can be opened by the creator's object name or by the name of its
/// template.
class MenuCreator : public Component {
    DESCRIBE(MenuCreator, Component)
public:
    /// Gets the view's object, or null when it couldn't be loaded.
    using OnReady = QZ::Action<SceneObject*>;

    /// Its object's name, when a template says nothing else.
    std::string menuTemplateName;
    /// Where the view is placed: its own object, or another one.
    Ref<SceneObject> parentTransform;
    /// So many seconds after the creator is shown the view is loaded in advance; 0 for not before it is opened.
    float preloadDelay = 0;

    /// Null while it isn't loaded; a view need not be a screen.
    SceneObject* MenuObject() const { return menuObject.Get(); }
    UIController* Menu() const { return menu.Get(); }
    bool Ready() const { return menuObject && !isLoading; }
    /// What the view was last opened with.
    const Value& Param() const { return mParam; }
    bool Queue() const { return mQueue; }

    /// Opens the view or, with queue, lets it wait for the screens before it. Of several calls while it is loaded, the
    /// last one counts.
    void CreateMenu(const Value& param = {}, bool queue = false, const OnReady& ready = {});
    void PreloadMenu();
    /// Hides the view, ready for the next time.
    void CloseMenu();
    void CloseAndDestroyMenu();
    void DestroyMenu();

    void OnCreated() override;
    void OnEnabled() override { TryPreloadMenu(); }
    void OnStarted() override;
    void OnDisabled() override { preloading.Stop(); }
    void OnDestroyed() override { CloseAndDestroyMenu(); }

protected:
    /// For creators that know better when a view will be needed.
    virtual void TryPreloadMenu();

private:
    bool IsNamed(const std::string& name) const { return name == GetName() || name == menuTemplateName; }
    void OnShowMenuListener(const ShowMenu& event);
    void OnCloseMenuListener(const game::CloseMenu& event);
    void OnPreloadMenuListener(const game::PreloadMenu& event);

    Task OpenWhenLeft(Value param, bool queue);
    void CancelOpening();
    void Load();
    void OnAssetReady(std::string assetname, SceneObject* go, bool successed);
    void Place(SceneObject& view);
    void ShowView();
    void HideView();
    void ReleaseAssets();
    void DestroyMenuHandler(UIController& ui);

    Value mParam;
    bool mQueue = false;
    /// True if the view should be shown as soon as it is loaded.
    bool mShow = false;
    bool isLoading = false;
    /// This creator holds the template's assets. It must release them even if the view was destroyed by others.
    bool hasAssets = false;
    Ref<SceneObject> menuObject;
    Ref<UIController> menu;
    OnReady onReady;
    /// Waits until the former view has left.
    TaskHandle opening;
    /// Waits for the time to load the view in advance.
    TaskHandle preloading;
};

}  // namespace game
