#pragma once

#include "ui/common/dialogs/UICustomeDialogueOption.h"
#include "ui/framework/stack/IBackKeyHandler.h"
#include "ui/framework/stack/UIController.h"

#include <deque>

namespace engine {
class Grid;
class Label;
class TableLayout;
class TextInput;
class Widget;
enum class Overflow : int32_t;
}  // namespace engine

namespace game {

/// The dialog for questions and errors that must not be missed. There is one, which UIStack::GetDialog gives. It shows
/// one thing after the other:
///
///     UIStack::Instance()->GetDialog().Error(response.localizedError);
class UICustomDialogue : public UIController, public IBackKeyHandler {
    DESCRIBE(UICustomDialogue, UIController)
public:
    Ref<TableLayout> layoutTable;
    Ref<Grid> buttonGrid;
    Ref<Button> acceptButton;
    Ref<Button> declineButton;
    Ref<Button> cancelButton;
    Ref<SceneObject> header;
    Ref<SceneObject> body;
    Ref<Widget> bodyBackground;
    Ref<TextInput> input;

    /// Shows it when those before it are closed.
    void Show(UICustomeDialogueOption option);
    using UIController::Show;

    // The styles. Each calls back with the button that closed it.
    void Confirm(std::string text, const OnUIDialogueButtonClick& onclose = {});
    void Alert(std::string text, const OnUIDialogueButtonClick& onclose = {});
    void Error(std::string text, const OnUIDialogueButtonClick& onclose = {});
    void Prompt(std::string text, const OnUIDialogueButtonClick& onclose = {});
    void Response(std::string text, const OnUIDialogueButtonClick& onclose = {});
    void Tips(std::string text);

    /// What is shown now.
    const std::optional<UICustomeDialogueOption>& Option() const { return shown; }

    void OnAcceptButtonClick() { Press(eUIDialogueButtons::Accept); }
    void OnDeclineButtonClick() { Press(eUIDialogueButtons::Decline); }
    void OnCancelButtonClick() override { Press(eUIDialogueButtons::Cancel); }

    bool ShowUIBlocker() const override { return true; }
    bool CanAutoBackstack() const override { return false; }
    bool OnBackKey() override;
    void OnFocus() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

private:
    void ShowStyle(UICustomeDialogueOption style, std::string text, const OnUIDialogueButtonClick& onclose);
    void ShowNow(UICustomeDialogueOption option);
    void ShowBody(const UICustomeDialogueOption& option);
    void ShowButtons(const UICustomeDialogueOption& option);
    void Press(eUIDialogueButtons button);
    static Task CloseWith(Ref<UICustomDialogue> dialog, eUIDialogueButtons button, UICustomeDialogueOption option);

    std::optional<UICustomeDialogueOption> shown;
    std::deque<UICustomeDialogueOption> queue;
    /// Removing the dialog without a button also drops those that wait in the queue.
    bool clearsQueue = true;

    /// The template's own look, for options that don't change it.
    struct Look {
        Alignment alignment{};
        Overflow overflow{};
        int height = 0;
        Vec2 spacing{0};
        std::string accept;
        std::string decline;
        std::string cancel;
    };
    Look look;
};

}  // namespace game
