#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <string>

namespace QZ::Lumox {
class Response;
}

// What screens tell and ask the player. A text that begins with "ID_" is a text id.

namespace game {

/// Shows a floating text.
void ShowTip(const std::string& textOrId);

/// Shows a message box with an OK button. It is dropped during a battle or a change of scene.
void ShowNotice(const std::string& textOrId);

/// The title and the button of an alert, as texts or text ids. Without a title, the box has no header.
struct AlertLabels {
    std::string title = "ID_MESSAGE_TITLE_STR";
    std::string button = "ID_MESSAGE_BUTTON_STR";

    /// "Confirm" instead of "OK", as in numbered messages.
    static AlertLabels Confirm() { return {"ID_DIALOG_TITLE_TIPS", "ID_DIALOG_TITLE_CONFIRM"}; }
};

/// Shows a message box with one button at any time. onClosed is called however the player closes it.
void ShowAlert(const std::string& textOrId, const QZ::Action<>& onClosed = {}, const AlertLabels& labels = {});

/// Shows the error of a refused request like ShowAlert. A fatal error ends the session; a dropped request needs no
/// message.
void ShowFailure(const QZ::Lumox::Response& response, const QZ::Action<>& onClosed = {},
                 const AlertLabels& labels = {});

/// Asks the player, and calls onYes if the answer is OK. The question is a text, or a numbered message of a kind with
/// two buttons. MessageDialog::Ask also has a title.
void AskToConfirm(const std::string& textOrId, const QZ::Action<>& onYes);
void AskToConfirm(int32_t messageId, const engine::Table& arguments, const QZ::Action<>& onYes);

}  // namespace game
