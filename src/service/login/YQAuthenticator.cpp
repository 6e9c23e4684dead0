#include "service/login/YQAuthenticator.h"

#include "core/bytes/SecurePrefs.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"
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
    return areaCode.empty() ? phone : areaCode + "-" + phone;
}

YQAuthenticator::UserInfo ReadAccount(const std::string& key) {
    const std::vector<std::string> parts = Split(key, '-');
    const std::string password = Passwords::Instance().Get(key);
    if (parts.size() == 1) return {.phone = key, .password = password};
    return {.areaCode = parts[0], .phone = parts[1], .password = password};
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
    StartTask(
        [callback]() -> Task {
            co_await Passwords::Instance().Load();
            accounts->all.clear();
            for (const auto& [key, value] : Dot::Object("", SecurePrefs::GetJSON("UserInfoData"))) {
                accounts->all.push_back(ReadAccount(key));
            }
            callback("", true);
        },
        this);
}

std::string YQAuthenticator::SavedPassword() {
    const std::string user = SecurePrefs::GetString("UserID", "");
    return Passwords::Instance().Get(user.starts_with('-') ? user.substr(1) : user);
}

void YQAuthenticator::Authenticate(bool silent, const Action<std::string, Value>& callback) {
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
    Table keys = Dot::Object("", SecurePrefs::GetJSON("UserInfoData"), Table());
    keys.Remove(key);
    keys.Set(key, "");
    SecurePrefs::SetJSON("UserInfoData", keys);
}

}  // namespace QZ::Lumox
