/*
 * Implements the life of an ordinary screen, from opening through focus to closing and
 * destruction. Open, Queue and Close only pass the request to UIStack, which calls back
 * OnAddToStack, OnFocus and OnRemoveFromStack. A screen can be opened again while it is still
 * leaving, so Leave, DestroySelf and DestroyObject check for that before they drop its data or its
 * object. Guide steps run one frame after the focus arrives.
 */
#include "ui/framework/stack/UIController.h"

#include "content/bundles/AssetManager.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/Layers.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "shell/hooks/PlayerHooks.h"
#include "ui/framework/richtext/LumoxUILocalize.h"
#include "ui/framework/stack/GuideHooks.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIController, backButton, hudRoot)

GuideHooks& GetGuideHooks() {
    static Global<GuideHooks> hooks;
    return *hooks;
}

FocusViewKeeper::~FocusViewKeeper() {
    GetGuideHooks().FocusViewName = below;
    Debug::Log("FocusViewName <color=#800000ff>{0}</color>", below);
}

// True only if the HUD root sits on this very object, not on a child.
bool UIController::IsHudUI() const {
    return hudRoot && &hudRoot->GetSceneObject() == &GetSceneObject();
}

void UIController::Open() {
    if (UIStack::IsReady()) UIStack::Open(*this);
}

void UIController::Open(const Value& param) {
    SetMenuData(param);
    Open();
}

void UIController::Queue() {
    if (UIStack::IsReady()) UIStack::Queue(*this);
}

void UIController::Close() {
    if (UIStack::IsReady()) UIStack::Close(*this);
}

bool UIController::IsOpen() const {
    return UIStack::Instance() && UIStack::Instance()->IsStacked(*this);
}

bool UIController::IsLeaving() const {
    return UIStack::Instance() && UIStack::Instance()->IsLeaving(*this);
}

// It has been opened or queued again while its closing still runs. IsLeaving comes first because
// it also makes sure that the stack exists.
bool UIController::IsComingBack() const {
    return IsLeaving() && (IsOpen() || UIStack::Instance()->IsQueued(*this));
}

// Static and given a pointer, so that it can also be asked about null.
bool UIController::IsDestroyed(const UIController* ui) {
    return !ui || ui->GetSceneObject().IsDoomed();
}

void UIController::OnStarted() {
    if (backButton) {
        // Drops handlers that are already on the button, so that a click runs OnCancelButtonClick
        // once and nothing else.
        backButton->onClick.Clear();
        backButton->onClick.Add(this, &UIController::OnCancelButtonClick);
    }
    // Else taps would reach what lies behind the screen.
    if (IsFullscreen() && !IsHudUI() && !ShowUIBlocker()) FitCollider(GetSceneObject());
    StartTask([this]() -> Task {
        co_await NextFrame();
        StartBootFlash();
    });
    SetLocalization();
}

void UIController::SetTexts(std::initializer_list<std::pair<std::string_view, std::string_view>> idsByPath) const {
    for (const auto& [path, id] : idsByPath) {
        const SceneObject* part = GetSceneObject().FindPath(path);
        if (!part) {
            Debug::LogWarning("{0} has no {1} to write {2} on", GetLogName(), path, id);
            continue;
        }
        const std::string text = Localizer::GetString(std::string(id));
        // All labels below the part get the same text, even those on inactive objects.
        for (TextWidget* label : part->GetAllBelow<TextWidget>(Search::All)) WriteCaption(*label, text);
    }
}

void UIController::StartBootFlash() {
    RestartTweens(GetSceneObject());
}

// A screen that StaysActive is hidden by an alpha of 0, so an active object alone doesn't prove
// that it can be seen.
bool UIController::Visibility() const {
    const Panel* panel = GetSceneObject().Get<Panel>();
    return GetSceneObject().IsActive() && (!panel || panel->GetAlpha() > 0);
}

/// Cameras tell by the layer what they show.
static void ShowRenderers(const SceneObject& screen, bool isShowing) {
    const int ui = FindLayer("UI"), hidden = FindLayer("TransparentFX");
    const int ui3D = FindLayer("UI3D"), hidden3D = FindLayer("TransparentUI3D");
    for (Renderer* renderer : screen.GetAllBelow<Renderer>()) {
        SceneObject& object = renderer->GetSceneObject();
        const bool is3D = object.GetLayer() == ui3D || object.GetLayer() == hidden3D;
        // Each renderer moves between two pairs of layers, UI with TransparentFX and UI3D with
        // TransparentUI3D, so that a 3D one finds its way back to the 3D layer.
        object.SetLayer(isShowing ? (is3D ? ui3D : ui) : (is3D ? hidden3D : hidden));
    }
    if (!isShowing) return;
    // What was switched off while the screen was hidden would stay invisible for ever.
    for (Renderer* renderer : screen.GetAllBelow<Renderer>(Search::All)) {
        SceneObject& object = renderer->GetSceneObject();
        if (object.GetLayer() == hidden3D) object.SetLayer(ui3D);
        if (object.GetLayer() == hidden) object.SetLayer(ui);
    }
}

