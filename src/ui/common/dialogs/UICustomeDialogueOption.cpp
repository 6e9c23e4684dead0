#include "ui/common/dialogs/UICustomeDialogueOption.h"

#include "content/texts/Localizer.h"

namespace game {

using QZ::Localizer::GetString;
using enum eUIDialogueButtons;

using Option = UICustomeDialogueOption;

static Option WithOk(const char* title) {
    return {.buttons = Accept,
            .title = GetString(title),
            .onClose = &Option::DefaultOnClose,
            .accept = GetString("ID_DIALOG_BUTTON_OK"),
            .alignment = Alignment::Left,
            .minHeight = Option::ThreeLineHeight};
}

static Option WithOkAndCancel() {
    Option option = WithOk("ID_DIALOG_TITLE_CONFIRM");
    option.buttons = Accept | Cancel;
    option.cancel = GetString("ID_DIALOG_BUTTON_CANCEL");
    return option;
}

Option Option::CustomStyleConfirm() {
    return WithOkAndCancel();
}

Option Option::CustomStyleAlert() {
    return WithOk("ID_DIALOG_TITLE_WARNING");
}

Option Option::CustomStyleError() {
    return WithOk("ID_DIALOG_TITLE_ERROR");
}

Option Option::CustomStylePrompt() {
    Option option = WithOkAndCancel();
    option.input = "";
    option.minHeight = 0;
    option.hideBodyBackground = true;
    return option;
}

Option Option::CustomStyleResponse() {
    return {.buttons = Accept | Decline,
            .title = GetString("ID_DIALOG_TITLE_TIPS"),
            .onClose = &DefaultOnClose,
            .accept = GetString("ID_DIALOG_BUTTON_ACCEPT"),
            .decline = GetString("ID_DIALOG_BUTTON_DECLINE"),
            .alignment = Alignment::Left};
}

Option Option::CustomStyleTips() {
    return {.title = GetString("ID_DIALOG_TITLE_TIPS"), .alignment = Alignment::Left};
}

}  // namespace game
