/*
 * Sends a gift code to the server and shows the outcome. OnSureBtnClick binds the handler before
 * it sends the trimmed text, and OnExchangeResponse either reports a message and closes the screen
 * or shows the error.
 */
#include "features/settings/screens/ExchangeCodeController.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/controls/TextInput.h"
#include "gamedata/Messages.h"
#include "service/Response.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

DESCRIBE_MEMBERS(ExchangeCodeController, codeInput, serverReq, OnSureBtnClick, OnCancelBtnClick)

static constexpr int32_t kRedeemedMessage = 902117;

bool ExchangeCodeController::IsLegal(const std::string& text) {
    // Nine UTF-16 units are too few and ten are enough.
    return Utf16Length(text) > 9;
}

Task ExchangeCodeController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

void ExchangeCodeController::OnSureBtnClick() {
    serverReq->onResponse = {this, &ExchangeCodeController::OnExchangeResponse};
    serverReq->SendWith({Trim(codeInput->GetValue())});
}

void ExchangeCodeController::OnExchangeResponse(QZ::Lumox::Response& response) {
    // If the server refuses a code, the error is the id of a message with the reason.
    const int32_t message = response.sucessful ? kRedeemedMessage : ParseInt32(response.error.ToText()).value_or(0);
    // An error such as "ID_LUMOX_NETWORK_ERROR" isn't a number and becomes 0, so it ends here with
    // the screen still open. A numbered refusal goes on and closes it.
    if (response.fatal || message < 1) {
        eResponseCodeUIExtensions::CheckAndShowModal(response);
        return;
    }
    ShowMessage(message);
    Close();
}

}  // namespace game
