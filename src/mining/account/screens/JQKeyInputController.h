#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "mining/account/TradePassword.h"
#include "mining/screens/MineScreen.h"

#include <string>

namespace game {

/// The keypad for the trade password ("JQKeyInputUI"), opened through TradePassword.h. Sends the operation together
/// with the password. After a failure it stays open for another try.
class JQKeyInputController : public MineDialog {
    DESCRIBE(JQKeyInputController, MineDialog)
public:
    Ref<TextInput> Input;
    Ref<Label> ErrorTips;

    void OnsureBtnClick();
    void OnForgetPasswordBtnClick() { TradePassword::OpenSetUp(); }

    void SetMenuData(const Value& param) override;

private:
    void Send(const std::string& password, const QZ::Action<bool>& done);
    void OnAnswered(bool isSuccess);

    ePasswordVerifyType type = ePasswordVerifyType::BuyMinerInMarket;
    bool Requesting = false;
};

}  // namespace game
