/*
 * Connects the request layer to what the player sees. Install hands over the spinner, the error
 * texts, the error dialogs and the answer to suspended requests. A failed response then passes
 * through GlobalErrorHandler to CheckAndShowModal, which keeps silent, opens a dialog or reports a
 * fatal error to the hub.
 */
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include "core/runtime/Debug.h"
#include "engine/base/text/Numbers.h"
#include "engine/device/NetworkKind.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/LumoxAPI.h"
#include "service/Request.h"
#include "service/Response.h"
#include "service/Secrets.h"
#include "shell/boot/StateStep.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/stack/UIStack.h"

namespace game::eResponseCodeUIExtensions {

using namespace QZ;
using Lumox::LumoxAPI;

// Installs the handlers in the Start state, and reports done at once as nothing here has to be
// waited for.
static const StateStep start(eGameState::Start, "request errors", [](const Action<bool>& done) {
    Install(Lumox::Hub::Instance().ApiEndPoint());
    done(true);
});

static void ShowSpinner(bool isBusy) {
    if (isBusy) LoadingSpinner::Show();
    else LoadingSpinner::Hide();
}

void Install(Lumox::EndPoint& endPoint) {
    LumoxAPI::BusyHandler() = &ShowSpinner;
    // The other handlers are assigned and simply replace themselves, but this is a list. Without
    // the check, a second Install would show each error twice.
    if (!LumoxAPI::GlobalErrorHandler().Contains(&GlobalErrorHandler))
        LumoxAPI::GlobalErrorHandler().Add(&GlobalErrorHandler);
    Response::SetErrorTranslatorHandler(&ErrorTranslateHandler);
    endPoint.SuspendHandler = &SuspendHandler;
}

std::string TranslateToUIText(eResponseCode response) {
    switch (response) {
        case eResponseCode::Success: return "Operation successful!";
        case eResponseCode::InsufficientStamina: return "You don't have enough stamina. Get more using the + button!";
        case eResponseCode::InsufficientHardCurrency: return "You don't have enough gems. Go to the store to buy more!";
        case eResponseCode::InsufficientSoftCurrency: return "You don't have enough gold for this purchase.";
        case eResponseCode::InsufficientSocialCurrency: return "You don't have enough tickets for this purchase.";
        // Codes without a text of their own end here, and a missing network is then named as the
        // likelier cause.
        default: return GetNetworkKind() == NetworkKind::None ? "Could not connect to network." : "An error occurred.";
    }
}

std::string ErrorTranslateHandler(const std::string& error) {
    const auto code = ParseInt32(error);
    return code ? TranslateToUIText(static_cast<eResponseCode>(*code)) : error;
}

void ShowErrorDialogue(const std::string& message, const Action<>& callback) {
    OnUIDialogueButtonClick onClose;
    // Whichever button closes the dialog, the callback runs. Without a callback, onClose stays
    // empty.
    if (callback) onClose = [callback](eUIDialogueButtons, auto&) { callback(); };
    UIStack::Instance()->GetDialog().Error(message, onClose);
}

void ShowErrorModal(eResponseCode code) {
    ShowErrorDialogue(TranslateToUIText(code));
}

void ShowErrorModal(const Response& response, const Action<>& callback) {
    ShowErrorDialogue(response.localizedError(), callback);
}

bool CheckAndShowModal(eResponseCode code) {
    if (code == eResponseCode::Success) return true;
    ShowErrorModal(code);
    return false;
}

bool CheckAndShowModal(const Response& response) {
    if (response.sucessful) return true;
    // Comes before the fatal check, so a dropped response fails without any message, even if it is
    // marked fatal.
    if (response.dropped) return false;
    if (response.fatal) Lumox::Hub::Instance().FatalError(response.localizedError());
    else ShowErrorModal(response);
    return false;
}

bool GlobalErrorHandler(Response& response, eResponseCode) {
    CheckAndShowModal(response);
    return false;
}

void SuspendHandler(Response& response) {
    const auto callback = response.request ? response.request->userData : Action<Response&>();
    if (!callback) return;
    Debug::LogWarning("SuspendHandler: callback with empty result, url = {0}", Lumox::MaskUrl(response.url()));
    // A new response for the same request, marked successful and with an empty table as its
    // result. A callback that asks CheckAndShowModal gets true, and no dialog opens.
    Response empty(response.request);
    empty.sucessful = true;
    empty.result = Table();
    callback(empty);
}

}  // namespace game::eResponseCodeUIExtensions
