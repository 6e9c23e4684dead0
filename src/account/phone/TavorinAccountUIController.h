#pragma once

#include "account/phone/TavorinAgreementController.h"
#include "account/phone/TavorinAskController.h"
#include "account/phone/TavorinInputVerificationCodeController.h"
#include "account/phone/TavorinLoginController.h"
#include "account/phone/TavorinPasswordPanels.h"
#include "shell/util/objects/ResourcesReference.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextureWidget;
}

namespace game {

/// The view "AccountUI", which contains the panels for the phone login. The parameters are the last account's "userID"
/// and "password", and the authenticator's "callback".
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
    /// Returns to the selection of login methods, since there is no other screen behind this one.
    void OnCancelButtonClick() override;

    static void PlayTween(SceneObject& object);
    void OpenInputVerificationCodePanel(bool) {}
    void OnAgreementCloseBtnClick() {}
};

}  // namespace game
