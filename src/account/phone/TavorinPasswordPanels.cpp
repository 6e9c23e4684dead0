/*
 * Sets the password for a number that the code panel has verified. SetData receives that number,
 * the shared confirm step checks both password fields, and Submit of the derived class sends the
 * request. On success, both ways end in ReturnToLogin, which fills the login panel so that the
 * player can log in directly.
 */
#include "account/phone/TavorinPasswordPanels.h"

#include "account/UIAccountController.h"
#include "account/phone/TavorinAccountUIController.h"
#include "engine/base/Describe.h"
#include "engine/device/Phone.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"

namespace game {

DESCRIBE_MEMBERS(TavorinPasswordPanel, PhoneInput, PasswordInput, RePasswordInput, ErrTipsLabel, OnPasswordChange,
                 OnRePasswordChange, OnSureBtnClick)
DESCRIBE_MEMBERS(TavorinRegisterController, InviteInput)
DESCRIBE_MEMBERS(TavorinForgetPasswordController)

void TavorinPasswordPanel::SetData(const std::string& phoneNumber, const std::string& phoneAreaCode) {
    purePhoneNumber = phoneNumber;
    areaCode = phoneAreaCode;
    PhoneInput->SetText(areaCode + phoneNumber);
    PasswordInput->SetValue("");
    RePasswordInput->SetValue("");
    ErrTipsLabel->SetText("");
}

// Called on each edit for the hint in the label. The change handlers ignore the result, as
// OnSureBtnClick checks again.
bool TavorinPasswordPanel::InputCheck(const std::string& text) {
    return CheckPasswordLength(text, *ErrTipsLabel);
}

void TavorinPasswordPanel::OnPasswordChange() {
    InputCheck(PasswordInput->GetValue());
}

void TavorinPasswordPanel::OnRePasswordChange() {
    InputCheck(RePasswordInput->GetValue());
}

void TavorinPasswordPanel::OnSureBtnClick() {
    const std::string password = PasswordInput->GetValue();
    if (CheckNewPassword(password, RePasswordInput->GetValue(), *ErrTipsLabel)) Submit(password);
}

void TavorinPasswordPanel::OnCloseBtnClick() {
    SwitchTo(*AccountScreen().LoginUIController);
}

void TavorinPasswordPanel::ReturnToLogin(const std::string& password) {
    // If the panel was closed before the reply, the player isn't moved, but the login fields are
    // still filled. The "-" is where FillData splits the text.
    if (m_Container->IsActive()) OnCloseBtnClick();
    AccountScreen().LoginUIController->FillData(areaCode + "-" + purePhoneNumber, password);
}

void TavorinRegisterController::Submit(const std::string& password) {
    const auto onCreated = [this, password] {
        ReturnToLogin(password);
        GetPhone().attribution.Report("af_complete_registration");
    };
    UIAccountController::CreateUser(password, InviteInput->GetValue(), {this, onCreated});
}

void TavorinForgetPasswordController::Submit(const std::string& password) {
    const QZ::Action<> showLogin(this, [this, password] { ReturnToLogin(password); });
    // Works on copies, so saving the new password doesn't depend on this panel or its current
    // number. Only showLogin is bound to the panel.
    const auto onChanged = [showLogin, code = areaCode, phone = purePhoneNumber, password] {
        QZ::Lumox::YQAuthenticator::SaveAccountData(code, phone, password);
        showLogin();
    };
    UIAccountController::Modifypassword(areaCode + purePhoneNumber, "", password, onChanged, true);
}

}  // namespace game
