#pragma once

#include "core/runtime/Action.h"
#include "service/login/YQAuthenticator.h"

#include <string>

namespace game {

/// The requests to the publisher's server for phone accounts. Failures are shown as floating texts. Only one request
/// can be active at a time: other calls are ignored in the meantime, and never call back.
class UIAccountController {
public:
    static bool IsRequesting();
    /// The game server's address is used until the list of servers is known.
    static std::string GetServerAddress();

    // Registration. The calls must be in this order, since the server connects them by the session cookie.

    /// Requests an SMS code. Calls back with an empty text on success, or with the server's error text.
    static void RegByPhone(const std::string& phone, const QZ::Action<std::string>& callback);
    static void SMSVerify(const std::string& phone, const std::string& rcode, const QZ::Action<bool>& callback);
    /// Only calls back on success.
    static void CreateUser(const std::string& securepwd, const std::string& inviter, const QZ::Action<>& callback);

    /// Only calls back on success. areaCode and purephone aren't sent, but passed to the callback.
    static void LoginByPhone(const std::string& phone, const std::string& securepwd, const std::string& areaCode,
                             const std::string& purephone, const QZ::Lumox::YQAuthenticator::Completion& callback);

    // Password reset. The calls must be in this order.

    /// Requests an SMS code. Calls back with "OK" on success, or with the server's error text.
    static void Forgetpassword(const std::string& phone, const QZ::Action<std::string>& callback,
                               bool isShowSuccessTips);
    static void ForgetpasswordVerify(const std::string& phone, const std::string& rcode,
                                     const QZ::Action<bool>& callback, bool isShowSuccessTips);
    /// The old password is empty after a reset by SMS. Only calls back on success.
    static void Modifypassword(const std::string& phone, const std::string& originpwd, const std::string& securepwd,
                               const QZ::Action<>& callback, bool isShowSuccessTips);

    /// Fetches the user agreement. Only calls back on success.
    static void License(const QZ::Action<std::string>& callback);
};

}  // namespace game
