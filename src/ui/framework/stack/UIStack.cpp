#include "ui/framework/stack/UIStack.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "core/util/ObjectTrees.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/events/EventCamera.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/window/Program.h"
#include "shell/boot/GameScreens.h"
#include "shell/hierarchy/ScreenStack.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/stack/IBackKeyHandler.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/framework/view3d/UILayeredFX.h"

#include <algorithm>
#include <ranges>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIStack, inputBlockerTemplate, fadeScreenTemplate, loadingScreenTemplatePath,
                 waittingScreenTemplatePath)

static Global<Ref<UIStack>> instance;

UIStack* UIStack::Instance() {
    return instance->Get();
}

bool UIStack::IsReady() {
    return *instance && (*instance)->GetSceneObject().IsActiveInTree();
}

void UIStack::OnCreated() {
    if (*instance) return;
    *instance = this;
    FillInHooks();
}

void UIStack::FillInHooks() {
    const auto with = [this](void (*use)(IStackableUI&)) {
        return Delegate<void(SceneObject&)>(this, [use](SceneObject& object) {
            if (auto* ui = object.Get<IStackableUI>()) use(*ui);
        });
    };
    ScreenStackHooks& hooks = GetScreenStackHooks();
    hooks.isLoading = {this, [this] { return loading.isUp || waitting.isUp; }};
    hooks.isBlocking = {this, &UIStack::IsUIBlockingScreen};
    hooks.enstacksOnCreate = [](SceneObject& object) {
        const auto* ui = object.Get<IStackableUI>();
        return ui && ui->EnstackOnCreate();
    };
    hooks.open = with([](IStackableUI& ui) { Open(ui); });
    hooks.queue = with(&UIStack::Queue);
    hooks.close = with(&UIStack::Close);
    hooks.clearQueue = {this, &UIStack::ClearEnstackQueue};
    hooks.exit = {this, [this] { ExitStack(true); }};
}

static std::string DisplayName(const IStackableUI& ui) {
    const auto* object = dynamic_cast<const Object*>(&ui);
    return object ? object->GetLogName() : "a screen";
}

/// Destroyed screens live to the end of the frame.
static bool IsAlive(const Ref<IStackableUI>& ui) {
    const auto* component = dynamic_cast<const Component*>(ui.Get());
    return ui && (!component || !component->GetSceneObject().IsDoomed());
}

namespace {

/// Takes a screen off the stack when its object is destroyed, whatever its own class does then.
class StackPlace : public Component {
    DESCRIBE(StackPlace, Component)
public:
    void OnDestroyed() override {
        if (auto* ui = GetSceneObject().Get<IStackableUI>(); ui && UIStack::Instance()) UIStack::Forget(*ui);
    }
};
DESCRIBE_MEMBERS(StackPlace)

}  // namespace

// Opening and closing

void UIStack::Open(IStackableUI& ui) {
    UIStack& stack = **instance;
    if (stack.IsTop(ui)) return Debug::Log("UIStack.Open: {0} is already opened", DisplayName(ui));
    if (stack.IsStacked(ui)) return stack.MoveToTop(ui);
    stack.Dequeue(ui);
    stack.EnStack(ui, false);
}

void UIStack::Open(IStackableUI& ui, int depth) {
    Forget(ui);
    (*instance)->EnStack(ui, false, depth < 0 ? std::nullopt : std::optional(depth));
}

void UIStack::Queue(IStackableUI& ui) {
    Forget(ui);
    (*instance)->EnStack(ui, true);
}

void UIStack::Close(IStackableUI& ui) {
    UIStack& stack = **instance;
    if (stack.IsStacked(ui) || stack.IsQueued(ui)) return Forget(ui);
    if (IsAlive(&ui) && ui.Visibility()) ui.Show(false);
}

void UIStack::Forget(IStackableUI& ui) {
    UIStack& stack = **instance;
    if (stack.IsStacked(ui)) stack.Destack(ui);
    stack.Dequeue(ui);
}

void UIStack::EnStack(IStackableUI& stackable, bool queued, std::optional<int> manualDepth) {
    if (!IsAlive(&stackable)) return;
    if (auto* component = dynamic_cast<Component*>(&stackable)) component->GetSceneObject().GetOrAdd<StackPlace>();
    if (!queued || CanDisplayNextOnQueue()) return Push(stackable, manualDepth);
    stackable.Show(false);
    queue.push_back(&stackable);
}

