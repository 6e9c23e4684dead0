#pragma once

#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "mining/screens/ChoicePanel.h"
#include "mining/screens/MineScreen.h"

#include <string_view>

namespace game {

/// Registers the player's bank card ("JQBindWalletAddressUI").
class JQBindWalletAddressController : public MineDialog {
    DESCRIBE(JQBindWalletAddressController, MineDialog)
public:
    Ref<Label> PhoneNumberInput;
    /// Chosen from a list of banks.
    Ref<Label> BankNameInput;
    /// The name of the cardholder.
    Ref<TextInput> BankAccountInput;
    Ref<TextInput> CardCordInput;
    Ref<ChoicePanel> banks;

    /// Only digits, and at least one.
    static bool IsNumber(std::string_view text);
    /// At least one digit.
    static bool IsHasNumber(std::string_view text);
    /// Only Latin letters and blanks.
    static bool IsTrueText(std::string_view text);

    void OnSureBtnClick();
    void OnHelpBtnClick();
    void OnPopUserRecordBtnClick();

    Task OnAddToStack() override;

private:
    void OnAnswered(bool isBound);
};

/// Tells the player to register a bank card first ("JQAskBindUI").
class JQAskBindingController : public MineDialog {
    DESCRIBE(JQAskBindingController, MineDialog)
public:
    void OnBindWalletAddressBtnClick();
};

}  // namespace game
