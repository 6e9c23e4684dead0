/*
 * Logs a player in by phone number through the game's login screen and remembers the accounts used
 * on this device. All instances share the account list and the current phone number and area code.
 * Init fills the list from the settings, then gives the keyring a short time to supply the
 * passwords. Authenticate hands the screen a completion; when that is called, Complete records the
 * player and SaveAccountData updates the list, the keyring and the settings.
 */
#include "service/login/YQAuthenticator.h"

#include "core/bytes/SecurePrefs.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"
#include "service/login/LoginManager.h"
#include "service/login/Passwords.h"

#include <algorithm>

namespace QZ::Lumox {

namespace {

struct Accounts {
    std::vector<YQAuthenticator::UserInfo> all;
    std::string phone;
    std::string areaCode;
};
Global<Accounts> accounts;

/// The key under which an account is saved.
std::string KeyOf(const std::string& areaCode, const std::string& phone) {
    // Area code "49" and phone "123" give "49-123"; without an area code the key is just "123".
    return areaCode.empty() ? phone : areaCode + "-" + phone;
}

/// The saved accounts by their keys. Older versions of the game have left the passwords here.
Table ReadAccounts() {
    return Dot::Object("", SecurePrefs::GetJSON("UserInfoData"));
}

std::string PasswordOf(const std::string& key) {
    // The keyring comes first. The settings are asked only if it has no password for the key, as
    // before it was read.
    const std::string kept = Passwords::Instance().Get(key);
    return kept.empty() ? ReadAccounts()[key].ToText() : kept;
}

YQAuthenticator::UserInfo ReadAccount(const std::string& key) {
    const std::vector<std::string> parts = Split(key, '-');
    const std::string password = PasswordOf(key);
    // A key without a dash is the phone number alone; "49-123" splits into area code "49" and
    // phone "123".
    if (parts.size() == 1) return {.phone = key, .password = password};
    return {.areaCode = parts[0], .phone = parts[1], .password = password};
}

/// A password leaves the settings only once a later start finds it in the keyring: the player may refuse to unlock that
/// for writing.
void MoveOldPasswordsToKeyring() {
    Table accountsLeft;
    bool hasOldPasswords = false;
    for (const auto& [key, value] : ReadAccounts()) {
        // At the first start the keyring has nothing, so the old password is queued for it and
        // also stays in the settings. Once a later start finds it there, old is "" and the
        // settings lose it.
        const std::string old = Passwords::Instance().Get(key).empty() ? value.ToText() : "";
        accountsLeft.Set(key, old);
        if (old.empty()) continue;
        hasOldPasswords = true;
        Passwords::Instance().Set(key, old);
    }
    SecurePrefs::SetJSON("UserInfoData", accountsLeft);
    // The same password as that of the last account.
    if (!hasOldPasswords) SecurePrefs::DeleteKey("UserPwd");
}

Task FillInPasswords() {
    co_await Passwords::Instance().Load();
    // If the keyring couldn't be read, the old passwords stay in the settings, where PasswordOf
    // still finds them.
    if (Passwords::Instance().IsLoaded()) MoveOldPasswordsToKeyring();
    // Init built the list before the keyring was read, so its entries are brought up to date here.
    for (auto& account : accounts->all) account.password = PasswordOf(KeyOf(account.areaCode, account.phone));
}

/// The keyring answers at once, unless the user must unlock it. That dialog may be hidden, and even a guest would wait.
Task WaitForPasswords(Action<std::string, bool> callback) {
    constexpr double kPatience = 2;
    const double end = GetClock().RealTime() + kPatience;
    const TaskHandle loading = StartTask(FillInPasswords());
    while (loading.IsRunning() && GetClock().RealTime() < end) co_await NextFrame();
    // Reports success even if the passwords didn't arrive within two seconds, since a login is
    // possible without them.
    callback("", true);
}

}  // namespace

std::vector<YQAuthenticator::UserInfo>& YQAuthenticator::UserInfoList() {
    return accounts->all;
}
std::string& YQAuthenticator::UserPhone() {
    return accounts->phone;
}
std::string& YQAuthenticator::UserAreaCode() {
    return accounts->areaCode;
}

void YQAuthenticator::Init(const Value&, const Action<std::string, bool>& callback) {
    // Without this a second Init would list the accounts twice.
    accounts->all.clear();
    for (const auto& [key, password] : ReadAccounts()) accounts->all.push_back(ReadAccount(key));
    StartTask(WaitForPasswords(callback), this);
}

std::string YQAuthenticator::SavedPassword() {
    const std::string user = SecurePrefs::GetString("UserID", "");
    // SaveAccountData always writes a dash into "UserID", so an account without an area code is
    // stored as "-123". Its key is "123".
    return PasswordOf(user.starts_with('-') ? user.substr(1) : user);
}

void YQAuthenticator::Authenticate(bool silent, const Action<std::string, Value>& callback) {
    // A silent call never opens the screen: it answers with an empty table when logged in and an
    // empty value otherwise.
    if (silent) return callback("", loggedIn ? Value(Table()) : Value());
    // The player may turn to another login from here, and a guest has no number.
    UserPhone().clear();
    UserAreaCode().clear();
    const Completion complete(
        this, [=, this](const std::string& areaCode, const std::string& phone, const std::string& openId,
                        const std::string& accessToken, const std::string& password) {
            Complete({areaCode, phone, password}, openId, accessToken, callback);
        });
    LoginManager::Instance().EnterYQLogin(Table{{"userID", SecurePrefs::GetString("UserID", "")},
                                                {"password", SavedPassword()},
                                                {"callback", Value::Of(complete)}});
}

void YQAuthenticator::Complete(const UserInfo& user, const std::string& openId, const std::string& accessToken,
                               const Action<std::string, Value>& callback) {
    Debug::Log("YQAuthenticator: open id {0}", openId);
    callback("", Table{{"openId", openId}, {"accessToken", accessToken}});
    loggedIn = true;
    UserPhone() = user.phone;
    UserAreaCode() = user.areaCode;
    SaveAccountData(user.areaCode, user.phone, user.password);
}

void YQAuthenticator::SaveAccountData(const std::string& areaCode, const std::string& phone,
                                      const std::string& password) {
    auto& all = accounts->all;
    const auto saved = std::ranges::find_if(all, [&](const UserInfo& info) {
        return info.phone == phone && (areaCode.empty() || info.areaCode == areaCode);
    });
    if (saved == all.end()) all.push_back({areaCode, phone, password});
    else saved->password = password;

    const std::string key = KeyOf(areaCode, phone);
    Passwords::Instance().Set(key, password);
    SecurePrefs::SetString("UserID", areaCode + "-" + phone);
    Table keys = ReadAccounts();
    // Removing the key first moves it to the end, so the account used last also comes last when
    // Init reads the list again.
    keys.Remove(key);
    keys.Set(key, "");
    SecurePrefs::SetJSON("UserInfoData", keys);
}

void YQAuthenticator::ForgetPassword() {
    // Saving "" keeps the account in the list but clears its password in both the keyring's table
    // and the settings, so PasswordOf finds none.
    if (!UserPhone().empty()) SaveAccountData(UserAreaCode(), UserPhone(), "");
}

}  // namespace QZ::Lumox
