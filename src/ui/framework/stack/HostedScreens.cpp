/*
 * Puts up the loading, waiting and fade screens and the question dialog, and places the UI helper
 * once it has been downloaded. The loading and waiting screens share one path: Host brings the
 * screen up and notes the time, MayHide puts off a hide that comes too early, and Close takes the
 * screen down and calls EnstackQueue. The isUp flag says whether a screen is still wanted, which
 * differs from being on the stack while a fade runs.
 */
#include "content/bundles/AssetManager.h"
#include "content/bundles/BundleDownloads.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/screens/FadeScreenUIController.h"
#include "ui/framework/screens/LoadingLogic.h"
#include "ui/framework/screens/WaittingLogic.h"
#include "ui/framework/stack/DialogFactory.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>
#include <limits>

/// The screens that the stack shows by itself: those that hide the game while it loads or waits, and the dialog.
namespace game {

using namespace QZ;

// Null until a DialogFactory is constructed; a later factory replaces the function. GetDialog
// calls it unchecked, so a factory must exist before the first dialog is shown.
static UICustomDialogue& (*getDialog)() = nullptr;

DialogFactory::DialogFactory(UICustomDialogue& (*make)()) {
    getDialog = make;
}

UICustomDialogue& UIStack::GetDialog() {
    return getDialog();
}

void UIStack::ShowDialog(UICustomeDialogueOption option) {
    GetDialog().Show(std::move(option));
}

bool UIStack::IsAsking() const {
    return std::ranges::any_of(backStack, [](const Screen& screen) {
        const IStackableUI* ui = screen->stackable.Get();
        return dynamic_cast<const UICustomDialogue*>(ui) || dynamic_cast<const MessageDialog*>(ui);
    });
}

// Returns false if the helper is absent or inactive. The sound has stopped by then, but hosted is
// unchanged, so callers must not go on to use its screen.
bool UIStack::Host(HostedScreen& hosted, const std::string& path, std::string_view caller) {
    CorvaneAudio::StopMusic();
    CorvaneAudio::StopAmbience();
    auto* ui = UIHierarchyHelper::Instance();
    if (!ui || !ui->GetSceneObject().IsActiveInTree()) {
        Debug::LogWarning("{0}: UIHierarchyHelper is {1}", caller, ui ? "disabled" : "null");
        return false;
    }
    ClearEnstackQueue();
    if (hosted.screen && IsStacked(*hosted.screen)) {
        MoveToTop(*hosted.screen);
    } else {
        // The hide methods return at once while this is false, so a call during the load or the
        // pops can't close a half-opened screen.
        hosted.isUp = false;
        hosted.screen = ui->LoadAndPlace(path, eUIType::None, {}, true)->Get<IStackableUI>();
        const auto isStaying = [&] { return !backStack.empty() && !Top().CanAutoBackstack(); };
        // Pops from the top until the stack is empty or a screen that allows CanAutoBackstack is
        // reached; whatever lies below that one stays.
        if (isStaying() && !transition) Top().OnBlur();
        while (isStaying()) Pop(true);
        Open(*hosted.screen);
    }
    // Set again even if the screen was already stacked. That restarts the minimum time and makes
    // the hides still waiting in MayHide void.
    hosted.startTime = GetClock().time;
    hosted.isUp = true;
    return true;
}

// Keeps a hosted screen up for at least 1 second. If it was shown at 10.0 and the hide comes at
// 10.4, this returns false and calls hide 0.6 seconds later. If Host has run again by then,
// startTime differs and the old request is dropped.
bool UIStack::MayHide(const HostedScreen& hosted, void (UIStack::*hide)()) {
    constexpr double kMinTime = 1;
    const double remaining = hosted.startTime + kMinTime - GetClock().time;
    if (remaining <= 0) return true;
    StartTask([this, &hosted, hide, remaining, startTime = hosted.startTime]() -> Task {
        co_await Seconds(static_cast<float>(remaining));
        if (hosted.startTime == startTime) (this->*hide)();
    });
    return false;
}

void UIStack::Close(HostedScreen& hosted) {
    if (hosted.screen) Close(*hosted.screen);
    hosted.screen = nullptr;
    EnstackQueue();
}

// The helper

TaskHandle UIStack::LoadUIHelper() {
    const auto& bundles = VQ::AssetManager::GetRemoteBundles();
    // With a callback the bundle stays open.
    if (bundles.GetBundleInfo("GeneralAssets"))
        VQ::AssetManager::CreateAssetBundle("GeneralAssets", [](const std::string&, Bundle*, bool) {});
    if (!bundles.GetBundleInfoContainsAsset("UIHelperPrefab")) return {};
    return VQ::AssetManager::GetAsset<SceneObject>("UIHelperPrefab", {this, &UIStack::DownloadResult},
                                                   {.skipUnload = true});
}

void UIStack::DownloadResult(std::string assetname, SceneObject* go, bool bSuccessed) {
    Debug::Log("[Asset]DownloadResult: assetname = {0}, bSuccessed = {1}", assetname, bSuccessed);
    if (!bSuccessed) return Debug::LogError("{0} Load Failed!", assetname);
    auto* ui = UIHierarchyHelper::Instance();
    if (!ui) return;
    ui->Place(*go, eUIType::None);
    ui->SetBlockPanel(false);
}

// The loading screen

static LoadingLogic& GetLoadingLogic(const Ref<IStackableUI>& screen) {
    // The cast to a reference throws std::bad_cast for a screen of another type, and the Ref must
    // not be null.
    return dynamic_cast<LoadingLogic&>(*screen);
}

void UIStack::ShowLoadingScreen(const Action<>& onReady, bool showSplash, bool showDownloading, bool showBlock) {
    if (!Host(loading, loadingScreenTemplatePath, "ShowLoadingScreen")) return;
    LoadingLogic& screen = GetLoadingLogic(loading.screen);
    screen.SetLoadingScreen(showSplash, showDownloading, showBlock);
    // The callback runs now or waits in the screen's onReady. If Host failed above, it is neither
    // called nor kept.
    if (screen.IsWarmedUp()) onReady();
    else screen.onReady.Add(onReady);
}

void UIStack::HideLoadingScreen(bool fade) {
    if (!loading.isUp) return;
    if (loading.screen) GetLoadingLogic(loading.screen).Fade = fade;
    if (!MayHide(loading, &UIStack::HideLoadingScreenWithFade)) return;
    // Cleared before the task starts, because CloseLoadingScreen takes a set flag as the sign that
    // Host has shown the screen again.
    loading.isUp = false;
    StartTask(CloseLoadingScreen(fade));
}

/// The views that the player comes to from the loading screen. They come in behind the fade.
static bool IsMainView(const Ref<IStackableUI>& ui) {
    const auto* screen = dynamic_cast<const Object*>(ui.Get());
    if (!screen) return false;
    const std::string name = screen->GetLogName();
    return name.find("MainMenu") != name.npos || name.find("CombatHud") != name.npos ||
           name.find("CombatTreeHud") != name.npos;
}

Task UIStack::CloseLoadingScreen(bool fade) {
    // Any other view at the front of the queue comes in without a fade.
    if (fade && (queue.empty() || IsMainView(queue.front()))) co_await ShowFadeScreen();
    // The loading screen may have been shown again during the fade.
    if (!loading.isUp) Close(loading);
}

void UIStack::ShowSplashScreen() {
    GetLoadingLogic(loading.screen).SetLoadingScreen(true, true, false);
}

Task UIStack::ShowWarningScreen() {
    if (!Host(loading, loadingScreenTemplatePath, "ShowLoadingScreen")) co_return;
    LoadingLogic& screen = GetLoadingLogic(loading.screen);
    co_await screen.StartTask(screen.ShowWarningScreen());
}

Task UIStack::ShowUpdateAskScreen() {
    LoadingLogic& screen = GetLoadingLogic(loading.screen);
    co_await screen.StartTask(screen.ShowUpdateAskScreen());
}

// The waiting screen

void UIStack::ShowWaittingScreen(const Value& payload, const Action<>& onReady) {
    if (!Host(waitting, waittingScreenTemplatePath, "ShowWaittingScreen")) return;
    dynamic_cast<WaittingLogic&>(*waitting.screen).SetWaittingScreen(payload);
    onReady();
}

void UIStack::HideWaittingScreen() {
    // Hands itself to MayHide, so a call that comes too early is repeated in full later; isUp
    // stays true until then.
    if (!waitting.isUp || !MayHide(waitting, &UIStack::HideWaittingScreen)) return;
    waitting.isUp = false;
    Close(waitting);
}

void UIStack::OnCombatviewLoaded() {
    if (waitting.isUp && waitting.screen) dynamic_cast<WaittingLogic&>(*waitting.screen).OnCombatViewLoaded();
}

// The fade screen

Task UIStack::ShowFadeScreen() {
    constexpr int kAboveAll = 100;
    SceneObject& object = Clone(*fadeScreenTemplate, &GetSceneObject());
    Panel& panel = *object.Get<Panel>();
    panel.renderQueueMode = RenderQueueMode::Explicit;
    // On an empty stack the highest values are 3010 and 10, so the fade gets render queue 3110 and
    // sorting order 110.
    panel.startingRenderQueue = layers.GetHighestRenderQueue() + kAboveAll;
    panel.sortingOrder = layers.GetHighestSortingOrder() + kAboveAll;
    panel.depth = std::numeric_limits<int>::max();
    auto& screen = *object.Get<FadeScreenUIController>();
    co_await screen.StartTask(screen.FadeOut());
}

}  // namespace game
