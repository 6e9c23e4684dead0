/*
 * Finds the parent for screens and HUD parts, and fades the containers that hold them.
 * ResolvePosition() turns a type and a side into a parent, the base class puts the object there,
 * and OnLoadAndPlace() hands it to the screen stack if it belongs there. The stack is reached only
 * through ScreenStackHooks. A reload closes all screens first, then updates the sets and finally
 * makes the containers visible again. The flags in "shown" record what was requested for the HUD,
 * which can differ from what is visible while a screen blocks it.
 */
#include "shell/hierarchy/UIHierarchyHelper.h"

#include "core/json/Flag.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/device/ScreenSize.h"
#include "engine/scene/Layers.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "shell/events/EventManager.h"
#include "shell/hierarchy/AutoClosingContainer.h"
#include "shell/hierarchy/ScreenStack.h"

namespace game {

DESCRIBE_MEMBERS(AutoClosingContainer)
DESCRIBE_MEMBERS(UIHierarchyHelper, rootMinimumHeight, rootMaximumHeight, dynamicContainer, hudStaticContainer,
                 hudDynamicContainer, MainUICamera, blockPanel, uiHudElementModels, uiLoadedOnStartup)

ScreenStackHooks& GetScreenStackHooks() {
    static Global<ScreenStackHooks> hooks;
    return *hooks;
}

static Global<Ref<UIHierarchyHelper>> instance;

UIHierarchyHelper* UIHierarchyHelper::Instance() {
    return instance->Get();
}

void UIHierarchyHelper::OnCreated() {
    // The first UI stays registered while it exists, and a second one doesn't replace it. Once it
    // is destroyed the reference is null, and the next UI created takes its place.
    if (!*instance) *instance = this;
    GetSceneObject().KeepAcrossLevels();

    const ScreenSize& screen = GetScreenSize();
    UIRoot* root = GetSceneObject().Get<UIRoot>();
    // A screen of 1024 x 768 is below this ratio and keeps the root's own limits; 1920 x 1080 is
    // above it. The size is read only here, so a later change has no effect on the limits.
    if (root && screen.width > 1.35f * screen.height) {
        root->minimumHeight = rootMinimumHeight;
        root->maximumHeight = rootMaximumHeight;
    }
    // The template names the camera, since a camera below this object isn't enabled yet.
    const auto* camera = MainUICamera ? MainUICamera.Get() : EventCamera::ForLayer(FindLayer("UI"));
    // Remembers the mask the camera starts with, whatever is assigned to it later. Without a
    // camera it stays 0.
    if (camera) defaultUILayers = camera->eventMask;
    EventManager::AddListener(this, &UIHierarchyHelper::OnCinematic);
}

SceneObject* UIHierarchyHelper::LoadAndPlace(const std::string& path, eUIType type, std::optional<ScreenSide> side,
                                             bool forced) {
    // Checked before the position is resolved, because resolving NewPanel already creates objects.
    // A forced screen is still placed during loading, but OnLoadAndPlace() queues it instead of
    // opening it.
    if (!forced && GetScreenStackHooks().isLoading()) return nullptr;
    return LoadAndPlace(path, ResolvePosition(type, side));
}

SceneObject* UIHierarchyHelper::LoadAndPlace(const SceneObject& prefab, eUIType type, std::optional<ScreenSide> side) {
    if (GetScreenStackHooks().isLoading()) return nullptr;
    return LoadAndPlace(prefab, ResolvePosition(type, side));
}

void UIHierarchyHelper::Place(SceneObject& object, eUIType type, std::optional<ScreenSide> side) {
    Place(object, ResolvePosition(type, side));
}

static SceneObject* FindPlace(const Ref<SceneObject>& container, std::optional<ScreenSide> side) {
    if (!container) return nullptr;
    if (!side) return container->FindPath("NoAnchorHuds");
    // The objects for the middle of a side have a longer prefix: Left gives "Anchor_SideLeft", but
    // TopRight gives "Anchor_TopRight".
    const bool isMiddleOfSide = *side == ScreenSide::Left || *side == ScreenSide::Right;
    return container->FindPath((isMiddleOfSide ? "Anchor_Side" : "Anchor_") + ToText(*side));
}

SceneObject* UIHierarchyHelper::ResolvePosition(eUIType type, std::optional<ScreenSide> side) {
    switch (type) {
        case eUIType::HUD_Static: return FindPlace(hudStaticContainer, side);
        case eUIType::HUD_Dynamic: return FindPlace(hudDynamicContainer, side);
        case eUIType::Dynamic: return FindPlace(dynamicContainer, side);
        case eUIType::NewPanel: return AddPanel(side);
        // The side is ignored here, as the object goes directly below the containers' common
        // parent.
        case eUIType::None: return dynamicContainer ? dynamicContainer->GetParent() : nullptr;
    }
    return nullptr;
}

SceneObject* UIHierarchyHelper::AddPanel(std::optional<ScreenSide> side) {
    if (!dynamicContainer) return nullptr;
    SceneObject& panel = SceneObject::Create("Panel", dynamicContainer->GetParent());
    // The panel must get its content before its next OnFrame(), or it destroys itself as empty.
    panel.Add<AutoClosingContainer>();
    if (!side) return &panel;
    SceneObject& anchor = SceneObject::Create("Anchor", &panel);
    anchor.Add<SideAnchor>().side = *side;
    // The anchor needs this as well: when the content goes, the anchor closes first, and only that
    // leaves the panel empty.
    anchor.Add<AutoClosingContainer>();
    return &anchor;
}

SceneObject* UIHierarchyHelper::ResolvePosition(const DynamicPrefabData& set) {
    // A set always has a side, Center by default, so its objects never go to "NoAnchorHuds".
    return ResolvePosition(set.uiType, set.side);
}

std::vector<DynamicPrefabData*> UIHierarchyHelper::GetAllPrefabData() {
    std::vector<DynamicPrefabData*> all;
    for (auto* sets : {&uiHudElementModels, &uiLoadedOnStartup}) {
        for (auto& set : *sets) all.push_back(&set);
    }
    return all;
}

void UIHierarchyHelper::OnLoadAndPlace(SceneObject& placed) {
    const ScreenStackHooks& stack = GetScreenStackHooks();
    // Reloads, Place() and forced loads get here during loading too, hence the choice between
    // queue and open. Objects that don't belong on the stack simply stay where they were placed.
    if (stack.enstacksOnCreate(placed)) stack.isLoading() ? stack.queue(placed) : stack.open(placed);
}

void UIHierarchyHelper::OnAboutToReload() {
    // The queue goes first; otherwise closing the open screens could bring up those that wait
    // behind them.
    GetScreenStackHooks().clearQueue();
    GetScreenStackHooks().exit();
}

static void ShowContainer(SceneObject& container, bool show, float fadeTime) {
    TweenAlpha& fade = TweenAlpha::Begin(container, fadeTime, show ? 1 : 0);
    // Without a fade time the result has to be there at once, not only after the next frame.
    if (fadeTime <= 0) fade.JumpToEnd();
}

void UIHierarchyHelper::OnReload() {
    for (auto& container : {dynamicContainer, hudDynamicContainer, hudStaticContainer}) {
        Panel* panel = container ? container->Get<Panel>() : nullptr;
        if (!panel) continue;
        panel->Redraw();
        // Bypasses ShowContainers(), so that a blocking screen can't prevent the reset. It also
        // replaces a fade that may still be under way.
        ShowContainer(*container, true, 0);
    }
    shown = QZ::Flag::Set(QZ::Flag::Set(eContainers::Dynamic, eContainers::HUD_Dynamic), eContainers::HUD_Static);
}

void UIHierarchyHelper::CreateHUDElement(eHUDElement element) {
    const auto index = static_cast<size_t>(element);
    // The element's number is the index of its set, and the list may be shorter than the enum. The
    // set's conditions aren't asked here, but the next Reload() removes the element if they don't
    // hold.
    if (index < uiHudElementModels.size() && !uiHudElementModels[index].IsPlaced())
        LoadAndPlace(uiHudElementModels[index]);
}

const std::vector<Ref<SceneObject>>& UIHierarchyHelper::GetHUDElement(eHUDElement element) const {
    // Static, so that the returned reference stays valid when there is no such set.
    static const std::vector<Ref<SceneObject>> none;
    const auto index = static_cast<size_t>(element);
    return index < uiHudElementModels.size() ? uiHudElementModels[index].instances : none;
}

SceneObject* UIHierarchyHelper::GetFirstHUDElement(eHUDElement element) const {
    const auto& instances = GetHUDElement(element);
    // The first slot can itself be null, if its template wasn't found or its object is gone.
    return instances.empty() ? nullptr : instances[0].Get();
}

bool UIHierarchyHelper::WasShown(eContainers container) const {
    return QZ::Flag::IsSet(shown, container);
}

void UIHierarchyHelper::ShowContainers(eContainers containers, bool show, float fadeTime) {
    // Only showing is refused; hiding works below a blocking screen too.
    if (show && GetScreenStackHooks().isBlocking()) return;
    const std::pair<eContainers, const Ref<SceneObject>&> all[] = {{eContainers::Dynamic, dynamicContainer},
                                                                   {eContainers::HUD_Dynamic, hudDynamicContainer},
                                                                   {eContainers::HUD_Static, hudStaticContainer}};
    for (auto& [flag, container] : all) {
        if (QZ::Flag::IsSet(containers, flag) && container) ShowContainer(*container, show, fadeTime);
    }
}

void UIHierarchyHelper::ShowRegularHUD(bool show, float fadeTime) {
    const eContainers hud = QZ::Flag::Set(eContainers::HUD_Static, eContainers::HUD_Dynamic);
    // Recorded before the call below, which may do nothing while a screen blocks. WasShown() then
    // still tells what was asked for.
    QZ::Flag::Set(&shown, hud, show);
    ShowContainers(hud, show, fadeTime);
}

void UIHierarchyHelper::PlayUIAnimation(int group, float delay) {
    for (Tween* tween : GetSceneObject().GetAllBelow<Tween>()) {
        if (tween->group != group) continue;
        tween->ResetToBeginning();
        // The widget stays invisible until its tweens start.
        if (auto* widget = tween->GetSceneObject().Get<Widget>()) widget->SetAlpha(0);
        // Replaces the tween's own delay, and stays in effect for later plays.
        tween->delay = delay;
        tween->PlayForward();
    }
}

void UIHierarchyHelper::SetBlockPanel(bool on) {
    constexpr auto reason = InputBlockReason::SET_BLOCK_PANEL_ON;
    // Input is blocked and released even if the UI has no block panel.
    on ? GetWidgetHooks().blockInput(reason, 0.3f) : GetWidgetHooks().unblockInput(reason);
    if (blockPanel) on ? GetScreenStackHooks().open(*blockPanel) : GetScreenStackHooks().close(*blockPanel);
}

bool UIHierarchyHelper::IsBlockPanelOn() const {
    // Asks the object instead of remembering the last call, so it also notices a panel switched by
    // other means.
    return blockPanel && blockPanel->IsActive();
}

void UIHierarchyHelper::OnCinematic(const CinematicEvent& event) {
    // Events of cinematics that leave the UI alone change nothing, neither at the start nor later.
    if (!event.switches.HideUI) return;
    const bool isStarting = event.type == CinematicEvent::eType::starting;
    if (isStarting) GetScreenStackHooks().exit();
    // Any type other than "starting" brings the HUD back. The dynamic container isn't faded; its
    // screens were closed above.
    ShowRegularHUD(!isStarting);
}

}  // namespace game