void UIStack::Destack(IStackableUI& ui) {
    if (IsTop(ui)) Pop(false);
    else Remove(ui);
}

void UIStack::MoveToTop(IStackableUI& ui) {
    while (IsStacked(ui) && !IsTop(ui)) Pop(false);
}

void UIStack::ExitStack(bool forceClose) {
    interruptExitStack = false;
    const auto mayClose = [&] { return !backStack.empty() && (forceClose || Top().CanAutoBackstack()); };
    const auto isHosted = [&] { return &Top() == loading.screen || &Top() == waitting.screen; };
    if (mayClose() && !transition) Top().OnBlur();
    while (!interruptExitStack && mayClose() && !isHosted()) Pop(true);
    interruptExitStack = false;
    // The new top gets the focus without waiting for the closed screens to leave.
    transition = 0;
    FocusTop();
    ShowNextOnQueue();
}

// The queue

bool UIStack::IsQueued(const IStackableUI& ui) const {
    return std::find(queue.begin(), queue.end(), &ui) != queue.end();
}

void UIStack::Dequeue(IStackableUI& ui) {
    const auto place = std::find(queue.begin(), queue.end(), &ui);
    if (place != queue.end()) queue.erase(place);
}

void UIStack::ShowNextOnQueue() {
    while (!queue.empty() && CanDisplayNextOnQueue()) {
        const Ref next = queue.front();
        queue.pop_front();
        if (!IsAlive(next)) continue;
        displayedFromQueue = next;
        Push(*next, {});
    }
}

void UIStack::EnstackQueue() {
    if (queue.empty()) return;
    while (!queue.empty()) {
        displayedFromQueue = queue.front();
        queue.pop_front();
        if (IsAlive(displayedFromQueue)) Push(*displayedFromQueue, {});
        displayedFromQueue = nullptr;
    }
    RaiseScreensOverHud();
}

/// A HUD may arrive after the screens that lie over it, since it is loaded.
void UIStack::RaiseScreensOverHud() {
    const auto staysBelow = [](const Screen& screen) {
        const auto* ui = dynamic_cast<const UIController*>(screen->stackable.Get());
        // A screen that was opened at a depth of its own keeps it.
        return !screen->firstStackDepth || (ui && ui->IsHudUI());
    };
    if (std::ranges::is_partitioned(backStack, staysBelow)) return;
    const auto raised = std::ranges::stable_partition(backStack, staysBelow);
    for (const Screen& screen : raised) {
        layers.Remove(*screen);
        layers.Push(screen, {});
    }
    UpdateCovers();
    transition = 0;
    FocusTop();
}

void UIStack::ClearEnstackQueue() {
    for (const Ref<IStackableUI>& ui : std::exchange(queue, {})) {
        if (auto* component = dynamic_cast<Component*>(ui.Get())) Destroy(&component->GetSceneObject());
    }
}

// Pushing and popping

/// Starts what brings a screen in or takes it away. It ends with the screen's object; hiding that doesn't end it, as it
/// would the tasks of the component itself.
static TaskHandle StartSequence(const IStackableUI& ui, Task sequence) {
    const auto* component = dynamic_cast<const Component*>(&ui);
    const Tracked* host = component ? &component->GetSceneObject() : dynamic_cast<const Tracked*>(&ui);
    return engine::StartTask(std::move(sequence), host);
}

/// Makes a screen ready and shows it.
static Task Enter(Ref<IStackableUI> ui) {
    std::exception_ptr error;
    try {
        co_await ui->OnAddToStack();
    } catch (...) {
        error = std::current_exception();
    }
    if (!error) co_return;
    // Shows the screen in spite of the error. If it stayed hidden, the player couldn't remove its dimmed background.
    if (auto* screen = dynamic_cast<UIController*>(ui.Get())) co_await screen->UIController::OnAddToStack();
    std::rethrow_exception(error);
}

