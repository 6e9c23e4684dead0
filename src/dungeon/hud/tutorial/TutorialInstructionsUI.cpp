/*
 * Shows the texts of the tutorial in one window, and decides whether a new text takes over the
 * open window or waits until it has gone. HideInstructions does not close the window at once:
 * RunFadeOut first leaves half a second in which ShowInstructions can interrupt it and keep the
 * window. The window and the task that waits to open the next one are shared statics, while the
 * flags of the fade belong to the window. With an animator, the change of text and the end of the
 * fade depend on its calls to ReplaceDialogue and FadeOutEnded.
 */
#include "dungeon/hud/tutorial/TutorialInstructionsUI.h"

#include "core/util/ObjectTrees.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/scene/Layers.h"
#include "engine/stage/animation/Animator.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/text/StringUtils.h"

namespace game {

DESCRIBE_MEMBERS(TutorialInstructionsUI, instructionsLabel, fadeAnimation, dismissArrow, uiColor, onDismiss,
                 ReplaceDialogue, FadeOutEnded)

static Global<Ref<TutorialInstructionsUI>> current;
/// Opens the next window when the one at the other position has closed.
static Global<TaskHandle> nextWindow;

TutorialInstructionsUI* TutorialInstructionsUI::Current() {
    return current->Get();
}

void TutorialInstructionsUI::ShowInstructions(const std::string& text, ScreenSide side, const Vec2& /*offset*/,
                                              bool isNarrow, bool isDismissable, const QZ::Action<>& onDismiss) {
    // Each side but Bottom counts as Center, so Left followed by Top is the same position and
    // keeps the window.
    side = side == ScreenSide::Bottom ? ScreenSide::Bottom : ScreenSide::Center;
    // The latest request wins: a text that still waits for its window is dropped.
    nextWindow->Stop();
    TutorialInstructionsUI* window = Current();
    if (!window) return CreateWindow(text, side, isNarrow, isDismissable, onDismiss);
    // This does not close the open window. The task waits until a call of HideInstructions has
    // done so.
    if (window->_side != side) {
        *nextWindow = engine::StartTask(CreateWindowLater(text, side, isNarrow, isDismissable, onDismiss));
        return;
    }
    window->_replaceDialogueText = text;
    // Only the new step listens, so that the player can dismiss it.
    window->onDismiss = onDismiss;
    window->SetDismissable(isDismissable);
    window->InterruptFadeOut();
}

// The text and the action are taken by value, because the task outlives the call that started it.
Task TutorialInstructionsUI::CreateWindowLater(std::string text, ScreenSide side, bool isNarrow, bool isDismissable,
                                               QZ::Action<> onDismiss) {
    while (Current()) co_await NextFrame();
    CreateWindow(text, side, isNarrow, isDismissable, onDismiss);
}

void TutorialInstructionsUI::CreateWindow(const std::string& text, ScreenSide side, bool isNarrow, bool isDismissable,
                                          const QZ::Action<>& onDismiss) {
    // The window at the lower edge has a single width; isNarrow only matters for the floating one.
    std::string path = "UI/GlobalUI_Elements/UI_FTEDialogue";
    if (side == ScreenSide::Bottom) path += "Bottom";
    else path += isNarrow ? "FloatingNarrow" : "Floating";

    auto* ui = UIHierarchyHelper::Instance();
    SceneObject* placed = ui ? ui->LoadAndPlace(path, eUIType::NewPanel, side) : nullptr;
    auto* window = placed ? placed->Get<TutorialInstructionsUI>() : nullptr;
    if (!window) return;
    *current = window;
    window->SetInstructions(StringUtils::ReplaceTokens(text), isDismissable, onDismiss);
    window->_side = side;
    QZ::Util::SetLayerRecursive(placed, FindLayer("Front"));
    // The step's darkened screen may exist already.
    const Panel& top = *Panel::GetAll().back();
    // If the top panel has order 3 and depth 104, the window gets 3 and 105. OnCreated must have
    // set _panel by now.
    window->_panel->sortingOrder = top.sortingOrder;
    window->_panel->depth = top.depth + 1;
}

void TutorialInstructionsUI::SetInstructions(const std::string& text, bool isDismissable,
                                             const QZ::Action<>& newOnDismiss) {
    instructionsLabel->SetText(text);
    SetDismissable(isDismissable);
    // This adds a listener, whereas ShowInstructions replaces those of an open window.
    onDismiss += newOnDismiss;
}

void TutorialInstructionsUI::SetDismissable(bool isDismissable) {
    _canDismiss = isDismissable;
    if (dismissArrow) dismissArrow->SetActive(isDismissable);
}

void TutorialInstructionsUI::OnCreated() {
    _panel = &GetSceneObject().GetOrAdd<Panel>();
    // Keeps the window invisible until the first OnFrame copies the alpha of uiColor.
    _panel->SetAlpha(0);
}

void TutorialInstructionsUI::OnFrame() {
    if (_panel->GetAlpha() != uiColor.a) _panel->SetAlpha(uiColor.a);
    if (_canDismiss) CheckForTap();
}

// A tap counts when it ends, and only if its beginning was noticed here. Began sets _touchDown, a
// finger that rests or moves changes nothing, and then either Ended or an empty list of touches
// dismisses.
void TutorialInstructionsUI::CheckForTap() {
    const auto touches = GetInput().GetTouches();
    if (!touches.empty() && touches[0].phase == TouchPhase::Began) _touchDown = true;
    if (!_touchDown || (!touches.empty() && touches[0].phase != TouchPhase::Ended)) return;
    // Without this, the next frame without touches would report the same tap again.
    _touchDown = false;
    onDismiss();
}

void TutorialInstructionsUI::OnClick() {
    if (_canDismiss) onDismiss();
}

void TutorialInstructionsUI::HideInstructions(float fadeOutTime) {
    TutorialInstructionsUI* window = Current();
    // If the window is already closing, the caller means the text that is waiting.
    if (!window || window->_fadeOut.IsRunning()) nextWindow->Stop();
    if (!window) return;
    // Taps during the fade must no longer reach the step that has ended.
    window->onDismiss.Clear();
    window->FadeOut(fadeOutTime);
}

void TutorialInstructionsUI::FadeOut(float /*fadeOutTime*/) {
    // Only one fade may run, as all share the same flags. A repeated call starts the half second
    // anew.
    _fadeOut.Stop();
    _fadeOut = StartTask(RunFadeOut());
}

Task TutorialInstructionsUI::RunFadeOut() {
    constexpr float kSecondsForNextText = 0.5f;
    // An interruption while no fade was running leaves its flag set, which would end this fade at
    // once.
    _interruptFadeOut = _fadeOutEnded = false;
    for (float passed = 0; passed < kSecondsForNextText && !_interruptFadeOut; passed += GetClock().delta)
        co_await NextFrame();
    if (fadeAnimation && !_interruptFadeOut) {
        // From here on the animation sets the pace. Without an animator, the window is destroyed
        // right after the wait.
        fadeAnimation->SetInteger("State", 1);
        while (!_fadeOutEnded && !_interruptFadeOut) co_await NextFrame();
    }
    if (!_interruptFadeOut) Destroy(&GetSceneObject());
    _interruptFadeOut = _fadeOutEnded = false;
}

void TutorialInstructionsUI::InterruptFadeOut() {
    // Stops a running fade before it destroys the window. With an animator, the old text stays
    // until the animation calls ReplaceDialogue.
    _interruptFadeOut = true;
    if (fadeAnimation) fadeAnimation->SetBool("Interrupt", true);
    else ReplaceDialogue();
}

void TutorialInstructionsUI::ReplaceDialogue() {
    _fadeOutEnded = true;
    if (fadeAnimation) {
        fadeAnimation->SetBool("Interrupt", false);
        fadeAnimation->SetInteger("State", 0);
    }
    // The waiting text is used up, so a further call without a new one leaves the label alone.
    if (_replaceDialogueText) instructionsLabel->SetText(*std::exchange(_replaceDialogueText, {}));
}

}  // namespace game
