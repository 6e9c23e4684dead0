#pragma once

#include "core/runtime/Action.h"
#include "service/login/YQAuthenticator.h"

#include <string>

namespace game {

/// The client of the publisher's phone-account server. Each operation tells the player its failures as floating text.
/// One request is outstanding at a time: a call made meanwhile is dropped, and never calls back.
class UIAccountController {
public:
    static bool IsRequesting();
    /// The game server stands in until the list of servers is known.
    static std::string GetServerAddress();

    // Registration, in this order. The server ties the three steps together by the session cookie.

    /// Asks for a code by SMS. Calls back with "" on success, or with the server's refusal.
    static void RegByPhone(const std::string& phone, const QZ::Action<std::string>& callback);
    static void SMSVerify(const std::string& phone, const std::string& rcode, const QZ::Action<bool>& callback);
    /// Calls back on success only.
    static void CreateUser(const std::string& securepwd, const std::string& inviter, const QZ::Action<>& callback);

    /// Calls back on success only. The area code and the local number aren't sent, but handed to the callback.
    static void LoginByPhone(const std::string& phone, const std::string& securepwd, const std::string& areaCode,
                             const std::string& purephone, const QZ::Lumox::YQAuthenticator::Completion& callback);

    // Password reset, in this order.

    /// Asks for a code by SMS. Calls back with "OK" on success, or with the server's refusal.
    static void Forgetpassword(const std::string& phone, const QZ::Action<std::string>& callback,
                               bool isShowSuccessTips);
    static void ForgetpasswordVerify(const std::string& phone, const std::string& rcode,
                                     const QZ::Action<bool>& callback, bool isShowSuccessTips);
    /// The old password is empty after a reset by SMS. Calls back on success only.
    static void Modifypassword(const std::string& phone, const std::string& originpwd, const std::string& securepwd,
                               const QZ::Action<>& callback, bool isShowSuccessTips);

    /// Fetches the user agreement. Calls back on success only.
    static void License(const QZ::Action<std::string>& callback);
};

}  // namespace game