void UIStack::Push(IStackableUI& ui, std::optional<int> depth) {
    const auto screen = std::make_shared<StackedScreen>();
    screen->stackable = &ui;
    screen->ticket = ++lastTicket;
    // Set before the callbacks below, which may open and close other screens.
    const bool isTopFocused = !std::exchange(transition, screen->ticket);
    if (!backStack.empty() && isTopFocused) Top().OnBlur();

    if (ui.ShowUIBlocker()) screen->inputBlocker = &AddInputBlocker(ui);
    backStack.push_back(screen);
    layers.Push(screen, depth);
    UpdateCovers();
    onEnstack(ui);
    StartTask(FinishPush(screen));
    // Above a screen, it would be closed by whoever returns to that one.
    const auto* hud = dynamic_cast<const UIController*>(&ui);
    if (hud && hud->IsHudUI()) RaiseScreensOverHud();
}

Task UIStack::FinishPush(Screen screen) {
    const Ref<IStackableUI> ui = screen->stackable;
    // Opens a screen that is still leaving only when it has left, so that the two tasks don't disturb each other.
    while (ui && IsLeaving(*ui)) co_await NextFrame();
    if (!IsAlive(ui) || Find(*ui) != screen) co_return;
    co_await StartSequence(*ui, Enter(ui));
    screen->isEntering = false;
    if (!IsAlive(ui) || Find(*ui) != screen) co_return;
    if (screen->isCovered) ui->Show(false);
    if (transition != screen->ticket) co_return;
    transition = 0;
    ui->OnFocus();
}

void UIStack::Pop(bool isExiting) {
    if (backStack.empty()) return Debug::LogWarning("BackstackCoroutine: backStack is empty");
    const Screen screen = backStack.back();
    const Ref<IStackableUI> ui = screen->stackable;
    const int ticket = ++lastTicket;
    const bool isFocused = !std::exchange(transition, ticket);
    backStack.pop_back();
    layers.Pop(*screen);
    if (displayedFromQueue == ui) displayedFromQueue = nullptr;
    UpdateCovers();
    RemoveInputBlocker(*screen);
    onBackstack(*ui);
    if (isFocused && !isExiting) ui->OnBlur();
    StartTask(FinishPop(ui, ticket, isExiting));
}

Task UIStack::FinishPop(Ref<IStackableUI> ui, int ticket, bool isExiting) {
    co_await TakeAway(ui);
    // ExitStack does the rest by itself.
    if (transition != ticket || isExiting) co_return;
    transition = 0;
    FocusTop();
    ShowNextOnQueue();
}

void UIStack::FocusTop() {
    if (backStack.empty()) return;
    const StackedScreen& top = *backStack.back();
    // A screen that is still opening gets the focus when it is open.
    if (top.isEntering) transition = top.ticket;
    else Top().OnFocus();
}

void UIStack::Remove(IStackableUI& ui) {
    const Screen screen = Find(ui);
    std::erase(backStack, screen);
    layers.Remove(*screen);
    if (displayedFromQueue == &ui) displayedFromQueue = nullptr;
    UpdateCovers();
    RemoveInputBlocker(*screen);
    StartTask(TakeAway(&ui));
}

Task UIStack::TakeAway(Ref<IStackableUI> ui) {
    if (const auto* component = dynamic_cast<const Component*>(ui.Get()))
        UIEvents::ForgetClick(component->GetSceneObject());
    // It may be the question whether to quit, which then gets no answer.
    isConfirmingExit = false;
    const auto forget = [&] { std::erase_if(leaving, [&](auto& other) { return !other || other == ui; }); };
    // The screen was opened again while leaving, and closed before it could open: its first closing still runs.
    if (IsLeaving(*ui)) {
        ui->Show(false);
        while (ui && IsLeaving(*ui)) co_await NextFrame();
        co_return;
    }
    leaving.push_back(ui);
    const TaskHandle sequence = StartSequence(*ui, ui->OnRemoveFromStack());
    if (!sequence.IsRunning()) forget();
    co_await sequence;
    forget();
}

bool UIStack::IsLeaving(const IStackableUI& ui) const {
    return std::ranges::find(leaving, &ui, &Ref<IStackableUI>::Get) != leaving.end();
}

// What screens do to those below them

static void Cover(StackedScreen& screen, bool isCovered) {
    if (screen.isCovered == isCovered) return;
    screen.isCovered = isCovered;
    if (isCovered) screen.wasVisible = screen.stackable->Visibility();
    // A screen that is still opening shows itself when it is ready.
    if (isCovered || screen.wasVisible || !screen.isEntering) screen.stackable->Show(!isCovered);
}

