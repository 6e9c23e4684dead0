/*
 * Checks the entered phone number and leads on to the code panel. A new SMS is requested only if
 * that panel holds no unexpired record for the same mode and number; otherwise the player goes
 * there directly. The mode set by SetData decides what the SMS is for, so it must be called
 * whenever the login panel opens this one.
 */
#include "account/phone/TavorinAskController.h"

#include "account/phone/TavorinAccountUIController.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TavorinAskController, TitleLabel, BtnLabel, ErrTipsLabel, AgreementClickLabel, UserPhoneInput,
                 PhonePrefix, AccountRecordGrid, OnBtnClick, OnGotoLoginBtnClick, OnUserAgreementBtnClick,
                 OnPopUserRecordBtnClick)

void TavorinAskController::OnCreated() {
    PhonePrefix->SetValue(kHomeAreaCode);
}

// Clears the number for a new start. Coming back from the code or agreement panel doesn't call
// this, so the typed number is still there.
void TavorinAskController::SetData(eRegisterOrForgetAccount rof) {
    mRof = rof;
    UserPhoneInput->SetValue("");
    ErrTipsLabel->SetText("");
    const bool isRegistering = rof == eRegisterOrForgetAccount::Register;
    TitleLabel->SetText(Localizer::GetString(isRegistering ? "ID_Account_Tip5" : "ID_Verification_Title"));
    BtnLabel->SetText(Localizer::GetString(isRegistering ? "ID_Account_Tip6" : "ID_Verification_Title"));
    AgreementClickLabel->SetActive(isRegistering);
}

void TavorinAskController::OnBtnClick() {
    const std::string prefix = PhonePrefix->GetValue();
    const std::string input(Trim(UserPhoneInput->GetValue()));
    if (input.empty()) return ShowTip("ID_Account_Tip1");
    const bool hasOnlyDigits = input.find_first_not_of("0123456789") == input.npos;
    // The digit test rejects signs and inner spaces, and the parsing rejects numbers that are too
    // large. "812345678" with the prefix "66" passes, "81-234" doesn't. An empty prefix is
    // allowed.
    if (!hasOnlyDigits || !ParseInt64(input) || (!prefix.empty() && !ParseInt32(prefix))) {
        UserPhoneInput->SetValue("");
        return ShowTip("ID_Account_Tip2");
    }
    auto& codePanel = *AccountScreen().InputVerificationController;
    if (!codePanel.GetIsExpire(mRof, prefix + input)) return AskForCode(mRof, input, prefix);
    // Mode, number and prefix are copied, since the player can change all three before the reply
    // arrives.
    const auto onSent = [this, mode = mRof, input, prefix] {
        // Also if the player has left this panel: the server sends no second code so soon.
        AccountScreen().InputVerificationController->SetExpireTime(mode, prefix + input, Time::Now() + kCodeSeconds);
        // Otherwise two panels would be shown at the same time.
        if (m_Container->IsActive()) AskForCode(mode, input, prefix);
    };
    RequestCode(mRof, prefix + input, {this, onSent});
}

void TavorinAskController::AskForCode(eRegisterOrForgetAccount mode, const std::string& number,
                                      const std::string& prefix) {
    auto& codePanel = *AccountScreen().InputVerificationController;
    SwitchTo(codePanel);
    // The 0 makes SetData keep the existing record. A positive time would replace it and lose an
    // accepted code.
    codePanel.SetData(mode, number, 0, prefix);
}

void TavorinAskController::OnGotoLoginBtnClick() {
    SwitchTo(*AccountScreen().LoginUIController);
}

void TavorinAskController::OnUserAgreementBtnClick() {
    SwitchTo(*AccountScreen().UserAgreementUIController);
}

void TavorinAskController::OnPopUserRecordBtnClick() {
    AccountRecordGrid->ToggleAreaCodes({this, &TavorinAskController::OnSelectAccountEntryClick});
}

void TavorinAskController::OnSelectAccountEntryClick(Label& label) {
    PhonePrefix->SetValue(AccountDropDown::AreaCodeOf(label));
}

}  // namespace game
