#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "mining/screens/ChoicePanel.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// Binds a bank card to the account ("JQBindWalletAddressUI").
class JQBindWalletAddressController : public MineDialog {
    DESCRIBE(JQBindWalletAddressController, MineDialog)
public:
    Ref<Label> PhoneNumberInput;
    /// Filled from the list of banks.
    Ref<Label> BankNameInput;
    /// The holder's name.
    Ref<TextInput> BankAccountInput;
    Ref<TextInput> CardCordInput;
    Ref<ChoicePanel> banks;

    void OnSureBtnClick();
    void OnHelpBtnClick();
    void OnPopUserRecordBtnClick();

    Task OnAddToStack() override;

private:
    void OnAnswered(bool isBound);
};

/// Asks the player to bind a card first ("JQAskBindUI").
class JQAskBindingController : public MineDialog {
    DESCRIBE(JQAskBindingController, MineDialog)
public:
    void OnBindWalletAddressBtnClick();
};

}  // namespace game
