/*
 * Reacts to the push message "fetch_push_msg" by posting its index to /fetchpushmsg. The reply
 * holds push messages itself, one or a list, and goes to PushManager::HandleResult, which hands
 * them to their managers as if they had been pushed.
 */
#include "platform/push/FetchPushMsgManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "platform/push/PushManager.h"
#include "service/Hub.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(FetchPushMsgManager)

void FetchPushMsgManager::Async(const std::string& message, const Value& payload) {
    // "Fetch_Push_Msg" is accepted, too.
    if (EqualsIgnoringCase(message, "fetch_push_msg")) OnFetchPushMsgReceived(payload);
    else LogError("FetchPushMsgManager: No response defined for async message " + message);
}

void FetchPushMsgManager::OnFetchPushMsgReceived(const Value& payload) {
    // A payload without an index asks for index 0.
    const int32_t index = Dot::Integer("data.msgIndex", payload, 0);
    Debug::Log("{0} ~ OnFetchPushMsgReceived is running ... msgIndex = {1}", QZ::ToText(DateTime::Now()), index);
    EndPoint& endPoint = Hub::Instance().ApiEndPoint();
    auto request = endPoint.Post("/fetchpushmsg");
    request->numRetries = 1;
    request->AddData("msgIndex", index);
    endPoint.Service(std::move(request), {this, &FetchPushMsgManager::OnFetched});
}

void FetchPushMsgManager::OnFetched(Response& response) {
    if (response.sucessful) return PushManager::Instance().HandleResult(response.result);
    // A dropped request isn't reported as a failure, and it can't end the session, as the check
    // stands before both.
    if (response.dropped) return;
    Debug::LogError("FetchPushMsgReceived.OnFetchPushMsgReceived - /fetchPushMsg failed: {0}", response.error);
    // Only an error that the server marks as fatal goes to the hub; after others the game goes on.
    if (response.fatal) Hub::Instance().FatalError(response.localizedError());
}

}  // namespace QZ::Lumox
