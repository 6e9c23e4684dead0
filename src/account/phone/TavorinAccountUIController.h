#pragma once

#include "account/phone/TavorinAgreementController.h"
#include "account/phone/TavorinAskController.h"
#include "account/phone/TavorinInputVerificationCodeController.h"
#include "account/phone/TavorinLoginController.h"
#include "account/phone/TavorinPasswordPanels.h"
#include "shell/util/ResourcesReference.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextureWidget;
}

namespace game {

/// The view "AccountUI", which holds the panels of the phone login. It is opened with the last account's "userID" and
/// "password", and with the authenticator's "callback".
class TavorinAccountUIController : public UIController {
    DESCRIBE(TavorinAccountUIController, UIController)
public:
    Ref<TextureWidget> m_BG;
    ResourcesReference m_BGResource;
    Ref<TavorinLoginController> LoginUIController;
    Ref<TavorinAskController> AskController;
    Ref<TavorinInputVerificationCodeController> InputVerificationController;
    Ref<TavorinRegisterController> RegisterPasswordController;
    Ref<TavorinForgetPasswordController> ForgetPasswordController;
    Ref<TavorinAgreementController> UserAgreementUIController;

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    /// Leads back to the choice of login methods, since nothing lies behind this screen.
    void OnCancelButtonClick() override;

    static void PlayTween(SceneObject& object);
    void OpenInputVerificationCodePanel(bool) {}
    void OnAgreementCloseBtnClick() {}
};

}  // namespace game
