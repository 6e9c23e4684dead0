#pragma once

#include "core/runtime/Action.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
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
    /// Gives the answer to the keypad that is open for this operation, and reports a success.
    static void Finish(const Value& sent, bool isSuccess);
    void OnAnswered(bool isSuccess);

    ePasswordVerifyType type = ePasswordVerifyType::BuyMinerInMarket;
    bool Requesting = false;
    /// In game time.
    double answeredAt = -1;
};

}  // namespace game
