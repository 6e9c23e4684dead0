#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/SceneObject.h"
#include "ui/framework/stack/StackLayers.h"

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace game {

class UICustomDialogue;
struct UICustomeDialogueOption;

/// The one stack of all open screens. A screen that is opened comes over those that are there: the one below loses the
/// focus, a full-screen one hides all others, and one that wants it is set off by a dimmed background. What can't be
/// shown yet waits in a queue.
///
/// Screens come and go over several frames, each by its own tasks (see IStackableUI), and several may do so at once.
/// Only the last of them decides who gets the focus.
class UIStack : public Component {
    DESCRIBE(UIStack, Component)
public:
    /// Null before there is one.
    static UIStack* Instance();
    /// True if the stack exists and is active.
    static bool IsReady();

    /// Opens a screen, or brings it to the top.
    static void Open(IStackableUI& ui);
    /// The same at a panel depth of its own, whatever lies there. A negative depth means the next free one.
    static void Open(IStackableUI& ui, int depth);
    /// Opens it when neither a full-screen screen nor another one from the queue is open.
    static void Queue(IStackableUI& ui);
    static void Close(IStackableUI& ui);
    /// Takes it off the stack and out of the queue.
    static void Forget(IStackableUI& ui);

    /// An effect in an object of its own, which is drawn over all open screens.
    static SceneObject& AddVFX(SceneObject& parent, const SceneObject& vfxTemplate);
    static SceneObject& AddVFXEX(const SceneObject& vfxTemplate, const Vec3& worldPosition);
    void PushVFX(SceneObject& vfx);

    /// A screen has come on the stack, or the top one has left it.
    Delegate<void(IStackableUI&)> onEnstack;
    Delegate<void(IStackableUI&)> onBackstack;

    /// Only stored for other code: the stack itself ignores it.
    bool IsLocked = false;

    /// A panel with a BoxCollider and a widget below it, which a TweenAlpha fades to how much it dims.
    Ref<SceneObject> inputBlockerTemplate;
    Ref<SceneObject> fadeScreenTemplate;
    std::string loadingScreenTemplatePath;
    std::string waittingScreenTemplatePath;

    void EnStack(IStackableUI& stackable, bool queued, std::optional<int> manualDepth = {});
    /// Closes the top screen.
    void BackStack() { Pop(false); }
    void Destack(IStackableUI& ui);
    void Dequeue(IStackableUI& ui);
    /// Opens all screens of the queue.
    void EnstackQueue();
    /// Destroys all screens of the queue.
    void ClearEnstackQueue();
    /// Closes all screens above it.
    void MoveToTop(IStackableUI& ui);
    /// Closes the screens that the back key may close, from the top down to the first other one; or all of them.
    void ExitStack(bool forceClose);
    /// Called during ExitStack, stops it from closing further screens.
    void InterruptExitStack() { interruptExitStack = true; }

    /// Asks the player whether to quit the game. The callback gets the answer.
    void OnExiting(const QZ::Action<bool>& result);
    /// Ends the program, or lets the back key ask again.
    void ExitingResult(bool quit);

    bool IsStacked(const IStackableUI& ui) const { return Find(ui) != nullptr; }
    bool IsQueued(const IStackableUI& ui) const;
    /// It was closed, and what takes it away isn't over yet.
    bool IsLeaving(const IStackableUI& ui) const;
    bool IsTop(const IStackableUI& ui) const { return !backStack.empty() && backStack.back()->stackable == &ui; }
    bool IsUIFullScreenOpened() const { return isFullScreenOpened; }
    /// Fingers don't reach the world.
    bool IsUIBlockingScreen() const { return isFullScreenOpened || isInputBlockerVisible; }

    /// The object that dims the screens behind this one, or null.
    SceneObject* GetPanelBlocker(const IStackableUI& ui) const;
    /// The highest sorting order in the screen, to place something above it; 0 if the screen isn't open.
    int GetTopSortingOrder(const IStackableUI& ui) const;
    /// Fades in the containers of UIHierarchyHelper that were hidden only for a while.
    void RevertContainers(float fadeTime);

    // The screens that hide the game while it isn't ready. Each stays for a second at least, and what wants to open
    // meanwhile comes when it goes. See LoadingLogic and WaittingLogic.

    /// Calls back when the screen is visible. Does nothing without a UI.
    void ShowLoadingScreen(const QZ::Action<>& onReady, bool showSplash, bool showDownloading, bool showBlock);
    void HideLoadingScreen(bool fade);
    bool IsLoadingScreenUp() const { return loading.isUp; }
    void ShowSplashScreen();
    /// Ends when the player has had time to read it.
    Task ShowWarningScreen();
    /// Ends when the player agrees to a download.
    Task ShowUpdateAskScreen();

    /// For a fight with somebody whose game may still load.
    void ShowWaittingScreen(const Value& payload, const QZ::Action<>& onReady);
    void HideWaittingScreen();
    bool IsWaittingScreenUp() const { return waitting.isUp; }
    void OnCombatviewLoaded();

    /// Ends when the screen is dark. It fades in again by itself.
    Task ShowFadeScreen();
    /// The dialog for questions and errors.
    UICustomDialogue& GetDialog();
    void ShowDialog(UICustomeDialogueOption option);
    /// True while that dialog or a MessageDialog is open.
    bool IsAsking() const;

    /// Loads the parts of the UI that come in bundles, if there are any: a helper object, and the assets that many
    /// views share.
    TaskHandle LoadUIHelper();

    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    /// A screen that the stack itself shows and hides.
    struct HostedScreen {
        Ref<IStackableUI> screen;
        double startTime = 0;
        bool isUp = false;
    };
    bool Host(HostedScreen& hosted, const std::string& path, std::string_view caller);
    /// False while it must stay; then it is hidden later, unless it is shown again.
    bool MayHide(const HostedScreen& hosted, void (UIStack::*hide)());
    void HideLoadingScreenWithFade() { HideLoadingScreen(true); }
    Task CloseLoadingScreen(bool fade);
    void DownloadResult(std::string assetname, SceneObject* go, bool bSuccessed);
    void Close(HostedScreen& hosted);

    using Screen = std::shared_ptr<StackedScreen>;

    Screen Find(const IStackableUI& ui) const;
    IStackableUI& Top() const { return *backStack.back()->stackable; }
    bool CanDisplayNextOnQueue() const { return !isFullScreenOpened && !displayedFromQueue; }
    void ShowNextOnQueue();
    void RaiseScreensOverHud();

    void Push(IStackableUI& ui, std::optional<int> depth);
    void Pop(bool isExiting);
    void Remove(IStackableUI& ui);
    Task FinishPush(Screen screen);
    Task FinishPop(Ref<IStackableUI> ui, int ticket, bool isExiting);
    Task TakeAway(Ref<IStackableUI> ui);
    void FocusTop();

    SceneObject& AddInputBlocker(IStackableUI& ui);
    void RemoveInputBlocker(const StackedScreen& screen);
    void UpdateCovers();

    void OnBackKey();
    IStackableUI* FindTopBelowSpinner() const;
    void ConfirmExit();
    void FillInHooks();

    /// The top comes last.
    std::vector<Screen> backStack;
    StackLayers layers;
    std::deque<Ref<IStackableUI>> queue;
    /// The open screen that the others in the queue wait for.
    Ref<IStackableUI> displayedFromQueue;
    std::vector<Ref<IStackableUI>> leaving;

    HostedScreen loading;
    HostedScreen waitting;

    /// The ticket of the last push or pop while its screen still comes or goes, else 0.
    int transition = 0;
    int lastTicket = 0;

    bool isFullScreenOpened = false;
    bool isInputBlockerVisible = false;
    bool interruptExitStack = false;
    bool isConfirmingExit = false;
    bool isTyping = false;
};

}  // namespace game
