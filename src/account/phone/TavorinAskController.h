#pragma once

#include "account/phone/AccountDropDown.h"
#include "account/phone/PhoneRules.h"
#include "account/phone/TavorinUIControllerBase.h"

namespace engine {
class TextInput;
}

namespace game {

/// The panel where the player enters the phone number for an SMS code, for a registration or a password reset.
class TavorinAskController : public TavorinUIControllerBase {
    DESCRIBE(TavorinAskController, TavorinUIControllerBase)
public:
    Ref<Label> TitleLabel;
    Ref<Label> BtnLabel;
    Ref<Label> ErrTipsLabel;
    Ref<SceneObject> AgreementClickLabel;
    Ref<TextInput> UserPhoneInput;
    Ref<TextInput> PhonePrefix;
    Ref<AccountDropDown> AccountRecordGrid;

    void SetData(eRegisterOrForgetAccount rof);

    void OnBtnClick();
    void OnGotoLoginBtnClick();
    void OnCloseBtnClick() override { OnGotoLoginBtnClick(); }
    void OnUserAgreementBtnClick();
    void OnPopUserRecordBtnClick();
    void OnSelectAccountEntryClick(Label& label);

    void OnCreated() override;

private:
    void AskForCode(eRegisterOrForgetAccount mode, const std::string& number, const std::string& prefix);

    eRegisterOrForgetAccount mRof = eRegisterOrForgetAccount::Register;
};

}  // namespace game
