#pragma once

#include "account/phone/TavorinUIControllerBase.h"

#include <string>

namespace engine {
class Label;
class TextInput;
}  // namespace engine

namespace game {

/// Base of the panels where the player sets a password for a verified number. Both then return to the login panel.
class TavorinPasswordPanel : public TavorinUIControllerBase {
    DESCRIBE(TavorinPasswordPanel, TavorinUIControllerBase)
public:
    /// Only displays the number.
    Ref<Label> PhoneInput;
    Ref<TextInput> PasswordInput;
    Ref<TextInput> RePasswordInput;
    Ref<Label> ErrTipsLabel;

    void SetData(const std::string& phoneNumber, const std::string& phoneAreaCode);
    bool InputCheck(const std::string& text);

    void OnPasswordChange();
    void OnRePasswordChange();
    void OnSureBtnClick();
    void OnCloseBtnClick() override;

protected:
    virtual void Submit(const std::string& /*password*/) {}
    void ReturnToLogin(const std::string& password);

    std::string areaCode;
    std::string purePhoneNumber;
};

/// Creates a user, with an optional invitation code.
class TavorinRegisterController : public TavorinPasswordPanel {
    DESCRIBE(TavorinRegisterController, TavorinPasswordPanel)
public:
    Ref<TextInput> InviteInput;

private:
    void Submit(const std::string& password) override;
};

/// Replaces a forgotten password.
class TavorinForgetPasswordController : public TavorinPasswordPanel {
    DESCRIBE(TavorinForgetPasswordController, TavorinPasswordPanel)
private:
    void Submit(const std::string& password) override;
};

}  // namespace game
