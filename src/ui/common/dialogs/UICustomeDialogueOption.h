#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "engine/ui/text/SymbolText.h"

#include <optional>
#include <string>

namespace game {

/// The buttons of a dialog, as bits.
ENUM(eUIDialogueButtons, None = 1, Accept = 2, Decline = 4, Cancel = 8)

constexpr eUIDialogueButtons operator|(eUIDialogueButtons a, eUIDialogueButtons b) {
    return static_cast<eUIDialogueButtons>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}

struct UICustomeDialogueOption;
using OnUIDialogueButtonClick = Delegate<void(eUIDialogueButtons button, const UICustomeDialogueOption& option)>;

/// What a UICustomDialogue shows. The styles fill in what dialogs of one kind have in common.
struct UICustomeDialogueOption {
    eUIDialogueButtons buttons = eUIDialogueButtons::None;
    /// A part without a text isn't shown.
    std::optional<std::string> title = {};
    std::optional<std::string> body = {};
    /// The initial text of the input field, and after accepting, the text that the player has typed.
    std::optional<std::string> input = {};
    /// Called after a button has closed the dialog. Without it, buttons don't close the dialog.
    OnUIDialogueButtonClick onClose = {};
    /// Called at every press of a button.
    OnUIDialogueButtonClick onClick = {};
    /// For the caller.
    Value param = {};

    // Where these say nothing, the dialog looks as its template does.
    std::optional<std::string> accept = {};
    std::optional<std::string> decline = {};
    std::optional<std::string> cancel = {};
    std::optional<Alignment> alignment = {};
    int minHeight = 0;
    int lineSpace = 0;
    bool hideBodyBackground = false;

    static constexpr int TwoLineHeight = 120;
    static constexpr int ThreeLineHeight = 180;

    // The usual titles and labels, in the player's language.
    static std::string TitleConfirm();
    static std::string TitleWarning();
    static std::string TitleError();
    static std::string TitleTips();
    static std::string ButtonOk();
    static std::string ButtonGo();
    static std::string ButtonCancel();
    static std::string ButtonAccept();
    static std::string ButtonReject();

    // These leave the labels and the look to the dialog's template.
    static UICustomeDialogueOption StyleConfirm();
    static UICustomeDialogueOption StyleAlert();
    static UICustomeDialogueOption StyleError();
    /// Asks for a text.
    static UICustomeDialogueOption StylePrompt();
    static UICustomeDialogueOption StyleResponse();
    /// Has no buttons and stays.
    static UICustomeDialogueOption StyleTips();

    // The same with labels and a look of their own.
    static UICustomeDialogueOption CustomStyleConfirm();
    static UICustomeDialogueOption CustomStyleAlert();
    static UICustomeDialogueOption CustomStyleError();
    static UICustomeDialogueOption CustomStylePrompt();
    static UICustomeDialogueOption CustomStyleResponse();
    static UICustomeDialogueOption CustomStyleTips();

    /// For an option that only wants to be closed by its buttons.
    static void DefaultOnClose(eUIDialogueButtons, const UICustomeDialogueOption&) {}
};

}  // namespace game
