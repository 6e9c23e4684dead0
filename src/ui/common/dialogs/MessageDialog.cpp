/*
 * Shows one shared message box and hands the player's answer to a callback. OnCreated registers
 * the box as the instance that the static functions work on. Show first fills the texts, buttons
 * and callback, then opens the box and blocks the other screens. A button or the back key ends in
 * Answer, which closes the box before it calls back, while HideCurrent closes it and drops the
 * callback.
 */
#include "ui/common/dialogs/MessageDialog.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/placement/TableLayout.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/stack/GuideHooks.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(MessageDialog, m_Control, m_Header, m_CloseButton, m_OKButton, m_CancelButton, m_Title, m_Content,
                 m_OKLabel, m_CancelLabel, m_Grid, m_Table)
DESCRIBE_MEMBERS(UIMessageDialogComponent, title, content, ok, cancel, hideHeader, hideCancelButton, hideCloseButton,
                 alignment, ShowMessage)

static Global<Ref<MessageDialog>> instance;

void MessageDialog::OnCreated() {
    *instance = this;
    m_OKButton->onClick.Add(this, &MessageDialog::OnOKButtonClick);
    m_CancelButton->onClick.Add(this, &MessageDialog::OnDialogCancelButtonClick);
    m_CloseButton->onClick.Add(this, &MessageDialog::OnCloseButtonClick);
    // Stays small and inactive until ShowBox sets the scale back to 1.
    m_Control->SetLocalScale({0.1f, 0.1f, 1});
    m_Control->SetActive(false);
}

void MessageDialog::Show(const Message& message) {
    // Without a box the message is dropped, and its onClose isn't called.
    if (!*instance) return;
    (*instance)->Fill(message);
    (*instance)->ShowBox();
}

// Takes the question by value, since it overwrites the cancel label, the close button's state, the
// alignment and onClose. Whatever the caller has set there is lost.
void MessageDialog::Ask(Message question, const Delegate<void()>& onYes, bool hasCloseButton) {
    if (question.ok.empty()) question.ok = QZ::Localizer::GetString("ID_DIALOG_BUTTON_OK");
    question.cancel = QZ::Localizer::GetString("ID_DIALOG_BUTTON_CANCEL");
    question.hideCloseButton = !hasCloseButton;
    question.alignment = Alignment::Center;
    // Holds its own copy of onYes, because the answer comes long after Ask has returned. Cancel
    // (1) and close (2) both end without a call.
    question.onClose = [onYes](int result) {
        if (result == 0) onYes();
    };
    Show(question);
}

void MessageDialog::Fill(const Message& message) {
    constexpr int kContentWidth = 1150;
    // A message without a title hides the label but leaves the header to hideHeader.
    m_Title->GetSceneObject().SetActive(!message.title.empty());
    ZVUIUtil::SetSelfAndChildText(m_Title.Get(), message.title);
    m_Content->SetWidth(kContentWidth);
    m_Content->SetAlignment(message.alignment);
    ZVUIUtil::SetText(m_Content.Get(), message.content, true);
    ZVUIUtil::SetText(m_OKLabel.Get(), message.ok, true);
    ZVUIUtil::SetText(m_CancelLabel.Get(), message.cancel, true);
    onClose = message.onClose;
    m_Header->SetActive(!message.hideHeader);
    m_CancelButton->GetSceneObject().SetActive(!message.hideCancelButton);
    m_CloseButton->GetSceneObject().SetActive(!message.hideCloseButton);
}

/// The box is made for wide screens.
static void FitToScreen(SceneObject& box) {
    constexpr float kBoxWidth = 1300;
    const auto* root = box.GetInParents<UIRoot>();
    // Shrinks the box on narrow screens but doesn't enlarge it: a width of 1040 gives 1040 / 1300
    // = 0.8, and a width of 1950 gives 1.5, which is cut to 1.
    if (root) box.SetLocalScale(Vec3(std::min(root->GetScreenSize().x / kBoxWidth, 1.0f)));
}

static void BlockOtherScreens(bool isBlocked) {
    if (auto* ui = UIHierarchyHelper::Instance()) ui->SetBlockPanel(isBlocked);
}

void MessageDialog::ShowBox() {
    FitToScreen(GetSceneObject());
    // Closed and opened again, since moving it to the top would close the screens above it, and one of them may show an
    // error.
    if (IsOpen() && !UIStack::Instance()->IsTop(*this)) Close();
    // Comes after the Close above, whose OnRemoveFromStack lifts the block.
    BlockOtherScreens(true);
    Open();
    // Fill may have shown or hidden buttons, so they are arranged anew for this message.
    m_Grid->Reposition();
    if (m_Table) m_Table->RepositionLater();
    m_Control->SetLocalScale(Vec3(1));
    StartBootFlash();
}

/// Runs however the box is closed, so that the other screens never stay blocked.
Task MessageDialog::OnRemoveFromStack() {
    // Done before the wait, so that the other screens don't depend on how long the base class
    // takes.
    BlockOtherScreens(false);
    co_await Super::OnRemoveFromStack();
}

void MessageDialog::Answer(int result) {
    // Closes first: if the callback shows another message, a later Hide would close that one.
    Hide();
    // The callback may show the next message, and so replace onClose.
    std::exchange(onClose, {})(result);
}

/// Only accepts if there is no other way out.
bool MessageDialog::OnBackKey() {
    // Goes from the most harmless answer to the least: close gives 2, else cancel gives 1, else OK
    // gives 0.
    if (m_CloseButton->GetSceneObject().IsActive()) OnCloseButtonClick();
    else if (m_CancelButton->GetSceneObject().IsActive()) OnDialogCancelButtonClick();
    else OnOKButtonClick();
    return true;
}

void MessageDialog::HideCurrent() {
    if (!*instance || !(*instance)->IsOpen()) return;
    (*instance)->Hide();
    (*instance)->ClearOnClose();
}

void MessageDialog::SetHigher(float higher) {
    if (!*instance) return;
    SceneObject& box = (*instance)->GetSceneObject();
    // Keeps x and y and replaces only z.
    box.SetLocalPosition({Vec2(box.GetLocalPosition()), higher});
}

void MessageDialog::OnFocus() {
    // Has to live until the base class's OnFocus is done, so it is created before the call.
    const FocusViewKeeper keeper;
    Super::OnFocus();
}

void UIMessageDialogComponent::ShowMessage() {
    // Passes no onClose, so the answer has no effect beyond closing the box.
    MessageDialog::Show({.title = title,
                         .content = content,
                         .ok = ok,
                         .cancel = cancel,
                         .hideHeader = hideHeader,
                         .hideCancelButton = hideCancelButton,
                         .hideCloseButton = hideCloseButton,
                         .alignment = alignment});
}

}  // namespace game
