#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "mining/account/JQSettingManager.h"
#include "mining/account/screens/SecurityScreen.h"

#include <string>

namespace game {

/// Takes a new password twice, after an SMS code was accepted ("JQInputPasswordUI").
class JQSettingPasswordController : public SecurityScreen {
    DESCRIBE(JQSettingPasswordController, SecurityScreen)
public:
    Ref<Label> TitleLabel;
    Ref<SceneObject> PhoneNumberGO;
    /// Only shown: requests always name the account's own number.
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
    /// True if the two new passwords may be sent; otherwise the error line says why not.
    bool Check();
    void SetTradePassword(const std::string& code);
    /// Logs the player out afterwards, once the message has been read.
    void SetLoginPassword(const std::string& oldPassword, const std::string& messageId);
};

/// Changes a password by the old one ("JQModifyPasswordUI").
class JQModifyPasswordController : public JQSettingPasswordController {
    DESCRIBE(JQModifyPasswordController, JQSettingPasswordController)
public:
    /// Only a trade password needs an SMS code, too.
    Ref<TextInput> VerificationCodeInput;
    Ref<SceneObject> ResetTipsLabel;

    void OnSureBtnClick() override;
    void OnGotoResetBtnClick() { OpenFor("JQGetVerificationCodeUI", eSecuritySettingType::ResetLoginPassword); }

    void SetMenuData(const Value& param) override;
};

}  // namespace game
