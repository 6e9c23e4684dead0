/*
 * Handles registration and password reset on a single page. The player requests a code, confirms
 * it, and can then enter a password and submit. The base class runs this sequence, while the
 * subclasses supply the number check, the inputs to unlock and the final request. The state shared
 * between the steps is verifiedNumber, which OnFinishBtnClick requires, and nextCodeTime, which
 * drives the countdown. After a successful submission, the number and password go to the login
 * panel and the page is reset.
 */
#include "account/phone/OnePageAccountPanels.h"

#include "account/UIAccountController.h"
#include "account/phone/TavorinAccountUIController.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(OnePageAccountPanel, m_Container, UserNameInput, VerificationInput, PasswordInput, RePasswordInput,
                 AccountRecordGrid, GetVerificationBtn, GetVerificationBtnLabel, SureVerificationBtn,
                 SureVerificationBtnLabel, ErrTipsLabel, UserAgreementTick, Show, OnPopUserRecordBtnClick,
                 OnGetVerificationCodeBtnClick, OnFinishVerificationCodeBtnClick, OnFinishBtnClick, OnPasswordChange,
                 OnRePasswordChange, OnUserProtocolTickClick, OnUserProtocolBtnClick, OnCloseBtnClick)
DESCRIBE_MEMBERS(TavorinRegisterAccountController, InviteInput)
DESCRIBE_MEMBERS(TavorinFindPasswordController)

void OnePageAccountPanel::Show(bool isShowing) {
    m_Container->SetActive(isShowing);
    // Hiding the panel doesn't use up firstOpen, so an early Show(false) still leaves the reset
    // for the first real opening. Later openings keep what the player typed.
    if (!isShowing || !std::exchange(firstOpen, false)) return;
    StartTask([this]() -> Task {
        co_await NextFrame();
        co_await NextFrame();
        InitUI();
    });
}

// Runs on the first opening and after each successful submission, and puts the page back to the
// step before a code was requested.
void OnePageAccountPanel::InitUI() {
    UserNameInput->SetValue("");
    VerificationInput->SetValue("");
    for (const auto& input : GetLockedInputs()) input->SetValue("");
    SetInputsTappable(false);
    SetVerifiedNumber("");
    // A countdown that is still running ends at its next check.
    nextCodeTime = 0;
    ErrTipsLabel->SetText("");
}

// Switches only the colliders, so code can still set the values of locked inputs.
void OnePageAccountPanel::SetInputsTappable(bool isTappable) {
    for (const auto& input : GetLockedInputs()) input->GetSceneObject().Get<BoxCollider>()->SetEnabled(isTappable);
}

// Keeps the stored number and the confirm button in step: the button is clickable only while no
// number is confirmed.
void OnePageAccountPanel::SetVerifiedNumber(const std::string& number) {
    verifiedNumber = number;
    const bool isConfirmed = !number.empty();
    SureVerificationBtn->SetClickable(!isConfirmed);
    SureVerificationBtnLabel->SetText(
        Localizer::GetString(isConfirmed ? "ID_Message_HasConfirm" : "ID_DIALOG_TITLE_CONFIRM"));
}

bool OnePageAccountPanel::InputCheck(const std::string& text) {
    return CheckPasswordLength(text, *ErrTipsLabel);
}

void OnePageAccountPanel::OnPasswordChange() {
    InputCheck(PasswordInput->GetValue());
}

// Only checks the length. Whether both passwords match is checked on submission.
void OnePageAccountPanel::OnRePasswordChange() {
    InputCheck(RePasswordInput->GetValue());
}

void OnePageAccountPanel::OnPopUserRecordBtnClick() {
    std::vector<std::string> phones;
    for (const auto& account : GetRecentAccounts()) phones.push_back(account.phone);
    AccountRecordGrid->Toggle(phones, {this, &OnePageAccountPanel::OnSelectAccountEntryClick});
}

void OnePageAccountPanel::OnSelectAccountEntryClick(Label& label) {
    UserNameInput->SetValue(label.GetText());
}

void OnePageAccountPanel::OnGetVerificationCodeBtnClick() {
    const auto number = ParseInt64(UserNameInput->GetValue());
    // Text that isn't a number is treated like a number the mode refuses: the input is cleared and
    // no request goes out.
    if (!number || !IsValidNumber(*number)) {
        UserNameInput->SetValue("");
        return ShowTip("ID_Account_Tip2");
    }
    RequestCode(Mode(), UserNameInput->GetValue(), {this, &OnePageAccountPanel::OnCodeSent});
}

