/*
 * Brings the server's data into DataLookupsCache from three sides: the login, push messages and
 * replies to requests. All of them end in HandleIncomingData. A request goes from PostOnce or a
 * direct caller through Service to the endpoint, and Finish handles its reply a frame later.
 * Disconnect counts the session up, which tells Finish that the session ended during that frame.
 */
#include "playerdata/tree/DataLookupLumoxManager.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "platform/push/PushManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/tree/SessionGap.h"
#include "service/Hub.h"
#include "service/PaidAPI.h"
#include "service/login/LoginManager.h"

namespace game {

using QZ::Lumox::Hub;
using QZ::Lumox::Response;

DESCRIBE_MEMBERS(DataLookupLumoxManager)

QZ::Lumox::EndPoint& DataLookupLumoxManager::EndPoint() const {
    return Hub::Instance().ApiEndPoint();
}

void DataLookupLumoxManager::PostOnce(std::string_view path, const Table& fields, const ResponseHandler& callback) {
    // Purchases such as upgrades also use this method.
    const auto payment = QZ::Lumox::Payment::Begin(path, fields);
    // An equal request is still waiting. The callback of this call is never called then.
    if (!payment) return;
    auto request = EndPoint().Post(path);
    request->AddData(fields);
    const auto onReply = [payment, callback](Response& response) {
        // The payment ends before the callback runs, so the callback can post the same request
        // again.
        payment->End();
        callback(response);
    };
    Service(std::move(request), onReply, true);
}

void DataLookupLumoxManager::Service(std::shared_ptr<QZ::Lumox::Request> request, const ResponseHandler& callback,
                                     bool cacheData) {
    // Without a callback, nobody ends the session after a fatal error.
    if (!callback) request->dropsWaiting = false;
    EndPoint().Service(std::move(request), {this, [this, callback, cacheData](Response& response) {
                                                // The session's number is read when the reply
                                                // arrives, not when the request is sent. It guards
                                                // the frame that Finish waits.
                                                StartTask(Finish(response, callback, cacheData, session));
                                            }});
}

// The parameters are values because the task goes on after its caller has returned, when
// references could be gone.
Task DataLookupLumoxManager::Finish(Response response, ResponseHandler callback, bool cacheData, int sessionOfReply) {
    // Push messages that came with the reply are merged first.
    co_await NextFrame();
    if (sessionOfReply != session) {
        // A new response keeps just the request, so nothing of the old session's result reaches
        // the callback.
        response = Response(response.request);
        response.error = "ID_LUMOX_NETWORK_ERROR";
        response.dropped = true;
    } else if (cacheData && !response.dropped) {
        // A result that isn't a table counts as an empty one, so that the error is still merged.
        Table data = response.result.As<Table>() ? *response.result.As<Table>() : Table();
        data.Set("serverError", response.error);
        HandleIncomingData(data);
    }
    callback(response);
}

void DataLookupLumoxManager::HandleIncomingData(const Table& data) {
    DataLookupsCache::Instance().CacheData(data);
}

void DataLookupLumoxManager::OnHandleMessage(const std::string& component, const std::string& message,
                                             const Value& payload) {
    if (!ShouldExclude(Hub::Instance().GetManager(component), message)) Async(message, payload);
}

void DataLookupLumoxManager::AddExclude(const Manager& manager, std::string_view message) {
    // The set holds a pair once, however often it is added, so a single RemoveExclude lifts it.
    m_excludes.emplace(&manager, ToLower(message));
}

void DataLookupLumoxManager::RemoveExclude(const Manager& manager, std::string_view message) {
    m_excludes.erase({&manager, ToLower(message)});
}

bool DataLookupLumoxManager::ShouldExclude(const Manager* manager, std::string_view message) const {
    // Entries come from references, so a null manager matches none and its message is merged.
    return m_excludes.contains({manager, ToLower(message)});
}

void DataLookupLumoxManager::Initialize(const QZ::Lumox::Config&) {
    QZ::Lumox::PushManager::Instance().OnHandleMessage.Add(this, &DataLookupLumoxManager::OnHandleMessage);
}

void DataLookupLumoxManager::Async(const std::string&, const Value& payload) {
    if (auto* data = payload.As<Table>()) HandleIncomingData(*data);
}

void DataLookupLumoxManager::OnLoggedIn() {
    // The flag is down before the merges, so whatever reacts to the new data finds the session
    // running.
    IsBetweenSessions() = false;
    HandleIncomingData(QZ::Lumox::LoginManager::Instance().LoginData());
    HandleIncomingData(QZ::Lumox::LoginManager::Instance().JqData());
}

void DataLookupLumoxManager::Disconnect(bool) {
    // Counting up makes each reply that still waits in Finish belong to an old session, so it
    // can't fill the cleared cache again.
    ++session;
    DataLookupsCache::Instance().ClearCache();
    IsBetweenSessions() = true;
}

}  // namespace game
