/*
 * Shows dialogs one after the other in a single shared object, which is loaded on demand and
 * destroys itself when nothing is left to show. The styles and Show lead to ShowNow, or to the
 * queue if a dialog is open or others wait. A button goes through Press to CloseWith, which closes
 * the dialog and calls onClose a frame later. OnRemoveFromStack then shows the next option from
 * the queue. How the dialog was closed matters: without a button, the waiting options are dropped.
 */
#include "ui/common/dialogs/UICustomDialogue.h"

#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/placement/TableLayout.h"
#include "engine/ui/widgets/Label.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/stack/DialogFactory.h"
#include "ui/framework/stack/GuideHooks.h"

#include <algorithm>

namespace game {

using enum eUIDialogueButtons;
using Content = UICustomeDialogueOption;

DESCRIBE_MEMBERS(UICustomDialogue, layoutTable, buttonGrid, acceptButton, declineButton, cancelButton, header, body,
                 bodyBackground, input)

static UICustomDialogue& GetSharedDialog() {
    static Global<Ref<UICustomDialogue>> shared;
    // The dialog destroys itself when its queue runs out, so the stored reference may be dead and
    // a new one is loaded.
    if (UIController::IsDestroyed(shared->Get())) {
        SceneObject* placed = UIHierarchyHelper::Instance()->LoadAndPlace("UI/Dialogue", eUIType::NewPanel, {}, true);
        *shared = placed->Get<UICustomDialogue>();
        // Hidden until it has something to show.
        placed->SetActive(false);
    }
    return **shared;
}
// Gets the function and not a dialog, since the dialog may have to be loaded again later.
static const DialogFactory factory(&GetSharedDialog);

static Label* LabelOf(const SceneObject& part) {
    return part.GetBelow<Label>(Search::All);
}

static std::string LabelText(const Ref<Button>& button) {
    const Label* label = button ? LabelOf(button->GetSceneObject()) : nullptr;
    return label ? label->GetText() : "";
}

// Remembers the template's texts and measures before the first ShowNow overwrites them. Later
// options fall back on these values, not on what the previous option has left.
void UICustomDialogue::OnCreated() {
    if (const Label* text = body ? LabelOf(*body) : nullptr) {
        look.alignment = text->GetAlignment();
        look.overflow = text->GetOverflow();
        look.height = text->GetHeight();
        look.spacing = text->GetSpacing();
    }
    look.accept = LabelText(acceptButton);
    look.decline = LabelText(declineButton);
    look.cancel = LabelText(cancelButton);
}

// Content

void UICustomDialogue::ShowStyle(Content style, std::string text, const OnUIDialogueButtonClick& onclose) {
    style.body = std::move(text);
    // Without a callback the style keeps its own onClose, which decides whether buttons close the
    // dialog.
    if (onclose) style.onClose = onclose;
    Show(std::move(style));
}

void UICustomDialogue::Confirm(std::string text, const OnUIDialogueButtonClick& onclose) {
    ShowStyle(Content::CustomStyleConfirm(), std::move(text), onclose);
}
void UICustomDialogue::Alert(std::string text, const OnUIDialogueButtonClick& onclose) {
    ShowStyle(Content::CustomStyleAlert(), std::move(text), onclose);
}
void UICustomDialogue::Error(std::string text, const OnUIDialogueButtonClick& onclose) {
    // Requests that are refused together mostly share their reason, and the player needs to read it only once.
    const auto hasThisText = [&](const Content& option) { return option.body == text; };
    // IsOpen is needed as well, since shown keeps its value until the closing dialog has left the
    // stack. An error with a callback is shown even if its text is a repeat, because its caller
    // waits for the answer.
    const bool isThere = (IsOpen() && shown && hasThisText(*shown)) || std::ranges::any_of(queue, hasThisText);
    if (isThere && !onclose) return;
    ShowStyle(Content::CustomStyleError(), std::move(text), onclose);
}
void UICustomDialogue::Prompt(std::string text, const OnUIDialogueButtonClick& onclose) {
    ShowStyle(Content::CustomStylePrompt(), std::move(text), onclose);
}
void UICustomDialogue::Response(std::string text, const OnUIDialogueButtonClick& onclose) {
    ShowStyle(Content::CustomStyleResponse(), std::move(text), onclose);
}
void UICustomDialogue::Tips(std::string text) {
    ShowStyle(Content::CustomStyleTips(), std::move(text), {});
}

void UICustomDialogue::Show(Content option) {
    // Keeps the buttons working when the owner of the callback is gone.
    if (option.onClose) option.onClose.Add(&Content::DefaultOnClose);
    // The queue can hold options while the dialog is closed, between one dialog and the next. A
    // new option then goes behind them instead of overtaking them.
    if (IsOpen() || !queue.empty()) queue.push_back(std::move(option));
    else ShowNow(std::move(option));
}

void UICustomDialogue::ShowNow(Content option) {
    shown = std::move(option);
    // Assumes a closing without a button until CloseWith says otherwise.
    clearsQueue = true;
    Open();
    if (header) {
        header->SetActive(shown->title.has_value());
        for (Label* label : header->GetAllBelow<Label>(Search::All)) label->SetText(shown->title.value_or(""));
    }
    if (input) {
        // An empty string still shows the field; only a missing value hides it.
        input->GetSceneObject().SetActive(shown->input.has_value());
        input->SetValue(shown->input.value_or(""));
    }
    ShowBody(*shown);
    ShowButtons(*shown);
    if (layoutTable) layoutTable->RepositionLater();
}

void UICustomDialogue::ShowBody(const Content& option) {
    if (bodyBackground) bodyBackground->SetEnabled(!option.hideBodyBackground);
    if (!body) return;
    body->SetActive(option.body.has_value());
    Label* text = LabelOf(*body);
    if (!text) return;
    text->SetText(option.body.value_or(""));
    text->SetAlignment(option.alignment.value_or(look.alignment));
    // A lineSpace of 0 stands for the template's spacing.
    text->SetSpacing({look.spacing.x, option.lineSpace ? static_cast<float>(option.lineSpace) : look.spacing.y});
    // Takes back what a previous option with a minHeight has changed, before the height is
    // compared.
    text->SetOverflow(look.overflow);
    text->SetHeight(look.height);
    // If the text is 120 high and minHeight is 180, it gets 180 and shrinks its content to fit.
    // With the default of 0 it stays as the template has it.
    if (text->GetHeight() >= option.minHeight) return;
    text->SetOverflow(Overflow::ShrinkContent);
    text->SetHeight(option.minHeight);
}

void UICustomDialogue::ShowButtons(const Content& option) {
    const auto show = [&](const Ref<Button>& button, eUIDialogueButtons flag, const std::string& text, auto handler) {
        if (!button) return;
        // Accept | Cancel is 2 | 8 = 10, so the test for Decline, 10 & 4, gives 0 and hides that
        // button.
        button->GetSceneObject().SetActive(static_cast<int>(option.buttons) & static_cast<int>(flag));
        if (Label* label = LabelOf(button->GetSceneObject())) label->SetText(text);
        // The buttons outlive the option, and without this a second dialog would handle one click
        // twice.
        button->onClick.Clear();
        button->onClick.Add(this, handler);
    };
    show(acceptButton, Accept, option.accept.value_or(look.accept), &UICustomDialogue::OnAcceptButtonClick);
    show(declineButton, Decline, option.decline.value_or(look.decline), &UICustomDialogue::OnDeclineButtonClick);
    show(cancelButton, Cancel, option.cancel.value_or(look.cancel), &UICustomDialogue::OnCancelButtonClick);
    if (buttonGrid) buttonGrid->Reposition();
}

// Closing

void UICustomDialogue::Press(eUIDialogueButtons button) {
    // Ignores further clicks once the dialog is closing, so that it isn't answered twice.
    if (!IsOpen() || !shown) return;
    // Written before the copy below, so both callbacks get the typed text. Other buttons pass on
    // the initial text.
    if (button == Accept && input && shown->input) shown->input = input->GetValue();
    // The callback may close the dialog.
    const Content option = *shown;
    option.onClick(button, option);
    if (option.onClose) QZ::Coroutines::Run(CloseWith(this, button, option));
}

/// Only accepts if there is no other way out.
bool UICustomDialogue::OnBackKey() {
    // Its only button leads out of the game, and the dialog stays.
    if (shown && !shown->onClose) return true;
    const auto isShown = [this](eUIDialogueButtons button) {
        return shown && (static_cast<int>(shown->buttons) & static_cast<int>(button));
    };
    // The order is the priority: with Accept and Decline shown, the back key declines.
    const auto buttons = {Cancel, Decline, Accept};
    const auto pressed = std::ranges::find_if(buttons, isShown);
    if (pressed != buttons.end()) Press(*pressed);
    return true;
}

// Takes its parameters by value, because it goes on after Press has returned, when shown may be
// reset or hold the next option and the dialog may be gone.
Task UICustomDialogue::CloseWith(Ref<UICustomDialogue> dialog, eUIDialogueButtons button, Content option) {
    if (dialog) {
        // Must be set before Close, so that OnRemoveFromStack keeps the queue.
        dialog->clearsQueue = false;
        dialog->Close();
    }
    co_await NextFrame();
    option.onClose(button, option);
}

void UICustomDialogue::OnFocus() {
    const FocusViewKeeper keeper;
    Super::OnFocus();
}

Task UICustomDialogue::OnAddToStack() {
    co_await Super::OnAddToStack();
    // A tap beside the dialog is no answer.
    if (mTrigger) mTrigger->onClick.Clear();
}

Task UICustomDialogue::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    shown.reset();
    // With B and C waiting behind A, a button on A brings up B. If B is then closed from
    // elsewhere, C is dropped.
    if (clearsQueue) queue.clear();
    co_await EndOfFrame();
    if (!queue.empty()) {
        Content next = std::move(queue.front());
        queue.pop_front();
        ShowNow(std::move(next));
    } else if (!IsOpen()) {
        // Reached only if Show hasn't opened the dialog again during the wait above.
        DestroySelf();
    }
}

}  // namespace game
