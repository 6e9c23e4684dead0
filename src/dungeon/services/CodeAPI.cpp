/*
 * Sends the requests of the derived API classes and translates each reply for their callbacks.
 * Ask() turns it into a code and a table, AskForText() into an error text and the raw result. Both
 * go through SendTo(), which adds the fields and withholds the answer once the session has ended.
 * PostOnceForCode() puts a Payment around a post to keep out duplicates.
 */
#include "dungeon/services/CodeAPI.h"

#include "service/Hub.h"

namespace QZ::Lumox {

/// A request is also dropped if the previous one has failed, but then its caller must be informed.
static bool HasSessionEnded(const Response& response) {
    // A dropped reply alone doesn't prove the end of the session; the hub must also be gone or
    // idle. Existence is tested first, so that Instance() isn't called without a hub.
    return response.dropped && (!Hub::Exists() || Hub::Instance().State() == HubState::Idle);
}

/// A failure without an error code would be read as 0, which is Success.
static eResponseCode CodeOf(const Response& response) {
    const auto code = static_cast<eResponseCode>(LumoxAPI::CheckError(response.error));
    return code == eResponseCode::Success ? eResponseCode::Unknown : code;
}

void CodeAPI::PostForCode(std::string_view path, const Table& fields, const CodeHandler& callback) {
    Ask(GetEndPoint(), GetEndPoint().Post(path), fields, callback);
}

void CodeAPI::PostOnceForCode(std::string_view path, const Table& fields, const CodeHandler& callback) {
    const auto payment = Payment::Begin(path, fields);
    // The caller isn't told that its request was left out: the callback is never called.
    if (!payment) return;
    PostForCode(path, fields, [payment, callback](eResponseCode code, const Value& result) {
        // Ended before the callback, so that a handler can repeat the same purchase at once.
        payment->End();
        callback(code, result);
    });
}

void CodeAPI::GetForCode(std::string_view path, const Table& fields, const CodeHandler& callback) {
    Ask(GetEndPoint(), GetEndPoint().Get(path), fields, callback);
}

void CodeAPI::Ask(EndPoint& endPoint, std::shared_ptr<Request> request, const Table& fields,
                  const CodeHandler& callback) {
    SendTo(endPoint, std::move(request), fields, [callback](Response& response) {
        if (response.sucessful) callback(eResponseCode::Success, response.hashtable());
        else callback(CodeOf(response), {});
    });
}

void CodeAPI::PostForText(std::string_view path, const Table& fields, const TextHandler& callback) {
    AskForText(GetEndPoint().Post(path), fields, callback);
}

void CodeAPI::GetForText(std::string_view path, const Table& fields, const TextHandler& callback) {
    AskForText(GetEndPoint().Get(path), fields, callback);
}

void CodeAPI::AskForText(std::shared_ptr<Request> request, const Table& fields, const TextHandler& callback) {
    SendTo(GetEndPoint(), std::move(request), fields, [callback](Response& response) {
        std::string error;
        // A failure without an error still needs a text, since "" means success to the caller.
        if (!response.sucessful) error = response.error ? response.error.ToText() : "no reply";
        callback(error, response.result);
    });
}

void CodeAPI::SendTo(EndPoint& endPoint, std::shared_ptr<Request> request, const Table& fields,
                     const Action<Response&>& answer) {
    request->AddData(fields);
    endPoint.Service(std::move(request), {this, [answer](Response& response) {
                                              // Failures are left to the caller, so the flag is
                                              // cleared whether or not the answer is passed on.
                                              response.fatal = false;
                                              if (!HasSessionEnded(response)) answer(response);
                                          }});
}

}  // namespace QZ::Lumox
