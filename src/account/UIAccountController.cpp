/*
 * Sends the requests for phone accounts and turns each reply into a callback, a floating text or
 * both. The public methods pass a path, fields and a reply handler to Send, which creates the
 * request on the account endpoint and gives it to DataLookupLumoxManager. SendForSuccess adds the
 * common failure handling for methods that only call back on success. All of them share
 * isRequesting, so a call made during another request is dropped without a reply.
 */
#include "account/UIAccountController.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "shell/boot/GameEngine.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/screens/LoadingSpinner.h"

namespace game {

using namespace QZ;
using Lumox::Response;

namespace {

/// Only used to create requests. They are sent through the game endpoint's queue, with its cookie.
Global<std::unique_ptr<Lumox::EndPoint>> accep;
/// Reset at the end of the session, so that a request without a reply can't disable the buttons forever.
Global<bool> isRequesting(Lifetime::Account);

Lumox::EndPoint& GetAuthEndPoint() {
    // The list of servers may have brought another address.
    const std::string address = UIAccountController::GetServerAddress();
    // The endpoint is reused while the address stays the same, and replaced at the first request
    // after a change. A reference from an earlier call must not be kept, since the replacement
    // destroys the old object.
    if (!*accep || (*accep)->Url != address) *accep = Lumox::EndPoint::Create(address);
    return **accep;
}

std::string MessageOf(const Response& response) {
    return response.msg ? response.msg.ToText() : "";
}

// A delivered reply can still be a refusal: if sucessful is true but the message is "wrong code",
// the result is false.
bool Succeeded(const Response& response) {
    return response.sucessful && MessageOf(response) == "OK";
}

void ShowAccountFailure(const Response& response) {
    const std::string message = MessageOf(response);
    // Without a text from the server, the general network message is shown.
    ShowTip(message.empty() ? "ID_Account_NetworkEx" : message);
}

/// The server's error text, if there is one. Ignores an "OK" in a failed reply, since it would look like a success.
std::optional<std::string> RefusalOf(const Response& response) {
    const std::string message = MessageOf(response);
    if (message.empty() || message == "OK") return {};
    return message;
}

void Send(std::string_view path, const Table& fields, const Action<Response&>& onReply) {
    if (*isRequesting) return;
    auto request = GetAuthEndPoint().Post(path);
    request->AddData(fields);
    // A failure is only shown, and the session goes on.
    request->dropsWaiting = false;
    *isRequesting = true;
    LoadingSpinner::Show();
    // The flag is cleared before onReply runs, so a callback can send the next step at once, such
    // as CreateUser after SMSVerify. With the flag still set, Send would drop that request. The
    // handler is captured by value because it has to outlive this call.
    const auto finish = [onReply](Response& response) {
        LoadingSpinner::Hide();
        Debug::Log("YQLogin.msg:{0}", MessageOf(response));
        *isRequesting = false;
        // A failed reply that says "OK" loses its message here, before the handler sees it.
        // ShowAccountFailure then finds an empty text and shows the network message instead of
        // "OK".
        if (!response.sucessful && !RefusalOf(response)) response.msg = {};
        onReply(response);
    };
    DataLookupLumoxManager::Instance().Service(std::move(request), finish, false);
}

/// For requests whose callback is only called on success.
void SendForSuccess(std::string_view path, const Table& fields, const Action<Response&>& onSuccess) {
    Send(path, fields, [onSuccess](Response& response) {
        if (Succeeded(response)) onSuccess(response);
        else ShowAccountFailure(response);
    });
}

}  // namespace

bool UIAccountController::IsRequesting() {
    return *isRequesting;
}

std::string UIAccountController::GetServerAddress() {
    if (GameEngine::IsAvailable()) return GameEngine::Instance().AuthServerAddress;
    return Lumox::Hub::Instance().ApiEndPoint().Url;
}

void UIAccountController::RegByPhone(const std::string& phone, const Action<std::string>& callback) {
    Send("/user/regbysms", {{"phone", phone}}, [callback](Response& response) {
        if (Succeeded(response)) {
            callback("");
            return ShowTip("ID_Account_GetVFCodeSc");
        }
        // An empty text means success to the caller, so a failure without a server text gives no
        // callback, only the network message.
        if (const auto refusal = RefusalOf(response)) callback(*refusal);
        ShowAccountFailure(response);
    });
}

void UIAccountController::SMSVerify(const std::string& phone, const std::string& rcode, const Action<bool>& callback) {
    Send("/user/verifysms", {{"phone", phone}, {"rcode", rcode}}, [callback](Response& response) {
        // Calls back for a refusal too, with false, and does so before the floating text appears.
        callback(Succeeded(response));
        if (Succeeded(response)) ShowTip("ID_Account_SubmitVFCodeSc");
        else ShowAccountFailure(response);
    });
}

void UIAccountController::CreateUser(const std::string& securepwd, const std::string& inviter,
                                     const Action<>& callback) {
    // The phone number isn't sent again, since the session cookie connects this step to the
    // verified one. Spaces around the inviter are removed.
    SendForSuccess("/user/createuser", {{"securepwd", securepwd}, {"inviter", Trim(inviter)}}, [callback](Response&) {
        ShowTip("ID_Account_RegisterSc");
        callback();
    });
}

void UIAccountController::LoginByPhone(const std::string& phone, const std::string& securepwd,
                                       const std::string& areaCode, const std::string& purephone,
                                       const Lumox::YQAuthenticator::Completion& callback) {
    const Table fields{{"appid", "1"}, {"logintype", "phone"}, {"phone", phone}, {"securepwd", securepwd}};
    // The account is read from the response's table, or parsed from its raw text if there is none.
    // A missing id or oauth.openkey is passed on as an empty text, and the callback still runs.
    SendForSuccess("/user/login", fields, [=](Response& response) {
        const Value user =
            response.hashtable() ? response.hashtable() : JSON::ParseOrNone(response.text, "the account's login");
        const auto* openId = Dot::Find("id", user).As<std::string>();
        callback(areaCode, purephone, openId ? *openId : "", Dot::String("oauth.openkey", user, ""), securepwd);
    });
}

void UIAccountController::Forgetpassword(const std::string& phone, const Action<std::string>& callback,
                                         bool isShowSuccessTips) {
    Send("/user/forgetpassword", {{"phone", phone}}, [=](Response& response) {
        if (Succeeded(response)) {
            if (isShowSuccessTips) ShowTip("ID_Account_CheckVFCode");
            return callback("OK");
        }
        ShowAccountFailure(response);
        // RefusalOf never returns "OK", so a caller that compares the text with "OK" can't take a
        // failure for a success. A failure without a server text gives no callback.
        if (const auto refusal = RefusalOf(response)) callback(*refusal);
    });
}

void UIAccountController::ForgetpasswordVerify(const std::string& phone, const std::string& rcode,
                                               const Action<bool>& callback, bool isShowSuccessTips) {
    Send("/user/forgetpasswordVerify", {{"phone", phone}, {"rcode", rcode}}, [=](Response& response) {
        // isShowSuccessTips only silences the text for a success. Failures are shown regardless,
        // after the callback has received false.
        if (Succeeded(response) && isShowSuccessTips) ShowTip("ID_Account_CheckSc");
        callback(Succeeded(response));
        if (!Succeeded(response)) ShowAccountFailure(response);
    });
}

void UIAccountController::Modifypassword(const std::string& phone, const std::string& originpwd,
                                         const std::string& securepwd, const Action<>& callback,
                                         bool isShowSuccessTips) {
    const Table fields{{"phone", phone}, {"originpwd", originpwd}, {"securepwd", securepwd}};
    // The callback has no argument, because reaching it already means that the password was
    // changed.
    SendForSuccess("/user/modifypassword", fields, [=](Response&) {
        if (isShowSuccessTips) ShowTip("ID_Account_ModifyPWSc");
        callback();
    });
}

void UIAccountController::License(const Action<std::string>& callback) {
    // The check for "OK" applies here too: the agreement is only passed on from a reply whose
    // message is "OK".
    SendForSuccess("/user/license", {}, [callback](Response& response) {
        Debug::Log("YQLogin.result:{0}", response.str());
        callback(response.str());
    });
}

}  // namespace game
