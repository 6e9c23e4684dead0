#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "engine/frame/Task.h"
#include "mining/account/JQSettingAPI.h"
#include "service/Manager.h"

#include <optional>
#include <string>

namespace game {

/// The purpose for which a security screen is opened.
ENUM(eSecuritySettingType, SettingTransactionPassword = 0, ResetTransactionPassword, ModifyTransactionPassword,
     ResetLoginPassword, ModifyLoginPassword)

/// The account's trade password, bank card and SMS codes, and the playlist of the mine's music.
class JQSettingManager : public QZ::Lumox::SubSystem {
    MANAGER(JQSettingManager, QZ::Lumox::SubSystem)
public:
    /// Receives the server's result code, which is empty if the step succeeded; nullopt if the request failed.
    using StepCallback = QZ::Action<const std::optional<std::string>&>;

    // Result codes after an SMS code was sent: to an account without a trade password, and to one with a password.
    static constexpr char ID_CREATE[] = "create";
    static constexpr char ID_MODIFY[] = "modify";
    // Result codes of refused steps.
    static constexpr char ID_RCODE_ERR[] = "rcode err";
    static constexpr char ID_RCODE_MAX_TRIES[] = "rcode max tries";
    static constexpr char ID_RCODE_TIMEOUT[] = "rcode timeout";
    static constexpr char ID_PASSWORD_ERR[] = "passErr";
    static constexpr char ID_PASSWORD_LOCKED[] = "passLocked";

    /// The wait in seconds before another SMS code can be requested.
    static constexpr int32_t kCodeWindowSeconds = 60;

    // The server times from which another SMS code can be requested.
    int32_t LoginVerificationCodeExpireTime = 0;
    int32_t TransactionVerificationCodeExpireTime = 0;
    // The SMS codes that the server has accepted. They are never logged or stored.
    std::string LoginVerificationCode;
    std::string TransactionVerificationCode;

    std::string CurrentMusicEvent;

    /// The server omits the flag until there is a password, so only its existence counts, not its value.
    static bool TransactionPasswordHasSetting();
    static void SetTransactionPasswordHasSetting(bool value);
    /// The number of the bank card; empty if there is none.
    static std::string WalletAddress();
    /// The name of the cardholder.
    static std::string WalletAcount();
    static std::string BankName();

    /// The states are "init" (send an SMS code), "rcode" (check it) and "setpass". Refusals are shown to the player.
    void ModifyTradePassword(const std::string& state, const std::string& rcode, const std::string& oldPassword,
                             const std::string& password, const StepCallback& callback);
    /// Stores the card in the player's data when the server has accepted it.
    void SetBankAcount(const std::string& name, const std::string& account, const std::string& bank,
                       const QZ::Action<bool>& callback);
    void SetWalletAddress(const std::string& address, const QZ::Action<bool>& callback);

    /// Starts the playlist if the player has enabled music. Assumes that the current piece is already playing.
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
