/*
 * Declares the login panel, whose two drop-downs fill the same fields that the player can type
 * into, so the login reads just those fields.
 */
#pragma once

#include "account/phone/AccountDropDown.h"
#include "account/phone/PhoneRules.h"
#include "account/phone/TavorinUIControllerBase.h"

namespace engine {
class TextInput;
}

namespace game {

/// The panel for the login with a phone number and a password.
class TavorinLoginController : public TavorinUIControllerBase {
    DESCRIBE(TavorinLoginController, TavorinUIControllerBase)
public:
    // May be empty if the area code isn't known.
    Ref<TextInput> PhonePrefix;
    Ref<TextInput> UserNameInput;
    Ref<TextInput> PasswordInput;
    // Lists recent accounts; choosing one fills in the prefix, the number and, if it is stored,
    // the password.
    Ref<AccountDropDown> AccountRecordGrid;
    // Lists area codes only; choosing one changes nothing but the prefix.
    Ref<AccountDropDown> areaAccountRecordGrid;
    // Replaced each time SetMenuData runs on the screen, and called after a successful login.
    QZ::Lumox::YQAuthenticator::Completion LoginCallback;

    /// userID has the form "66-812345678", or is a number without an area code.
    void FillData(const std::string& userID, const std::string& password);

    void OnPopUserRecordBtnClick();
    void OnSelectAccountEntryClick(Label& label);
    void OnPopUserAreaRecordBtnClick();
    void OnSelectAreaAccountEntryClick(Label& label);
    void OnForgetPasswordBtnClick() { AskForPhone(eRegisterOrForgetAccount::Forget); }
    void OnRegisterAccountBtnClick() { AskForPhone(eRegisterOrForgetAccount::Register); }
    void OnEnterGameBtnClick();
    void OnUserNameChange() {}
    void OnPasswordChange() {}

private:
    // Splits text at the separator: '-' for a userID, a space for an entry of the account list.
    void FillNumber(const std::string& text, char separator);
    void AskForPhone(eRegisterOrForgetAccount mode);
    void OnLoggedIn(std::string areaCode, std::string phone, std::string openId, std::string accessToken,
                    std::string password);
};

}  // namespace game
