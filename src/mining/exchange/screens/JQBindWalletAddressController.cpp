#include "mining/exchange/screens/JQBindWalletAddressController.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Task.h"
#include "gamedata/templates/constants/GameGlobalConfig.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/CustomerService.h"
#include "mining/account/JQSettingManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <string>
#include <vector>

namespace game {

DESCRIBE_MEMBERS(JQBindWalletAddressController, PhoneNumberInput, BankNameInput, BankAccountInput, CardCordInput, banks,
                 OnSureBtnClick, OnHelpBtnClick, OnPopUserRecordBtnClick)
DESCRIBE_MEMBERS(JQAskBindingController, OnBindWalletAddressBtnClick, OnCancelButtonClick)

using GameGlobalConfig::BankList;

constexpr char kDigits[] = "0123456789";

bool JQBindWalletAddressController::IsNumber(std::string_view text) {
    return !text.empty() && text.find_first_not_of(kDigits) == text.npos;
}

bool JQBindWalletAddressController::IsHasNumber(std::string_view text) {
    return text.find_first_of(kDigits) != text.npos;
}

bool JQBindWalletAddressController::IsTrueText(std::string_view text) {
    return text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz ") == text.npos;
}

/// The id of the error text for invalid card data; null if the data is valid.
static const char* FindFault(const std::string& bank, const std::string& holder, const std::string& number) {
    constexpr size_t kShortestNumber = 10;
    using Screen = JQBindWalletAddressController;
    if (bank.empty()) return "ID_BankBind_Tips1";
    if (holder.empty()) return "ID_BankBind_Tips2";
    if (number.empty()) return "ID_BankBind_Tips3";
    if (!Screen::IsNumber(number) || number.size() < kShortestNumber) return "ID_Bank_Tips_1";
    return Screen::IsHasNumber(holder) ? "ID_Bank_Tips_2" : nullptr;
}

Task JQBindWalletAddressController::OnAddToStack() {
    PhoneNumberInput->SetText(BalanceResourceUtil::GetUserPhone());
    BankNameInput->SetText(BankList[0]);
    co_await Super::OnAddToStack();
}

void JQBindWalletAddressController::OnSureBtnClick() {
    const std::string bank = BankNameInput->GetText();
    const std::string holder(Trim(BankAccountInput->GetValue()));
    const std::string& number = CardCordInput->GetValue();
    if (const char* faultId = FindFault(bank, holder, number)) return ShowTip(faultId);
    JQSettingManager::Instance().SetBankAcount(holder, number, bank,
                                               {this, &JQBindWalletAddressController::OnAnswered});
}

void JQBindWalletAddressController::OnAnswered(bool isBound) {
    ShowTip(isBound ? "ID_WalletBind_BindSuccess" : "ID_WalletBind_BindFail");
    if (isBound) Close();
}

void JQBindWalletAddressController::OnHelpBtnClick() {
    if (CustomerService::OpenMail()) Close();
}

void JQBindWalletAddressController::OnPopUserRecordBtnClick() {
    const std::vector<std::string> names(std::begin(BankList), std::end(BankList));
    banks->Offer(names, BankNameInput->GetText(),
                 {this, [this](size_t index) { BankNameInput->SetText(BankList[index]); }});
}

void JQAskBindingController::OnBindWalletAddressBtnClick() {
    if (BalanceResourceUtil::GetUserPhone().empty()) return ShowTip("ID_Setting_AcountTip2");
    GlobalMenuManager::Instance()->Open("JQBindWalletAddressUI");
    Close();
}

}  // namespace game
