#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "engine/frame/Task.h"
#include "mining/account/JQSettingAPI.h"
#include "service/Manager.h"

#include <optional>
#include <string>

namespace game {

/// What a security screen is opened for.
ENUM(eSecuritySettingType, SettingTransactionPassword = 0, ResetTransactionPassword, ModifyTransactionPassword,
     ResetLoginPassword, ModifyLoginPassword)

/// The account's trade password, bank card and SMS codes, and the rotation of the mine's music.
class JQSettingManager : public QZ::Lumox::SubSystem {
    MANAGER(JQSettingManager, QZ::Lumox::SubSystem)
public:
    /// Gets the server's reply word, which is empty when the step has worked; nothing when the request has failed.
    using StepCallback = QZ::Action<const std::optional<std::string>&>;

    // A code was sent, to an account without or with a trade password.
    static constexpr char ID_CREATE[] = "create";
    static constexpr char ID_MODIFY[] = "modify";
    // Refusals.
    static constexpr char ID_RCODE_ERR[] = "rcode err";
    static constexpr char ID_RCODE_MAX_TRIES[] = "rcode max tries";
    static constexpr char ID_RCODE_TIMEOUT[] = "rcode timeout";
    static constexpr char ID_PASSWORD_ERR[] = "passErr";
    static constexpr char ID_PASSWORD_LOCKED[] = "passLocked";

    /// No second code is requested for so long.
    static constexpr int32_t kCodeWindowSeconds = 60;

    // The ends of these windows in server time.
    int32_t LoginVerificationCodeExpireTime = 0;
    int32_t TransactionVerificationCodeExpireTime = 0;
    // The codes that the server has accepted. They are never logged or stored.
    std::string LoginVerificationCode;
    std::string TransactionVerificationCode;

    std::string CurrentMusicEvent;

    /// The server leaves the flag out until there is a password, so its value doesn't count.
    static bool TransactionPasswordHasSetting();
    static void SetTransactionPasswordHasSetting(bool value);
    /// The number of the bound card; empty without one.
    static std::string WalletAddress();
    /// The card's holder.
    static std::string WalletAcount();
    static std::string BankName();

    /// The steps are "init" (send a code), "rcode" (check it) and "setpass". Refusals are shown as floating texts.
    void ModifyTradePassword(const std::string& state, const std::string& rcode, const std::string& oldPassword,
                             const std::string& password, const StepCallback& callback);
    /// The card counts as bound once the server has accepted it.
    void SetBankAcount(const std::string& name, const std::string& account, const std::string& bank,
                       const QZ::Action<bool>& callback);
    void SetWalletAddress(const std::string& address, const QZ::Action<bool>& callback);

    /// Starts the rotation, if the player wants music. The current piece is taken to be playing already.
    void OpenBGMusicSwitch();
    void StopBGMusicSwitch() { rotation.Stop(); }
    void RandomFirstOneMusic();

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override { OpenBGMusicSwitch(); }
    void Disconnect(bool isLogout) override;

private:
    Task RotateMusic();

    JQSettingAPI API;
    TaskHandle rotation;
};

}  // namespace game
