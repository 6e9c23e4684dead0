#pragma once

#include "account/phone/PhoneRules.h"
#include "account/phone/TavorinUIControllerBase.h"

#include <map>

namespace engine {
class TextInput;
}

namespace game {

struct VerificationCodeInfo {
    /// What the server has accepted; empty until then.
    std::string Code;
    /// In server seconds.
    int32_t ExpireTime = 0;
};

/// The panel that waits for the code from the SMS. It remembers the codes that are still live, so that a player who
/// steps back and forth isn't sent another message.
class TavorinInputVerificationCodeController : public TavorinUIControllerBase {
    DESCRIBE(TavorinInputVerificationCodeController, TavorinUIControllerBase)
public:
    Ref<TextInput> Input;
    Ref<Label> ErrorTips;
    Ref<Label> TargetPhoneLabel;
    Ref<Label> CountdownLabel;
    Ref<Label> OtherTipsLabel;
    Ref<SceneObject> ReSendBtn;

    /// True if the number, with its area code, has no live code.
    bool GetIsExpire(eRegisterOrForgetAccount rof, const std::string& phoneNumber) const;
    int32_t GetExpireTime() const;
    /// An expiry of 0 continues with the code that was sent before.
    void SetData(eRegisterOrForgetAccount rof, const std::string& phoneNumber, int32_t expireTime,
                 const std::string& areaCode);

    void OnNumberInputChange();
    void OnReSendBtnClick();
    void OnCloseBtnClick() override;

private:
    /// The mode, and the number with its area code.
    using Key = std::pair<eRegisterOrForgetAccount, std::string>;

    Key CurrentKey() const { return {mRof, AreaCode + PurePhoneNumber}; }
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
