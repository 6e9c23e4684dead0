#include "mining/account/screens/JQSettingPasswordController.h"

#include "account/UIAccountController.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Action.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/CustomerService.h"
#include "mining/MineUtil.h"
#include "mining/screens/MineScreen.h"
#include "service/Hub.h"
#include "service/login/YQAuthenticator.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/stack/UIStack.h"

#include <optional>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQSettingPasswordController, TitleLabel, PhoneNumberGO, PhoneInput, OldPasswordInput, PasswordInput,
                 RePasswordInput, ErrTipsLabel, ConnectCustomerServiceLabel, OnSureBtnClick,
                 OnConnectCustomerServiceClick)
DESCRIBE_MEMBERS(JQModifyPasswordController, VerificationCodeInput, ResetTipsLabel, OnGotoResetBtnClick)

using enum eSecuritySettingType;

namespace {

constexpr int kTradePasswordLength = 6;
/// The minimum display width. Chinese characters count twice.
constexpr int kShortestPassword = 6;

const char* GetTitleId(eSecuritySettingType type) {
    switch (type) {
        case ModifyTransactionPassword: return "ID_Setting_ModifyTransPW";
        case ResetLoginPassword: return "ID_Message_ResetLoginPw";
        case ModifyLoginPassword: return "ID_Setting_ModifyLoginPW";
        default: return "ID_Message_CreateTradePw";
    }
}

char16_t KeepDigit(std::u16string_view, int, char16_t typed) {
    return typed >= u'0' && typed <= u'9' ? typed : 0;
}

const char* FindFault(const std::string& password, const std::string& repeated) {
    if (password.empty()) return "ID_Account_Tip3";
    if (repeated.empty()) return "ID_Account_ConfirmPw";
    if (password != repeated) return "ID_Account_DiffPw";
    return GameUtils::GetStringWidth(password) < kShortestPassword ? "ID_Account_Tip4" : nullptr;
}

}  // namespace

void JQSettingPasswordController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    TitleLabel->SetText(Localizer::GetString(GetTitleId(type)));
    PhoneInput->SetText(BalanceResourceUtil::GetUserPhone());
    ErrTipsLabel->SetText("");
    PhoneNumberGO->SetActive(type != ModifyTransactionPassword);
    ConnectCustomerServiceLabel->SetActive(type == ModifyTransactionPassword);
    SetShown(OldPasswordInput, type == ModifyTransactionPassword || type == ModifyLoginPassword);

    const bool isTrade = IsForTradePassword();
    OldPasswordInput->SetDefaultText(
        Localizer::GetString(isTrade ? "ID_PWModify_InputOldVPW" : "ID_PWModify_InputOldLPW"));
    PasswordInput->SetDefaultText(
        Localizer::GetString(isTrade ? "ID_PWModify_InputNewVPW" : "ID_PWModify_InputNewLPW"));
    RePasswordInput->SetDefaultText(
        Localizer::GetString(isTrade ? "ID_PWModify_InputNewVPWA" : "ID_PWModify_InputNewLPWA"));
    if (!isTrade) return;
    for (const Ref<TextInput>& input : {OldPasswordInput, PasswordInput, RePasswordInput})
        input->onValidate = &KeepDigit;
    PasswordInput->characterLimit = kTradePasswordLength;
    RePasswordInput->characterLimit = kTradePasswordLength;
}

bool JQSettingPasswordController::Check() {
    const char* faultId = FindFault(PasswordInput->GetValue(), RePasswordInput->GetValue());
    ErrTipsLabel->SetText(faultId ? Localizer::GetString(faultId) : "");
    return !faultId;
}

void JQSettingPasswordController::OnSureBtnClick() {
    if (!Check()) return;
    if (IsForTradePassword()) SetTradePassword(JQSettingManager::Instance().TransactionVerificationCode);
    else if (type == ResetLoginPassword) SetLoginPassword("", "ID_Message_ResetCodeSc");
}

void JQSettingPasswordController::SetTradePassword(const std::string& code) {
    const Action<> closeAll(this, [this] {
        MineUtil::CloseIfOpen("JQGetVerificationCodeUI");
        MineUtil::CloseIfOpen("JQInputVerificationCodeUI");
        Close();
    });
    const bool isFirst = type == SettingTransactionPassword;
    const auto onAnswered = [closeAll, isFirst](const std::optional<std::string>& result) {
        if (result != "") return;
        auto& settings = JQSettingManager::Instance();
        settings.SetTransactionPasswordHasSetting(true);
        settings.TransactionVerificationCodeExpireTime = 0;
        settings.TransactionVerificationCode.clear();
        ShowAlert(isFirst ? "ID_Message_TradePwCreated" : "ID_PWModify_VPWChanged", closeAll);
    };
    JQSettingManager::Instance().ModifyTradePassword("setpass", code, OldPasswordInput->GetValue(),
                                                     PasswordInput->GetValue(), onAnswered);
}

void JQSettingPasswordController::SetLoginPassword(const std::string& oldPassword, const std::string& messageId) {
    const std::string password = PasswordInput->GetValue();
    const auto onChanged = [password, messageId] {
        JQSettingManager::Instance().LoginVerificationCodeExpireTime = 0;
        JQSettingManager::Instance().LoginVerificationCode.clear();
        Lumox::YQAuthenticator::SaveAccountData(BalanceResourceUtil::GetUserAreaCode(),
                                                BalanceResourceUtil::GetUserPurePhone(), password);
        ShowAlert(messageId, [] { Lumox::Hub::Instance().Disconnect(true); });
    };
    UIAccountController::Modifypassword(BalanceResourceUtil::GetUserPhone(), oldPassword, password, onChanged, false);
}

void JQSettingPasswordController::OnConnectCustomerServiceClick() {
    UIStack::Instance()->ExitStack(false);
    CustomerService::OpenMail();
}

void JQModifyPasswordController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    SetShown(VerificationCodeInput, IsForTradePassword());
    ResetTipsLabel->SetActive(!IsForTradePassword());
}

void JQModifyPasswordController::OnSureBtnClick() {
    if (!Check()) return;
    if (IsForTradePassword()) return SetTradePassword(VerificationCodeInput->GetValue());

    const std::string& oldPassword = OldPasswordInput->GetValue();
    if (oldPassword != Lumox::YQAuthenticator::SavedPassword()) return ShowTip("ID_PWModify_ErrorOldPW");
    if (oldPassword == PasswordInput->GetValue()) return ShowTip("ID_PWModify_EqualPW");
    SetLoginPassword(oldPassword, "ID_PWModify_UseNew");
}

}  // namespace game
