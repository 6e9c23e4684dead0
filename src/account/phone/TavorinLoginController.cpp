/*
 * Collects the area code, number and password, checks them locally and sends the login. The fields
 * can be filled from the screen's parameters, from a recent account or by a password panel after a
 * successful change, and all of these go through FillNumber. A successful login is passed to
 * LoginCallback once the login screens are left. Registration and password reset start here too,
 * and differ only in the mode given to the phone number panel.
 */
#include "account/phone/TavorinLoginController.h"

#include "account/UIAccountController.h"
#include "account/phone/TavorinAccountUIController.h"
#include "account/worlds/Worlds.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "ui/common/messages/Notices.h"

namespace game {

DESCRIBE_MEMBERS(TavorinLoginController, PhonePrefix, UserNameInput, PasswordInput, AccountRecordGrid,
                 areaAccountRecordGrid, OnPopUserRecordBtnClick, OnPopUserAreaRecordBtnClick, OnForgetPasswordBtnClick,
                 OnRegisterAccountBtnClick, OnEnterGameBtnClick, OnUserNameChange, OnPasswordChange)

void TavorinLoginController::FillData(const std::string& userID, const std::string& password) {
    FillNumber(userID, '-');
    PasswordInput->SetValue(password);
}

// "66-812345678" split at '-' gives the prefix "66" and the number "812345678". Text without the
// separator goes into the number field whole, with an empty prefix, and empty text gets the home
// area code.
void TavorinLoginController::FillNumber(const std::string& text, char separator) {
    const std::vector<std::string> parts = Split(text, separator);
    const bool hasAreaCode = parts.size() >= 2;
    // Registering fills in the home area code, too. Without it, a new device would call the number unknown.
    PhonePrefix->SetValue(hasAreaCode ? parts[0] : text.empty() ? kHomeAreaCode : "");
    UserNameInput->SetValue(hasAreaCode ? parts[1] : text);
}

void TavorinLoginController::OnPopUserRecordBtnClick() {
    std::vector<std::string> texts;
    // The space must match the separator in OnSelectAccountEntryClick, which takes the label's
    // text apart again.
    for (const auto& account : GetRecentAccounts())
        texts.push_back(account.areaCode.empty() ? account.phone : account.areaCode + " " + account.phone);
    AccountRecordGrid->Toggle(texts, {this, &TavorinLoginController::OnSelectAccountEntryClick});
}

void TavorinLoginController::OnSelectAccountEntryClick(Label& label) {
    FillNumber(label.GetText(), ' ');
    const std::string& areaCode = PhonePrefix->GetValue();
    // Looks up the password, as the label only contains the number. Without an area code, the
    // first account with this number is used. If none matches, the password field keeps its
    // content.
    for (const auto& account : QZ::Lumox::YQAuthenticator::UserInfoList()) {
        if (account.phone == UserNameInput->GetValue() && (areaCode.empty() || account.areaCode == areaCode))
            return PasswordInput->SetValue(account.password);
    }
}

void TavorinLoginController::OnPopUserAreaRecordBtnClick() {
    areaAccountRecordGrid->ToggleAreaCodes({this, &TavorinLoginController::OnSelectAreaAccountEntryClick});
}

void TavorinLoginController::OnSelectAreaAccountEntryClick(Label& label) {
    PhonePrefix->SetValue(AccountDropDown::AreaCodeOf(label));
}

void TavorinLoginController::AskForPhone(eRegisterOrForgetAccount mode) {
    TavorinAskController& ask = *AccountScreen().AskController;
    // The panel is shown before its data is set, the same order as for the other panels.
    SwitchTo(ask);
    ask.SetData(mode);
}

void TavorinLoginController::OnEnterGameBtnClick() {
    const std::string& areaCode = PhonePrefix->GetValue();
    const std::string number(Trim(UserNameInput->GetValue()));
    const std::string& password = PasswordInput->GetValue();
    const std::string phone = areaCode + number;
    if (number.empty()) return ShowTip("ID_Account_Tip1");
    // Parses the joined number, so this covers the prefix as well: "66" and "812345678" are
    // checked as 66812345678.
    if (!ParseInt64(phone)) return ShowTip("ID_Account_Tip2");
    if (password.empty()) return ShowTip("ID_Account_Tip3");
    if (!IsPasswordLongEnough(password)) return ShowTip("ID_Account_Tip4");
    UIAccountController::LoginByPhone(phone, password, areaCode, number, {this, &TavorinLoginController::OnLoggedIn});
}

// The closure holds copies of the callback and of all values, so it needs nothing from this panel
// when it runs.
void TavorinLoginController::OnLoggedIn(std::string areaCode, std::string phone, std::string openId,
                                        std::string accessToken, std::string password) {
    // The player may have selected another login method before the reply.
    if (!AccountScreen().IsOpen()) return;
    // The loading screen stays until the login opens the next screen.
    LeaveLoginScreens([=, callback = LoginCallback] { callback(areaCode, phone, openId, accessToken, password); },
                      false);
}

}  // namespace game
