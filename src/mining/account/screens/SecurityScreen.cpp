#include "mining/account/screens/SecurityScreen.h"

#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SecurityScreen)

void SecurityScreen::OpenFor(const std::string& viewname, eSecuritySettingType type) {
    GlobalMenuManager::Instance()->Open(viewname, static_cast<int32_t>(type));
}

void SecurityScreen::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    type = Dot::Enum("", param, eSecuritySettingType::SettingTransactionPassword);
}

int32_t& SecurityScreen::CodeExpireTime(eSecuritySettingType type) {
    auto& settings = JQSettingManager::Instance();
    const bool isForTrade = type <= eSecuritySettingType::ModifyTransactionPassword;
    return isForTrade ? settings.TransactionVerificationCodeExpireTime : settings.LoginVerificationCodeExpireTime;
}

void SecurityScreen::BeginCodeWindow(eSecuritySettingType type) {
    CodeExpireTime(type) = Time::Now() + JQSettingManager::kCodeWindowSeconds;
    // The new code replaces the accepted one, with which the entry screen would compare it.
    if (type == eSecuritySettingType::ResetLoginPassword) JQSettingManager::Instance().LoginVerificationCode.clear();
}

}  // namespace game