/// Hides what lies below the topmost full-screen screen, and dims only once, behind the topmost screen that wants it.
void UIStack::UpdateCovers() {
    isFullScreenOpened = false;
    isInputBlockerVisible = false;
    bool isWorldShown = true;
    for (const Screen& screen : std::vector(backStack.rbegin(), backStack.rend())) {
        Cover(*screen, isFullScreenOpened);
        if (screen->inputBlocker) {
            const bool isVisible = !isFullScreenOpened && !isInputBlockerVisible;
            screen->inputBlocker->Get<Panel>()->SetAlpha(isVisible ? 1 : 0);
            isInputBlockerVisible |= isVisible;
        }
        if (isFullScreenOpened || !screen->stackable->IsFullscreen()) continue;
        isFullScreenOpened = true;
        isWorldShown = screen->stackable->IsRenderingWorldWhileFullscreen();
    }
    GameUtils::SetMainCameraActive(isWorldShown);
}

SceneObject& UIStack::AddInputBlocker(IStackableUI& ui) {
    SceneObject& blocker = Clone(*inputBlockerTemplate, &GetSceneObject());
    blocker.SetName("InputBlockerFor" + DisplayName(ui));
    blocker.SetLocalPosition(Vec3(0));
    blocker.SetLocalScale(Vec3(1));
    if (auto* fade = blocker.GetBelow<TweenAlpha>(Search::All)) fade->JumpToEnd();
    return blocker;
}

void UIStack::RemoveInputBlocker(const StackedScreen& screen) {
    SceneObject* blocker = screen.inputBlocker.Get();
    if (!blocker) return;
    auto* fade = blocker->GetBelow<TweenAlpha>(Search::All);
    // If another screen dims the background now, both together would be too dark.
    if (!fade || isInputBlockerVisible) return Destroy(blocker);
    for (auto* collider : blocker->GetAllBelow<BoxCollider>()) collider->SetEnabled(false);
    fade->SetFactor(1);
    fade->onFinished.Add(blocker, [blocker] { Destroy(blocker); });
    fade->PlayReverse();
}

/// A panel that a screen gets when it is open already, such as the list of a page that was loaded late, would lie below
/// the screen.
void UIStack::OnLateFrame() {
    for (Panel* panel : Panel::GetAll()) {
        const SceneObject* parent = panel->GetSceneObject().GetParent();
        const auto* place = parent ? parent->GetInParents<StackPlace>() : nullptr;
        const Screen screen = place ? Find(*place->GetSceneObject().Get<IStackableUI>()) : nullptr;
        if (screen && panel->sortingOrder < screen->firstSortingOrder) StackLayers::Lift(*panel, *screen);
    }
}

// Lookups and effects

UIStack::Screen UIStack::Find(const IStackableUI& ui) const {
    const auto place = std::ranges::find(backStack, &ui, [](auto& screen) { return screen->stackable.Get(); });
    return place == backStack.end() ? nullptr : *place;
}

SceneObject* UIStack::GetPanelBlocker(const IStackableUI& ui) const {
    const Screen screen = Find(ui);
    return screen ? screen->inputBlocker.Get() : nullptr;
}

int UIStack::GetTopSortingOrder(const IStackableUI& ui) const {
    const Screen screen = Find(ui);
    return screen ? screen->lastSortingOrder : 0;
}

void UIStack::RevertContainers(float fadeTime) {
    auto* ui = UIHierarchyHelper::Instance();
    if (!ui) return;
    for (const auto container : {eContainers::HUD_Static, eContainers::HUD_Dynamic, eContainers::Dynamic}) {
        if (ui->WasShown(container)) ui->ShowContainers(container, true, fadeTime);
    }
}

void UIStack::PushVFX(SceneObject& vfx) {
    Util::SetLayerRecursive(&vfx, GetSceneObject().GetLayer());
    layers.PushEffect(vfx);
}

SceneObject& UIStack::AddVFX(SceneObject& parent, const SceneObject& vfxTemplate) {
    SceneObject& holder = SceneObject::Create("UILayeredFX", &parent);
    SceneObject& effect = Clone(vfxTemplate, &holder);
    effect.SetLocalPosition(Vec3(0));
    effect.SetLocalRotation(Quat(1, 0, 0, 0));
    effect.SetLocalScale(Vec3(1));
    // Added last, since it sorts all renderers that are below the object by then.
    holder.Add<UILayeredFX>();
    return holder;
}

