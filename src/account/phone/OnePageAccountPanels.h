#pragma once

#include "account/phone/AccountDropDown.h"
#include "account/phone/PhoneRules.h"

namespace engine {
class Button;
class TextInput;
}  // namespace engine

namespace game {

/// Base of the panels with the number, the code and the password on one page, for account screens without area codes.
/// The password inputs are disabled until the code was accepted.
class OnePageAccountPanel : public Component {
    DESCRIBE(OnePageAccountPanel, Component)
public:
    Ref<SceneObject> m_Container;
    Ref<TextInput> UserNameInput;
    Ref<TextInput> VerificationInput;
    Ref<TextInput> PasswordInput;
    Ref<TextInput> RePasswordInput;
    Ref<AccountDropDown> AccountRecordGrid;
    Ref<Button> GetVerificationBtn;
    Ref<Label> GetVerificationBtnLabel;
    Ref<Button> SureVerificationBtn;
    Ref<Label> SureVerificationBtnLabel;
    Ref<Label> ErrTipsLabel;
    /// Shown if the player has accepted the agreement.
    Ref<SceneObject> UserAgreementTick;

    void Show(bool isShowing);
    void InitUI();
    bool InputCheck(const std::string& text);

    void OnPopUserRecordBtnClick();
    void OnSelectAccountEntryClick(Label& label);
    void OnGetVerificationCodeBtnClick();
    void OnFinishVerificationCodeBtnClick();
    void OnFinishBtnClick();
    void OnPasswordChange();
    void OnRePasswordChange();
    void OnUserProtocolTickClick() { UserAgreementTick->SetActive(!UserAgreementTick->IsActive()); }
    void OnUserProtocolBtnClick() {}
    void OnCloseBtnClick() {}

    void OnEnabled() override;

protected:
    virtual eRegisterOrForgetAccount Mode() const { return eRegisterOrForgetAccount::Forget; }
    virtual bool IsValidNumber(int64_t /*number*/) const { return true; }
    virtual std::vector<Ref<TextInput>> GetLockedInputs() const { return {PasswordInput, RePasswordInput}; }
    virtual void Submit(const std::string& /*password*/, const QZ::Action<>& /*onDone*/) {}

private:
    /// Empty if no code was accepted.
    void SetVerifiedNumber(const std::string& number);
    void SetInputsTappable(bool isTappable);
    void OnCodeSent();
    void OnCodeVerified(const std::string& number, bool isAccepted);
    Task CountDown();

    bool firstOpen = true;
    /// The number for which the server has accepted a code.
    std::string verifiedNumber;
    /// When another code can be requested, in server time.
    int32_t nextCodeTime = 0;
};

class TavorinRegisterAccountController : public OnePageAccountPanel {
    DESCRIBE(TavorinRegisterAccountController, OnePageAccountPanel)
public:
    Ref<TextInput> InviteInput;

private:
    eRegisterOrForgetAccount Mode() const override { return eRegisterOrForgetAccount::Register; }
    bool IsValidNumber(int64_t number) const override;
    std::vector<Ref<TextInput>> GetLockedInputs() const override {
        return {PasswordInput, RePasswordInput, InviteInput};
    }
    void Submit(const std::string& password, const QZ::Action<>& onDone) override;
};

class TavorinFindPasswordController : public OnePageAccountPanel {
    DESCRIBE(TavorinFindPasswordController, OnePageAccountPanel)
private:
    void Submit(const std::string& password, const QZ::Action<>& onDone) override;
};

}  // namespace game
