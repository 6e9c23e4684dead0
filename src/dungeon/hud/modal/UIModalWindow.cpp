/*
 * Runs a modal window from opening to closing and passes on one button press. SetModel takes over
 * the action and the texts, and the three button handlers end in Answer, which calls the action.
 * _hasAnswered is the latch they share: the first press sets it, and so does leaving the stack,
 * and later presses are ignored until Reset. The tweens begun on opening are kept, since closing
 * plays the same ones backwards.
 */
#include "dungeon/hud/modal/UIModalWindow.h"

#include "core/json/Flag.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/audio/CorvaneAudio.h"

namespace game {

DESCRIBE_MEMBERS(UIModalWindow, title, acceptButton, declineButton, cancelButton, body, OnConfirm, OnRefuse, OnCancel)

constexpr eModalButtons kButtons[] = {eModalButtons::Accept, eModalButtons::Decline, eModalButtons::Cancel};

void UIModalWindow::OnCreated() {
    // The window fades in when it is opened.
    if (auto* first = GetSceneObject().GetBelow<Rectangle>(Search::All)) first->SetAlpha(0);
}

// Null if the template lacks the button, and also for a combination such as Accept | Decline,
// which matches no case.
ImageButton* UIModalWindow::GetButton(eModalButtons button) const {
    switch (button) {
        case eModalButtons::Accept: return acceptButton.Get();
        case eModalButtons::Decline: return declineButton.Get();
        case eModalButtons::Cancel: return cancelButton.Get();
    }
    return nullptr;
}

void UIModalWindow::SetModel(const UIModalModel& model) {
    _action = model.action;
    _canAutoBackstack = model.canAutoBackstack;
    if (title && model.textTitle) title->SetText(*model.textTitle);
    if (body && model.textBody) body->SetText(*model.textBody);
    for (const auto& [value, caption] : model.buttons) {
        const ImageButton* button = GetButton(value);
        Label* label = button ? button->GetSceneObject().GetBelow<Label>(Search::All) : nullptr;
        if (label) label->SetText(caption);
    }
}

void UIModalWindow::SetButtonsEnabled(eModalButtons buttons, bool enabled) {
    for (const eModalButtons value : kButtons) {
        // For Accept | Cancel, which is 5, the loop changes the buttons 1 and 4 and skips 2.
        if (!QZ::Flag::IsSet(buttons, value)) continue;
        if (ImageButton* button = GetButton(value)) button->SetClickable(enabled);
    }
}

void UIModalWindow::Answer(const ImageButton* button, eModalButtons value) {
    // A missing or unclickable button returns before the latch is set, so it doesn't use up the
    // answer.
    if (!button || !button->IsClickable() || _hasAnswered) return;
    // Set before the call, so that a press that arrives while the action runs is ignored.
    _hasAnswered = true;
    _action(value);
}

Task UIModalWindow::OnAddToStack() {
    constexpr float kSeconds = 0.2f;
    if (_playDialogueSFX) CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_Dialogue_Open);
    GetSceneObject().SetLocalScale(Vec3(0.5f));
    // The queue hides a window by its panel, but the tween fades the first part of it.
    if (auto* panel = GetSceneObject().Get<Panel>()) panel->SetAlpha(1);
    if (auto* first = GetSceneObject().GetBelow<Rectangle>(Search::All)) first->SetAlpha(0);
    _ts = &TweenScale::Begin(GetSceneObject(), kSeconds, Vec3(1));
    _ta = &TweenAlpha::Begin(GetSceneObject(), kSeconds, 1);
    co_await Super::OnAddToStack();
    while (_ta->GetFactor() < 1) co_await NextFrame();
    OnPopinAnimationEnds();
}

Task UIModalWindow::OnRemoveFromStack() {
    // A button that is pressed while the window fades out would close the screen below, too.
    const bool wasAnswered = std::exchange(_hasAnswered, true);
    if (_playDialogueSFX) CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_Dialogue_Close);
    if (_playFadeOut && _ta && _ts) {
        // Jumps to the end first, so that a window that is removed in the middle of its opening
        // still closes from full size and opacity.
        _ta->SetFactor(1);
        _ts->SetFactor(1);
        _ta->PlayReverse();
        _ts->PlayReverse();
        while (_ta->GetFactor() > 0 || _ts->GetFactor() > 0) co_await NextFrame();
    }
    // The window counts as answered, so the action isn't called. Only windows that override OnCancel react to this.
    if (!wasAnswered) OnCancel();
    co_await Super::OnRemoveFromStack();
}

}  // namespace game
