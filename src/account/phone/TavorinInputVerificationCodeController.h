#pragma once

#include "account/phone/PhoneRules.h"
#include "account/phone/TavorinUIControllerBase.h"

#include <map>

namespace engine {
class TextInput;
}

namespace game {

struct VerificationCodeInfo {
    /// The code that the server has accepted; empty if there is none.
    std::string Code;
    /// In server time.
    int32_t ExpireTime = 0;
};

/// The panel where the player enters the code from the SMS. Remembers valid codes, so that players who go back and
/// forth don't need another SMS.
class TavorinInputVerificationCodeController : public TavorinUIControllerBase {
    DESCRIBE(TavorinInputVerificationCodeController, TavorinUIControllerBase)
public:
    Ref<TextInput> Input;
    Ref<Label> ErrorTips;
    Ref<Label> TargetPhoneLabel;
    Ref<Label> CountdownLabel;
    Ref<Label> OtherTipsLabel;
    Ref<SceneObject> ReSendBtn;

    /// True if there is no valid code for the number, which includes the area code.
    bool GetIsExpire(eRegisterOrForgetAccount rof, const std::string& phoneNumber) const;
    int32_t GetExpireTime() const;
    /// Called when the server has sent a new code to the number.
    void SetExpireTime(eRegisterOrForgetAccount rof, const std::string& phoneNumber, int32_t expireTime);
    /// If expireTime is 0, the last code that was sent remains valid.
    void SetData(eRegisterOrForgetAccount rof, const std::string& phoneNumber, int32_t expireTime,
                 const std::string& areaCode);

    void OnNumberInputChange();
    void OnReSendBtnClick();
    void OnCloseBtnClick() override;

private:
    /// The mode, and the number including its area code.
    using Key = std::pair<eRegisterOrForgetAccount, std::string>;

    Key CurrentKey() const { return {mRof, AreaCode + PurePhoneNumber}; }
    Task CheckCode();
    void Verify(const std::string& code);
    void RememberAccepted(const Key& key, const std::string& code);
    void AskForPassword();
    void StartCountdown();
    Task CountDown();
    void ShowCountdown(bool isRunning);

    eRegisterOrForgetAccount mRof = eRegisterOrForgetAccount::Register;
    std::string AreaCode;
    std::string PurePhoneNumber;
    std::map<Key, VerificationCodeInfo> records;
    TaskHandle countdown;
};

}  // namespace game
