#pragma once

#include "engine/frame/Task.h"
#include "mining/account/JQSettingManager.h"
#include "mining/screens/MineScreen.h"

#include <string>

namespace game {

/// Base of the screens that change a password. They are opened with an eSecuritySettingType.
class SecurityScreen : public MineDialog {
    DESCRIBE(SecurityScreen, MineDialog)
public:
    static void OpenFor(const std::string& viewname, eSecuritySettingType type);

    void SetMenuData(const Value& param) override;

protected:
    bool IsForTradePassword() const { return type <= eSecuritySettingType::ModifyTransactionPassword; }
    /// The end of the time in which no further SMS code is requested for this kind of password.
    static int32_t& CodeExpireTime(eSecuritySettingType type);
    static void BeginCodeWindow(eSecuritySettingType type);

    eSecuritySettingType type = eSecuritySettingType::SettingTransactionPassword;
};

}  // namespace game
