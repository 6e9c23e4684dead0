/*
 * Gives screens short calls for telling and asking the player something. Tips, notices and
 * questions go through MessageTemplateManager and follow its rules for showing boxes. Alerts and
 * failures open the MessageDialog directly, so they appear even when isSceneLoop would hold a box
 * back.
 */
#include "ui/common/messages/Notices.h"

#include "content/texts/Localizer.h"
#include "gamedata/Messages.h"
#include "service/Hub.h"
#include "service/Response.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/messages/MessageTemplateManager.h"

namespace game {

using namespace QZ;

static std::string Translate(const std::string& textOrId) {
    return textOrId.starts_with("ID_") ? Localizer::GetString(textOrId) : textOrId;
}

static OnMessageClosed OnOk(const Action<>& onYes) {
    return [onYes](int32_t button) {
        // Button 0 is OK; every other answer is ignored.
        if (button == 0) onYes();
    };
}

void ShowTip(const std::string& textOrId) {
    MessageTemplateManager::ShowMessage(eMessageUIType::FloatingText, textOrId);
}

void ShowNotice(const std::string& textOrId) {
    MessageTemplateManager::ShowMessage(eMessageUIType::MessageDialogue_1, textOrId);
}

void ShowAlert(const std::string& textOrId, const Action<>& onClosed, const AlertLabels& labels) {
    // This path does not pass through the manager, so the text ids are resolved here.
    MessageDialog::Show({.title = Translate(labels.title),
                         .content = Translate(textOrId),
                         .ok = Translate(labels.button),
                         .hideHeader = labels.title.empty(),
                         .hideCancelButton = true,
                         .hideCloseButton = true,
                         .onClose = [onClosed](int) { onClosed(); },
                         .alignment = Alignment::Center});
}

void ShowFailure(const Lumox::Response& response, const Action<>& onClosed, const AlertLabels& labels) {
    // Checked first, so a dropped response stays silent even if it is also fatal.
    if (response.dropped) return;
    if (response.fatal) return Lumox::Hub::Instance().FatalError(response.localizedError());
    ShowAlert(response.localizedError(), onClosed, labels);
}

void AskToConfirm(const std::string& textOrId, const Action<>& onYes) {
    MessageTemplateManager::ShowMessage(eMessageUIType::MessageDialogue_2, textOrId, OnOk(onYes));
}

void AskToConfirm(int32_t messageId, const Table& arguments, const Action<>& onYes) {
    // The callback goes to the first kind of the message, so that kind must be the box that asks.
    ShowMessage(messageId, arguments, OnOk(onYes));
}

}  // namespace game