void UIController::Show(bool isShowing) {
    if (!StaysActive()) return GetSceneObject().SetActive(isShowing);
    if (Panel* panel = GetSceneObject().Get<Panel>()) panel->SetAlpha(isShowing ? 1 : 0);
    ShowRenderers(GetSceneObject(), isShowing);
}

Task UIController::OnAddToStack() {
    // The screen was closed before it was ready.
    if (!IsOpen()) co_return;
    // Leave has switched the object off, and for such a screen Show changes only the alpha and the
    // layers.
    if (StaysActive()) GetSceneObject().SetActive(true);
    Show(true);
    if (ShowUIBlocker()) BindBlocker();
    co_return;
}

void UIController::BindBlocker() {
    mBlocker = UIStack::Instance()->GetPanelBlocker(*this);
    mCollider = mBlocker ? mBlocker->GetBelow<BoxCollider>(Search::All) : nullptr;
    if (!mCollider) return;
    mTrigger = &mCollider->GetSceneObject().GetOrAdd<EventTrigger>();
    // The blocker may have been bound before; without this a tap beside the dialog would run the
    // handler twice.
    mTrigger->onClick.Clear();
    mTrigger->onClick.Add(this, &UIController::OnCancelButtonClick);
    const SceneObject* background = mBlocker->FindPath("Background");
    if (auto* picture = background ? background->Get<Widget>() : nullptr) picture->SetEnabled(true);
}

Task UIController::OnRemoveFromStack() {
    Leave();
    co_return;
}

// Also called by DestroySelf after a Close, so it must bear being run twice.
void UIController::Leave() {
    StopTasks();
    mBlocker = nullptr;
    mCollider = nullptr;
    mTrigger = nullptr;
    // A screen that is coming back may already hold the data for its next opening, which must
    // survive the end of this one.
    if (!IsComingBack()) mParam = {};
    Show(false);
    if (StaysActive()) GetSceneObject().SetActive(false);
}

void UIController::OnFocus() {
    for (Panel* panel : GetSceneObject().GetAllBelow<Panel>()) panel->Redraw();

    GuideHooks& guide = GetGuideHooks();
    const bool isGuiding = guide.isRunning();
    if (isGuiding) {
        // The 0.2 seconds are only an upper limit, as RunGuideStep lifts the block after one
        // frame.
        InputBlockerManager::Instance().Block(InputBlockReason::UI_GUIDE_FOBIDDEN, 0.2f);
        if (!guide.isMaskForbidding()) GetPlayerHooks().setNavigation(false);
    }
    // Run outside the screen's own tasks, since Leave stops those and the block would not be
    // lifted here. The raised mGuideStatus makes older steps that still wait skip ExcuteGuideStep.
    Coroutines::Run(RunGuideStep(this, ++mGuideStatus, isGuiding));

    // "Shop(Clone)" becomes "Shop". Without the suffix find returns npos, and substr keeps the
    // whole name.
    guide.FocusViewName = GetName().substr(0, GetName().find("(Clone)"));
    Debug::Log("FocusViewName <color=#800000ff>{0}</color>", guide.FocusViewName);
}

Task UIController::RunGuideStep(Ref<UIController> screen, int status, bool isGuiding) {
    co_await NextFrame();
    const GuideHooks& guide = GetGuideHooks();
    // Done even if the screen has lost the focus or is gone, or the player could never walk again.
    if (isGuiding) {
        InputBlockerManager::Instance().UnBlock(InputBlockReason::UI_GUIDE_FOBIDDEN);
        if (!guide.isMaskForbidding()) GetPlayerHooks().setNavigation(true);
    }
    if (screen && screen->mGuideStatus == status) screen->ExcuteGuideStep();
}

void UIController::ExcuteGuideStep() {
    GetGuideHooks().executeStep(GetSceneObject());
}

void UIController::DestroySelf(int ms) {
    if (IsDestroyed(this)) return Debug::LogWarning("DestroySelf: already destroyed");
    if (IsComingBack()) return Debug::Log("DestroySelf: already re-open");
    // At most one timer is pending: a new call replaces the old delay.
    Coroutines::ClearTimeout(mDestroyHandle);
    if (IsOpen()) Close();
    // Close() may have destroyed the screen.
    if (IsDestroyed(this)) return;
    Leave();
    if (ms < 1) DestroyObject();
    else mDestroyHandle = Coroutines::SetTimeout({this, &UIController::DestroyObject}, ms);
}

void UIController::DestroyObject() {
    if (IsDestroyed(this)) return Debug::LogWarning("DestroyObject: already destroyed");
    // Checked again because the screen may have been opened during the delay; then it is kept.
    if (IsOpen() || Visibility()) return Debug::Log("DestroyObject: already re-open");
    // A handler takes over completely: neither the destruction nor the unloading below happens.
    if (destroyHandler) return destroyHandler(*this);
    Destroy(&GetSceneObject());
    VQ::AssetManager::DelayUnloadUnusedAssets(500);
}

}  // namespace game
