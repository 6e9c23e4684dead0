/*
 * Sends GET and POST requests to the social network's graph service and builds the addresses of
 * user pictures. Get() puts the parameters into the address and Post() into a form, then both
 * start Ask() as a coroutine. It downloads, parses and if need be repeats, and hands the callback
 * either the parsed reply or an error.
 */
#include "platform/social/FacebookAPI.h"

#include "core/BuildConfig.h"
#include "core/bytes/QueryString.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"
#include "engine/device/Download.h"
#include "service/Nonce.h"

namespace QZ::Lumox {

static std::string GetGraphAddress() {
    return RequireBuildConfig("socialGraph");
}

/// Copies the parameters: they belong to the caller.
static Table WithToken(const Table& parameters, const std::string& token) {
    Table fields;
    for (const auto& [name, value] : parameters) fields.Set(name, value);
    // Set last, so it replaces a parameter of the same name.
    fields.Set("access_token", token);
    return fields;
}

/// A quote or a line end would end the field's name.
static std::string EscapeFieldName(const std::string& name) {
    return Replace(Replace(Replace(name, "\"", "%22"), "\r", "%0D"), "\n", "%0A");
}

static Download::Options MakeForm(const Table& parameters) {
    // The boundary separates the fields and must not occur in a value, or that field would end
    // early. Hence a fresh one for each form.
    const std::string boundary = Nonce::Generate();
    std::string body;
    for (const auto& [name, value] : parameters) {
        // Post() sends the token in the address, so it is left out of the form.
        if (name == "access_token") continue;
        // Tables and lists are sent as JSON, simple values as plain text.
        const bool isTree = value.As<Table>() || value.As<List>();
        body += "--" + boundary + "\r\nContent-Disposition: form-data; name=\"" + EscapeFieldName(name) + "\"\r\n\r\n";
        body += (isTree ? JSON::Stringify(value).value_or("") : value.ToText()) + "\r\n";
    }
    // The two dashes after the last boundary mark the end of the form.
    return {.body = body + "--" + boundary + "--\r\n",
            .headers = {"Content-Type: multipart/form-data; boundary=" + boundary}};
}

/// Nothing if the text is malformed.
static std::optional<Value> Parse(const std::string& text, std::string& error) {
    try {
        return JSON::Parse(text);
    } catch (const JsonError& malformed) {
        error = malformed.what();
        return std::nullopt;
    }
}

// The parameters are taken by value because the coroutine goes on after its caller has returned,
// when references could dangle.
static Task Ask(std::string address, Download::Options options, FacebookAPI::Callback callback) {
    std::string error;
    constexpr int kMostAttempts = 5;
    for (int attempt = 1; attempt <= kMostAttempts; ++attempt) {
        Download download(address, options);
        co_await download;
        error = download.GetError();
        if (error.empty()) {
            const std::optional<Value> reply = Parse(download.GetBytes(), error);
            // An error in the callback must not repeat the request.
            if (reply) co_return callback("", *reply);
            // A malformed reply uses up an attempt as well, but the next one follows without a
            // pause. Its error is reported if no attempts are left.
            continue;
        }
        // A status from 400 to 499 means the request itself was refused, so repeating it is
        // pointless. Other failures are tried again.
        if (download.GetStatus() >= 400 && download.GetStatus() < 500) break;
        Debug::Log("The social network answers with {0}", download.GetStatus());
        // There is no pause after the last attempt, so five failures wait four times, 2 seconds in
        // all.
        if (attempt < kMostAttempts) co_await Seconds(0.5f);
    }
    callback(error, {});
}

TaskHandle FacebookAPI::Get(const std::string& uri, const Table& parameters, const Callback& callback) const {
    const std::string address = GetGraphAddress() + uri;
    // Logged before the parameters and the token are appended, so neither of them is written to
    // the log here.
    Debug::Log("url: " + address);
    return Coroutines::Run(
        Ask(address + "?" + QueryString::Stringify(WithToken(parameters, accessToken)), {}, callback));
}

TaskHandle FacebookAPI::Post(const std::string& uri, const Table& parameters, const Callback& callback) const {
    const std::string address = GetGraphAddress() + uri;
    Debug::Log("url: " + address);
    return Coroutines::Run(Ask(address + "?access_token=" + accessToken, MakeForm(parameters), callback));
}

// Missing names and a missing app flag keep their old values, whereas a missing email or locale
// becomes empty. An update with partial data therefore clears those two.
void FacebookUser::Update(const Value& data) {
    UserId = Dot::Find("uid", data);
    FirstName = Dot::String("first_name", data, FirstName);
    LastName = Dot::String("last_name", data, LastName);
    IsAppUser = Dot::Bool("is_app_user", data, IsAppUser);
    Email = Dot::String("email", data, "");
    Locale = Dot::String("locale", data, "");
}

// Only builds the address and requests nothing. The other overload asks for a size in numbers
// instead of a named type.
std::string FacebookUser::GetImageUrlForUser(const std::string& fbId, FacebookImageType type) {
    return GetGraphAddress() + "/" + fbId + "/picture?return_ssl_resources=1&type=" + ToText(type);
}

std::string FacebookUser::GetImageUrlForUser(const std::string& fbId, int width, int height) {
    return Debug::Format("{0}/{1}/picture?return_ssl_resources=1&width={2}&height={3}", GetGraphAddress(), fbId, width,
                         height);
}

}  // namespace QZ::Lumox
