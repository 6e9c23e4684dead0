/*
 * Takes the SMS code, has the server verify it and opens the matching password panel. The records,
 * keyed by mode and full number, hold the expiry time of the last SMS and the code accepted for
 * it. An accepted code is compared locally until it expires, without another request. The
 * countdown reads the same records, and the button for another SMS appears when it ends.
 */
#include "account/phone/TavorinInputVerificationCodeController.h"

#include "account/UIAccountController.h"
#include "account/phone/TavorinAccountUIController.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TavorinInputVerificationCodeController, Input, ErrorTips, TargetPhoneLabel, CountdownLabel,
                 OtherTipsLabel, ReSendBtn, OnNumberInputChange, OnReSendBtnClick)

static constexpr size_t kCodeLength = 6;

// An unknown number counts as expired, and so does the exact end: with an ExpireTime of 1000, the
// record is valid at 999 and expired at 1000.
bool TavorinInputVerificationCodeController::GetIsExpire(eRegisterOrForgetAccount rof,
                                                         const std::string& phoneNumber) const {
    const auto record = records.find({rof, phoneNumber});
    return record == records.end() || Time::Now() >= record->second.ExpireTime;
}

// The 0 for an unknown number lies in the past, so the countdown ends at once and offers to send
// an SMS.
int32_t TavorinInputVerificationCodeController::GetExpireTime() const {
    const auto record = records.find(CurrentKey());
    return record == records.end() ? 0 : record->second.ExpireTime;
}

void TavorinInputVerificationCodeController::SetExpireTime(eRegisterOrForgetAccount rof, const std::string& phoneNumber,
                                                           int32_t expireTime) {
    // A new SMS has a new code, so the accepted one is no longer valid.
    records[{rof, phoneNumber}] = {.ExpireTime = expireTime};
}

void TavorinInputVerificationCodeController::SetData(eRegisterOrForgetAccount rof, const std::string& phoneNumber,
                                                     int32_t expireTime, const std::string& areaCode) {
    // These fields come first because CurrentKey is built from them: "66" and "812345678" give the
    // key "66812345678", the same form that the phone number panel uses.
    mRof = rof;
    AreaCode = areaCode;
    PurePhoneNumber = phoneNumber;
    if (expireTime >= 1) SetExpireTime(mRof, CurrentKey().second, expireTime);
    Input->SetValue("");
    Input->SetEnabled(true);
    ErrorTips->SetText("");
    TargetPhoneLabel->SetText(Localizer::Format("ID_VFCode_SendStatus", areaCode + phoneNumber));
    StartCountdown();
}

void TavorinInputVerificationCodeController::OnNumberInputChange() {
    StartTask(CheckCode());
}

/// Checks a complete code. While another request runs, such as that for another SMS, the code couldn't be sent.
Task TavorinInputVerificationCodeController::CheckCode() {
    while (UIAccountController::IsRequesting()) co_await NextFrame();
    // Read after the wait, so that edits made meanwhile count. The panel may also have been closed
    // by then.
    const std::string code = Input->GetValue();
    if (!m_Container->IsActive() || Utf16Length(code) < kCodeLength) co_return;
    // For an unknown number this adds a record with no code and an ExpireTime of 0, which leads to
    // Verify.
    const std::string accepted = records[CurrentKey()].Code;
    if (accepted.empty() || GetIsExpire(mRof, CurrentKey().second)) co_return Verify(code);
    if (code == accepted) co_return AskForPassword();
    Input->SetValue("");
    ShowTip("ID_VFCode_ErrorCode");
}

// The key and the code are copied because the player can move on to another number before the
// reply. An accepted code is remembered even then, but the panel only reacts if it is still open
// for the same key.
void TavorinInputVerificationCodeController::Verify(const std::string& code) {
    const Key key = CurrentKey();
    const auto onVerified = [this, key, code](bool isAccepted) {
        if (isAccepted) RememberAccepted(key, code);
        if (!m_Container->IsActive() || key != CurrentKey()) return;
        if (!isAccepted) return Input->SetValue("");
        // Stays disabled until SetData runs for the next visit.
        Input->SetEnabled(false);
        AskForPassword();
    };
    VerifyCode(mRof, key.second, code, {this, onVerified});
}

/// Clears the codes of all other numbers. The server's session only knows the last verified number, so without another
/// verification, the password for one number would be set for another.
void TavorinInputVerificationCodeController::RememberAccepted(const Key& key, const std::string& code) {
    for (auto& [other, record] : records) record.Code.clear();
    // Only the code is written, so the expiry time from the sending of the SMS stays in force.
    records[key].Code = code;
}

void TavorinInputVerificationCodeController::AskForPassword() {
    TavorinPasswordPanel* next = AccountScreen().ForgetPasswordController.Get();
    if (mRof == eRegisterOrForgetAccount::Register) next = AccountScreen().RegisterPasswordController.Get();
    SwitchTo(*next);
    next->SetData(PurePhoneNumber, AreaCode);
}

void TavorinInputVerificationCodeController::OnReSendBtnClick() {
    const Key key = CurrentKey();
    // The time is stored for the number that was asked for, while StartCountdown follows the
    // number now displayed.
    const auto onSent = [this, key] {
        SetExpireTime(key.first, key.second, Time::Now() + kCodeSeconds);
        StartCountdown();
    };
    RequestCode(mRof, key.second, {this, onSent});
}

void TavorinInputVerificationCodeController::OnCloseBtnClick() {
    countdown.Stop();
    SwitchTo(*AccountScreen().AskController);
}

void TavorinInputVerificationCodeController::StartCountdown() {
    // Stopping the old task first keeps two countdowns from writing to the same labels.
    countdown.Stop();
    if (IsActiveAndEnabled()) countdown = StartTask(CountDown());
}

Task TavorinInputVerificationCodeController::CountDown() {
    ShowCountdown(true);
    // The time is looked up again in each round, so a changed record takes effect within a second.
    // With an ExpireTime of 1060, the label shows 60 at 1000, and the loop ends at 1060.
    while (Time::Now() < GetExpireTime()) {
        CountdownLabel->SetText(Localizer::Format("ID_VFCode_RestTime", GetExpireTime() - Time::Now()));
        co_await Seconds(1);
    }
    ShowCountdown(false);
}

// The countdown labels and the resend button exclude each other, so no second SMS can be requested
// here while the countdown is displayed.
void TavorinInputVerificationCodeController::ShowCountdown(bool isRunning) {
    for (const Ref<Label>& label : {TargetPhoneLabel, CountdownLabel, OtherTipsLabel})
        label->GetSceneObject().SetActive(isRunning);
    ReSendBtn->SetActive(!isRunning);
}

}  // namespace game
