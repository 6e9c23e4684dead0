/*
 * Builds the ready-made options for the dialog's styles. The plain styles set buttons, title and
 * onClose, and the custom ones start from them and add labels and a look. Texts are looked up at
 * each call, so an option has the language of the moment it was made.
 */
#include "ui/common/dialogs/UICustomeDialogueOption.h"

#include "content/texts/Localizer.h"

namespace game {

using QZ::Localizer::GetString;
using enum eUIDialogueButtons;

using Option = UICustomeDialogueOption;

std::string Option::TitleConfirm() {
    return GetString("ID_DIALOG_TITLE_CONFIRM");
}

std::string Option::TitleWarning() {
    return GetString("ID_DIALOG_TITLE_WARNING");
}

std::string Option::TitleError() {
    return GetString("ID_DIALOG_TITLE_ERROR");
}

std::string Option::TitleTips() {
    return GetString("ID_DIALOG_TITLE_TIPS");
}

std::string Option::ButtonOk() {
    return GetString("ID_DIALOG_BUTTON_OK");
}

std::string Option::ButtonGo() {
    return GetString("ID_DIALOG_BUTTON_GO");
}

std::string Option::ButtonCancel() {
    return GetString("ID_DIALOG_BUTTON_CANCEL");
}

std::string Option::ButtonAccept() {
    return GetString("ID_DIALOG_BUTTON_ACCEPT");
}

std::string Option::ButtonReject() {
    return GetString("ID_DIALOG_BUTTON_DECLINE");
}

Option Option::StyleConfirm() {
    // The empty DefaultOnClose matters: an option without any onClose isn't closed by its buttons.
    return {.buttons = Accept | Cancel, .title = TitleConfirm(), .onClose = &DefaultOnClose};
}

Option Option::StyleAlert() {
    return {.buttons = Accept, .title = TitleWarning(), .onClose = &DefaultOnClose};
}

Option Option::StyleError() {
    return {.buttons = Accept, .title = TitleError(), .onClose = &DefaultOnClose};
}

Option Option::StylePrompt() {
    Option option = StyleConfirm();
    // Empty but present, which is what makes the input field appear.
    option.input = "";
    return option;
}

Option Option::StyleResponse() {
    return {.buttons = Accept | Decline, .title = TitleTips(), .onClose = &DefaultOnClose};
}

Option Option::StyleTips() {
    // Keeps None, whose value 1 shares no bit with 2, 4 or 8, so no button appears. Without
    // onClose the back key has no effect either, and other code has to close the dialog.
    return {.title = TitleTips()};
}

// Changes only the OK label, the alignment and the minimum height; buttons, title and onClose stay
// as the style has set them.
static Option WithOk(Option option) {
    option.accept = Option::ButtonOk();
    option.alignment = Alignment::Left;
    option.minHeight = Option::ThreeLineHeight;
    return option;
}

Option Option::CustomStyleConfirm() {
    Option option = WithOk(StyleConfirm());
    option.cancel = ButtonCancel();
    return option;
}

Option Option::CustomStyleAlert() {
    return WithOk(StyleAlert());
}

Option Option::CustomStyleError() {
    return WithOk(StyleError());
}

Option Option::CustomStylePrompt() {
    Option option = WithOk(StylePrompt());
    option.cancel = ButtonCancel();
    // Takes back the 180 from WithOk, so the body keeps the template's height.
    option.minHeight = 0;
    option.hideBodyBackground = true;
    return option;
}

Option Option::CustomStyleResponse() {
    // Doesn't use WithOk, since it has its own accept label and no minimum height.
    Option option = StyleResponse();
    option.accept = ButtonAccept();
    option.decline = ButtonReject();
    option.alignment = Alignment::Left;
    return option;
}

Option Option::CustomStyleTips() {
    Option option = StyleTips();
    option.alignment = Alignment::Left;
    return option;
}

}  // namespace game
