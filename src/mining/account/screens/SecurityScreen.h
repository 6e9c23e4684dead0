#pragma once

#include "mining/account/JQSettingManager.h"
#include "mining/screens/MineScreen.h"

#include <string>

namespace game {

/// Base of the screens that change a password. The parameter for opening them is an eSecuritySettingType.
class SecurityScreen : public MineDialog {
    DESCRIBE(SecurityScreen, MineDialog)
public:
    static void OpenFor(const std::string& viewname, eSecuritySettingType type);

    void SetMenuData(const Value& param) override;

protected:
    bool IsForTradePassword() const { return type <= eSecuritySettingType::ModifyTransactionPassword; }
    /// The server time from which another SMS code can be requested for this kind of password.
    static int32_t& CodeExpireTime(eSecuritySettingType type);
    static void BeginCodeWindow(eSecuritySettingType type);

    eSecuritySettingType type = eSecuritySettingType::SettingTransactionPassword;
};

}  // namespace game
