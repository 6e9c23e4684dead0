/*
 * Sends the requests of the login and of the player's profile, and hands the results to callbacks.
 * Ask sets how a login request behaves, and AskWithFacts adds what the server wants to know about
 * the device. Most calls then go out through Send, while SendForAll passes errors straight to the
 * caller. A successful Login stores the session token in the end point.
 */
#include "service/login/LoginAPI.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/util/Version.h"
#include "engine/device/NetworkKind.h"
#include "service/Hub.h"
#include "service/Secrets.h"
#include "service/login/Device.h"

namespace QZ::Lumox {

LoginAPI::LoginAPI(EndPoint& endPoint) : LumoxAPI(endPoint), deviceInfo(Version::GetDeviceInfo()) {
    // Added once here, so an identifier that changes later isn't seen by this object.
    deviceInfo.Set("udid", Device::UniqueIdentifier());
}

/// A pause of the program cancels a login, which then starts from the beginning.
std::shared_ptr<Request> LoginAPI::Ask(std::string_view path, const Table& fields) const {
    auto request = GetEndPoint().Post(path);
    request->numRetries = 1;
    request->suspendMethod = eSuspendMethod::Break;
    // The last session's requests wait for the end of the login, which may need several attempts.
    request->dropsWaiting = false;
    request->AddData(fields);
    return request;
}

std::shared_ptr<Request> LoginAPI::AskWithFacts(std::string_view path, const Table& fields) const {
    // Apart from the device info, these facts are read anew for each request, so a changed
    // language or network shows up in the next one.
    auto request = Ask(path, {{"platform", Device::MobilePlatform},
                              {"device", deviceInfo},
                              {"version", Version::GetVersion()},
                              {"locale", Version::GetLocale()},
                              {"lang", Symbols::GetLumoxCode(Hub::Instance().Config().Locale)},
                              {"cellular", GetNetworkKind() == NetworkKind::Carrier ? 1 : 0},
                              {"tz", Version::GetTimeZoneOffset()}});
    request->AddData(fields);
    return request;
}

void LoginAPI::SendForAll(std::shared_ptr<Request> request, const Callback& callback) {
    // Skips ProcessResponse, so the caller gets the error text and the result together and must
    // judge them itself.
    const auto onResponse = [callback](Response& response) { callback(response.localizedError(), response.result); };
    GetEndPoint().Service(std::move(request), {this, onResponse});
}

void LoginAPI::Init(const Callback& callback) {
    Send(AskWithFacts("/auth/init"), callback);
}

void LoginAPI::PreLogin(const Callback& callback) {
    SendForAll(AskWithFacts("/auth/prelogin"), callback);
}

void LoginAPI::Login(const std::string& authenticator, const Table& credentials, const Table& addData,
                     const Callback& callback) {
    auto request = AskWithFacts("/auth/login", {{"authenticator", authenticator}, {"credentials", credentials}});
    request->AddData(addData);
    SendForAll(std::move(request), [this, callback](const std::string& error, const Value& result) {
        const std::string token = Dot::String("stoken", result, "");
        // Set before the callback runs, so that requests sent from there already carry the token.
        // An error or an empty token leaves the end point as it was.
        if (error.empty() && !token.empty()) GetEndPoint().AddData("stoken", token);
        callback(error, result);
    });
}

void LoginAPI::LoginData(const Table& data, const Callback& callback) {
    // The callback can tell three outcomes apart: an error text with none, an empty error with
    // none, and an empty error with a table.
    const auto onResponse = [this, callback](Response& response) {
        if (!ProcessResponse(response)) return callback(response.localizedError(), {});
        // Reached when ProcessResponse accepted a response that still carries an error code.
        if (CheckError(response.error) != 0) return callback("", {});
        // A success without data becomes an empty table, because none would look like the case
        // above.
        callback("", response.hashtable() ? response.hashtable() : Value(Table()));
    };
    GetEndPoint().Service(AskWithFacts("/auth/accountData", data), {this, onResponse});
}

void LoginAPI::LoadData(const Callback& callback) {
    // Posts directly, without the single retry and the break on a pause that Ask sets.
    Send(GetEndPoint().Post("/miner/loaddata"), callback);
}

void LoginAPI::CheckName(const std::string& name, const Callback& callback) {
    Send(Ask("/auth/check-name", {{"name", name}}), callback);
}

void LoginAPI::SetName(const std::string& name, const Callback& callback) {
    auto request = GetEndPoint().Post("/account/name");
    request->AddData("name", name);
    Send(std::move(request), callback);
}

void LoginAPI::ChangeUser(const std::string& characterId, const Callback& callback) {
    Send(Ask("/herostats/changeUserHeroTemplateId", {{"characterId", characterId}}), callback);
}

void LoginAPI::ResetWorldUser(const Table& chardata, const Callback& callback) {
    Send(AskWithFacts("/auth/resetWorldUser", chardata), callback);
}

void LoginAPI::GetSupportUrl(const Callback& callback) {
    Send(GetEndPoint().Get("/account/support"), callback);
}

// Decides whether a response counts as a success. A failed one still does if its code says Success
// or ProcessError returns true for it; then ProcessResult has the last word.
bool LoginAPI::ProcessResponse(Response& response) {
    if (response.sucessful) return ProcessResult(response);
    // A dropped request ends here, without error handling or a log entry.
    if (response.dropped) return false;
    const auto code = static_cast<eResponseCode>(CheckError(response.error));
    if (code == eResponseCode::Success || ProcessError(response, code)) return ProcessResult(response);
    // The address is masked before it goes into the log.
    Debug::LogError("LoginAPI.ProcessResponse: request {0} failed, {1}", MaskUrl(response.url()), response.error);
    return false;
}

}  // namespace QZ::Lumox
