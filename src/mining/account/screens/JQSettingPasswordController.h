#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "mining/account/JQSettingManager.h"
#include "mining/account/screens/SecurityScreen.h"

#include <string>

namespace game {

/// Lets the player enter a new password twice, after an SMS code was accepted ("JQInputPasswordUI").
class JQSettingPasswordController : public SecurityScreen {
    DESCRIBE(JQSettingPasswordController, SecurityScreen)
public:
    Ref<Label> TitleLabel;
    Ref<SceneObject> PhoneNumberGO;
    /// Only displayed: requests always use the account's phone number.
    Ref<Label> PhoneInput;
    Ref<TextInput> OldPasswordInput;
    Ref<TextInput> PasswordInput;
    Ref<TextInput> RePasswordInput;
    Ref<Label> ErrTipsLabel;
    Ref<SceneObject> ConnectCustomerServiceLabel;

    virtual void OnSureBtnClick();
    void OnConnectCustomerServiceClick();

    void SetMenuData(const Value& param) override;

protected:
    /// True if the new passwords are valid and equal. Otherwise shows an error.
    bool Check();
    void SetTradePassword(const std::string& code);
    /// Shows the message after the change, and then logs the player out.
    void SetLoginPassword(const std::string& oldPassword, const std::string& messageId);
};

/// Changes a password after the player has entered the old one ("JQModifyPasswordUI").
class JQModifyPasswordController : public JQSettingPasswordController {
    DESCRIBE(JQModifyPasswordController, JQSettingPasswordController)
public:
    /// Only needed for the trade password.
    Ref<TextInput> VerificationCodeInput;
    Ref<SceneObject> ResetTipsLabel;

    void OnSureBtnClick() override;
    void OnGotoResetBtnClick() { OpenFor("JQGetVerificationCodeUI", eSecuritySettingType::ResetLoginPassword); }

    void SetMenuData(const Value& param) override;
};

}  // namespace game
