#pragma once

#include "engine/ui/text/SymbolText.h"
#include "ui/framework/stack/IBackKeyHandler.h"
#include "ui/framework/stack/UIController.h"

#include <string>

namespace engine {
class Grid;
class Label;
class TableLayout;
}  // namespace engine

namespace game {

/// The content of a message box, in the player's language.
struct Message {
    /// 0 for the OK button, 1 for cancel, 2 for close.
    using OnClose = Delegate<void(int result)>;

    std::string title = {};
    std::string content = {};
    std::string ok = {};
    std::string cancel = {};
    bool hideHeader = false;
    bool hideCancelButton = false;
    bool hideCloseButton = false;
    OnClose onClose = {};
    Alignment alignment = Alignment::Left;
};

/// The game's message box, for what players ask for or do wrong. There is one; a new message takes the place of the old
/// one, whose callback never runs.
///
///     MessageDialog::Show({.content = text, .ok = GetString("ID_DIALOG_BUTTON_OK"), .hideCancelButton = true});
class MessageDialog : public UIController, public IBackKeyHandler {
    DESCRIBE(MessageDialog, UIController)
public:
    Ref<SceneObject> m_Control;
    Ref<SceneObject> m_Header;
    Ref<Button> m_CloseButton;
    Ref<Button> m_OKButton;
    Ref<Button> m_CancelButton;
    Ref<Label> m_Title;
    Ref<Label> m_Content;
    Ref<Label> m_OKLabel;
    Ref<Label> m_CancelLabel;
    Ref<Grid> m_Grid;
    Ref<TableLayout> m_Table;

    /// Nothing happens before there is a box.
    static void Show(const Message& message);
    /// Shows a question with the buttons "OK" and "Cancel", and calls onYes if the answer is OK. The question may have
    /// a text of its own for OK.
    static void Ask(Message question, const Delegate<void()>& onYes, bool hasCloseButton = false);
    /// Closes it without an answer.
    static void HideCurrent();
    /// Sets the box's z position: how near to the camera it is.
    static void SetHigher(float higher);

    void Hide() { Close(); }
    void ClearOnClose() { onClose.Clear(); }

    void OnOKButtonClick() { Answer(0); }
    void OnDialogCancelButtonClick() { Answer(1); }
    void OnCloseButtonClick() { Answer(2); }

    bool CanAutoBackstack() const override { return false; }
    bool OnBackKey() override;
    bool Visibility() const override { return m_Control->IsActive(); }
    void Show(bool isShowing) override { m_Control->SetActive(isShowing); }
    void OnFocus() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

private:
    void Fill(const Message& message);
    void ShowBox();
    void Answer(int result);

    Message::OnClose onClose;
};

/// Shows a message that its template has written down, for buttons that explain something.
class UIMessageDialogComponent : public Component {
    DESCRIBE(UIMessageDialogComponent, Component)
public:
    std::string title;
    std::string content;
    std::string ok;
    std::string cancel;
    bool hideHeader = false;
    bool hideCancelButton = false;
    bool hideCloseButton = false;
    Alignment alignment = Alignment::Left;

    void ShowMessage();
};

}  // namespace game
