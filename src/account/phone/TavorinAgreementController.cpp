/*
 * Displays the licence text and leads back to the phone number panel.
 */
#include "account/phone/TavorinAgreementController.h"

#include "account/UIAccountController.h"
#include "account/phone/TavorinAccountUIController.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"

namespace game {

DESCRIBE_MEMBERS(TavorinAgreementController, TextLabel)

void TavorinAgreementController::Show(bool isShowing) {
    Super::Show(isShowing);
    // An empty text counts as not fetched, so after an empty reply the next opening asks again.
    // Otherwise the label still holds the earlier text.
    if (isShowing && license.empty()) UIAccountController::License({this, &TavorinAgreementController::OnLicense});
}

void TavorinAgreementController::OnLicense(std::string text) {
    license = std::move(text);
    TextLabel->SetText(license);
}

void TavorinAgreementController::OnCloseBtnClick() {
    SwitchTo(*AccountScreen().AskController);
}

}  // namespace game
