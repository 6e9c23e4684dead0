#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "mining/account/screens/SecurityScreen.h"

#include <string>
#include <vector>

namespace game {

/// Checks the six digits of an SMS code ("JQInputVerificationCodeUI").
class JQInputVerificationCodeController : public SecurityScreen {
    DESCRIBE(JQInputVerificationCodeController, SecurityScreen)
public:
    /// Invisible. Each digit is shown in a label.
    Ref<TextInput> Input;
    std::vector<Ref<Label>> NumberLabelArray;
    Ref<Label> ErrorTips;
    // Shown until another code can be requested.
    Ref<Label> TargetPhoneLabel;
    Ref<Label> CountdownLabel;
    Ref<Label> OtherTipsLabel;
    Ref<Button> ReSendBtn;

    void OnNumberInputChange();
    void OnReSendBtnClick();

    void SetMenuData(const Value& param) override;
    /// Selects the input field: it has no visible caret, so players wouldn't know that they must tap it first.
    void OnFocus() override;
    void OnFrame() override { ShowCountdown(); }

private:
    void ShowCountdown();
    void VerifyTradeCode(const std::string& code);
    void VerifyLoginCode(const std::string& code);
    void OnLoginCodeChecked(bool isAccepted);
    void AskForPassword();

    bool IsVerifying = false;
    bool IsReSendReqeusting = false;
};

}  // namespace game
