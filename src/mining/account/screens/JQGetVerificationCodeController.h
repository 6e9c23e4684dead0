#pragma once

#include "engine/ui/widgets/Label.h"
#include "mining/account/screens/SecurityScreen.h"

namespace game {

/// Explains why an SMS code is needed, and requests the code ("JQGetVerificationCodeUI").
class JQGetVerificationCodeController : public SecurityScreen {
    DESCRIBE(JQGetVerificationCodeController, SecurityScreen)
public:
    Ref<Label> PhoneLabel;
    Ref<Label> TipsLabel;

    void OnSureBtnClick();

    void SetMenuData(const Value& param) override;

private:
    void EnterTradeCode(bool hasPassword);
    void EnterLoginCode();
};

}  // namespace game
