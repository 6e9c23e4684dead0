/*
 * Connects the phone login panels to the view that opens them. The opening parameters go straight
 * to the login panel, and the panels find each other through the references held here. The
 * background picture is loaded when the view joins the stack and unloaded when it leaves, so the
 * two stack methods must stay a pair.
 */
#include "account/phone/TavorinAccountUIController.h"

#include "account/ScreenPicture.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TavorinAccountUIController, m_BG, m_BGResource, LoginUIController, AskController,
                 InputVerificationController, RegisterPasswordController, ForgetPasswordController,
                 UserAgreementUIController, OpenInputVerificationCodePanel, OnAgreementCloseBtnClick)

void TavorinAccountUIController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    LoginUIController->FillData(Dot::String("userID", param, ""), Dot::String("password", param, ""));
    // If the parameter is absent or has another type, an empty completion replaces the stored one,
    // so no callback from an earlier opening is kept.
    const auto* callback = Dot::Find("callback", param).As<Lumox::YQAuthenticator::Completion>();
    LoginUIController->LoginCallback = callback ? *callback : Lumox::YQAuthenticator::Completion();
}

Task TavorinAccountUIController::OnAddToStack() {
    LoadPicture(*m_BG, m_BGResource);
    co_await Super::OnAddToStack();
}

Task TavorinAccountUIController::OnRemoveFromStack() {
    UnloadPicture(*m_BG, m_BGResource);
    co_await Super::OnRemoveFromStack();
}

void TavorinAccountUIController::OnCancelButtonClick() {
    Close();
    EventManager::Raise(ShowMenu{.menuName = "AthenticatorSelect"});
}

void TavorinAccountUIController::PlayTween(SceneObject& object) {
    RestartTweensBelow(object);
}

}  // namespace game