SceneObject& UIStack::AddVFXEX(const SceneObject& vfxTemplate, const Vec3& worldPosition) {
    // Only what stands below a UIRoot is drawn with the screens, in design units; elsewhere it would flood the stage.
    const auto& roots = UIRoot::GetAll();
    SceneObject& effect = Clone(vfxTemplate, roots.empty() ? nullptr : &roots.front()->GetSceneObject());
    effect.SetLocalScale(vfxTemplate.GetLocalScale());
    effect.SetPosition(worldPosition);
    (*instance)->PushVFX(effect);
    return effect;
}

// The back key

void UIStack::OnFrame() {
    // In an input, the key only ends the typing.
    const bool wasTyping = std::exchange(isTyping, TextInput::GetSelected() != nullptr);
    // A request that keeps fingers out needs its screen for the reply.
    const bool isAwaited = InputBlockerManager::Instance().IsBlockedFor(InputBlockReason::UI_SERVER_REQUEST);
    if (GetInput().WentDown(Key::Escape) && !wasTyping && !isAwaited) OnBackKey();
}

/// For a screen that stays open itself; false if there was nothing to close.
static bool CloseOwnPanel(const Ref<IStackableUI>& ui) {
    auto* handler = dynamic_cast<IBackKeyHandler*>(ui.Get());
    return handler && handler->OnBackKey();
}

/// Asks the HUDs, and what is shown beside the stack's screens, such as a battle's result.
static bool CloseAnyPanel() {
    return std::ranges::any_of(World::Get().GetAll<IBackKeyHandler>(), [](IBackKeyHandler* handler) {
        const auto* screen = dynamic_cast<const UIController*>(handler);
        return (!screen || screen->IsOpen()) && handler->OnBackKey();
    });
}

/// The cross of a box that lies open over the rest of the screen, such as a page's rules.
static Button* FindCrossOfOpenBox(const UIController& screen) {
    Button* topmost = nullptr;
    for (Button* button : screen.GetSceneObject().GetAllBelow<Button>()) {
        if (button != screen.backButton && button->GetSceneObject().GetName() == "backButton") topmost = button;
    }
    return topmost;
}

/// The busy spinner lies over the screen that the player means to close.
IStackableUI* UIStack::FindTopBelowSpinner() const {
    const auto isSpinner = [](const Screen& screen) {
        return dynamic_cast<const UILoadingSpinner*>(screen->stackable.Get()) != nullptr;
    };
    const auto top = std::ranges::find_if_not(std::views::reverse(backStack), isSpinner);
    return top == backStack.rend() ? nullptr : (*top)->stackable.Get();
}

void UIStack::OnBackKey() {
    const auto* camera = EventCamera::ForLayer(FindLayer("UI"));
    if (camera && camera->useTouch) {
        UIEvents::SetCurrentKey(Key::None);
        GetInput().SetScheme(ControlScheme::Touch);
    }
    IStackableUI* top = FindTopBelowSpinner();
    auto* screen = dynamic_cast<UIController*>(top);
    if (Button* cross = screen ? FindCrossOfOpenBox(*screen) : nullptr) return cross->OnClick();
    if (screen && CloseOwnPanel(screen)) return;
    if (!top || !top->CanAutoBackstack()) {
        // Panels behind a dialog stay as they are.
        const bool hasClosedPanel = !IsUIBlockingScreen() && CloseAnyPanel();
        if (!hasClosedPanel) ConfirmExit();
        return;
    }
    if (!screen) Destack(*top);
    else if (screen->backButton) screen->OnCancelButtonClick();
    else screen->Close();
}

void UIStack::ConfirmExit() {
    if (!std::exchange(isConfirmingExit, true)) OnExiting({this, &UIStack::ExitingResult});
}

void UIStack::OnExiting(const Action<bool>& result) {
    GetGameScreens().showDialog(Dialog::Confirm(Localizer::GetString("ID_LUMOX_APP_EXIT_CONFIRM"), result));
}

void UIStack::ExitingResult(bool quit) {
    if (quit) EndProgram();
    else isConfirmingExit = false;
}

}  // namespace game