void OnePageAccountPanel::OnCodeSent() {
    // A new code voids the earlier confirmation, so the player has to confirm again.
    SetVerifiedNumber("");
    nextCodeTime = Time::Now() + kCodeSeconds;
    // If the reply arrives while the panel is inactive, OnEnabled starts the countdown later from
    // the stored time.
    if (IsActiveAndEnabled()) StartTask(CountDown());
}

void OnePageAccountPanel::OnEnabled() {
    // Closing the account screen stops the countdown, and leaves the button disabled.
    StartTask(CountDown());
}

// Computes the remaining time from the clock instead of counting steps, so it can restart at any
// point: with a code sent at 1000, a restart at 1020 shows 40. If the time has already passed, the
// loop is skipped and the button is enabled at once.
Task OnePageAccountPanel::CountDown() {
    GetVerificationBtn->SetClickable(false);
    while (Time::Now() < nextCodeTime) {
        GetVerificationBtnLabel->SetText(Localizer::Format("ID_Message_HasSend", nextCodeTime - Time::Now()));
        co_await Seconds(1);
    }
    GetVerificationBtnLabel->SetText(Localizer::GetString("ID_Verification_Title"));
    GetVerificationBtn->SetClickable(true);
}

void OnePageAccountPanel::OnFinishVerificationCodeBtnClick() {
    const std::string& code = VerificationInput->GetValue();
    if (code.empty()) return ShowTip("ID_Message_InputVRCode");
    // Captures the number as it was sent. The player can edit the input before the reply, and the
    // acceptance must not apply to the edited number.
    const auto onVerified = [this, number = UserNameInput->GetValue()](bool isAccepted) {
        OnCodeVerified(number, isAccepted);
    };
    VerifyCode(Mode(), UserNameInput->GetValue(), code, {this, onVerified});
}

void OnePageAccountPanel::OnCodeVerified(const std::string& number, bool isAccepted) {
    if (!isAccepted) return VerificationInput->SetValue("");
    SetVerifiedNumber(number);
    SetInputsTappable(true);
}

void OnePageAccountPanel::OnFinishBtnClick() {
    // The player may have changed the number after the code was accepted.
    if (UserNameInput->GetValue() != verifiedNumber) SetVerifiedNumber("");
    if (verifiedNumber.empty()) return ErrTipsLabel->SetText(Localizer::GetString("ID_Message_ConfirmVRCode"));
    if (Mode() == eRegisterOrForgetAccount::Register && !UserAgreementTick->IsActive())
        return ErrTipsLabel->SetText(Localizer::GetString("ID_Message_ComplyWithUA"));
    const std::string password = PasswordInput->GetValue();
    if (!CheckNewPassword(password, RePasswordInput->GetValue(), *ErrTipsLabel)) return;
    // Holds copies of the number and password, since the inputs may have changed by the time the
    // request succeeds.
    const auto onDone = [this, number = UserNameInput->GetValue(), password] {
        GetSceneObject().GetInParents<TavorinAccountUIController>()->LoginUIController->FillData(number, password);
        // Must come after FillData, though the copies would survive the reset: this leaves the
        // login panel filled and this page empty.
        InitUI();
    };
    Submit(password, {this, onDone});
}

// Accepts 10000000000 to 19999999999, that is, eleven digits with a leading 1.
bool TavorinRegisterAccountController::IsValidNumber(int64_t number) const {
    const std::string digits = ToText(number);
    return digits.size() == 11 && digits.starts_with('1');
}

// The number isn't passed on here; the request gets only the password and the invitation input.
void TavorinRegisterAccountController::Submit(const std::string& password, const Action<>& onDone) {
    UIAccountController::CreateUser(password, InviteInput->GetValue(), onDone);
}

void TavorinFindPasswordController::Submit(const std::string& password, const Action<>& onDone) {
    const std::string number = UserNameInput->GetValue();
    const auto onChanged = [number, password, onDone] {
        // Stores the new password locally before onDone fills the login panel, and only once the
        // change has succeeded.
        Lumox::YQAuthenticator::SaveAccountData("", number, password);
        onDone();
    };
    UIAccountController::Modifypassword(number, "", password, onChanged, true);
}

}  // namespace game
