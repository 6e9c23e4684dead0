#pragma once

#include "engine/frame/Task.h"
#include "engine/ui/Label.h"
#include "mining/account/screens/SecurityScreen.h"

#include <optional>
#include <string>

namespace game {

/// Says why an SMS code is needed, and requests it ("JQGetVerificationCodeUI").
class JQGetVerificationCodeController : public SecurityScreen {
    DESCRIBE(JQGetVerificationCodeController, SecurityScreen)
public:
    Ref<Label> PhoneLabel;
    Ref<Label> TipsLabel;

    void OnSureBtnClick();

    void SetMenuData(const Value& param) override;

private:
    void OnTradeCodeRequested(const std::optional<std::string>& result);
    void OnLoginCodeRequested(const std::string& message);
    void EnterTradeCode(bool hasPassword);
};

}  // namespace game
