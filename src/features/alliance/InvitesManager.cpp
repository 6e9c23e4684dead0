/*
 * Passes the server's invitation messages to subscribers and posts the player's answers. Async
 * chooses a listener by the message's name, and Deliver parses the payload into the type that this
 * listener takes. Accept and Reject share PostAnswer and report only to their callback; they don't
 * call the listeners themselves.
 */
#include "features/alliance/InvitesManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "service/EndPoint.h"
#include "service/Hub.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(InvitesManager)

template <class Record>
static void Deliver(const Action<const Record&>& listeners, const Value& payload, std::string_view handler) {
    // Without subscribers the payload isn't even parsed, so a malformed one is then not logged
    // either.
    if (!listeners) return;
    // The record lives only until the listeners return, so a subscriber that needs it later must
    // copy it.
    if (const auto record = Record::Parse(Dot::Find("intact.invite", payload))) return listeners(*record);
    const char* kind = std::same_as<Record, RemoveData> ? "remove" : "invite";
    Debug::LogWarning("InvitesManager.{0}: parse {1} data failed", handler, kind);
}

static void PostAnswer(std::string_view path, const std::vector<std::string>& inviteIds,
                       const Action<Response&>& callback) {
    List ids;
    for (const std::string& id : inviteIds) ids.Add(id);
    EndPoint& endPoint = Hub::Instance().ApiEndPoint();
    auto request = endPoint.Post(path);
    // All ids travel in one request, as a list even for a single id. The data must be added before
    // the request is moved away below.
    request->AddData(Table{{"invite_id", ids}});
    endPoint.Service(std::move(request), callback);
}

void InvitesManager::Accept(const std::vector<std::string>& inviteIds, const Action<Response&>& callback) {
    PostAnswer("/invites/accept", inviteIds, callback);
}

void InvitesManager::Reject(const std::vector<std::string>& inviteIds, const Action<Response&>& callback) {
    PostAnswer("/invites/reject", inviteIds, callback);
}

void InvitesManager::Async(const std::string& message, const Value& payload) {
    if (message == "inv") Deliver(OnInviteListener, payload, "OnInvite");
    else if (message == "req" || message == "updated") Deliver(OnRequestListener, payload, "OnRequest");
    else if (message == "accept") Deliver(OnAcceptListener, payload, "OnAccept");
    else if (message == "reject") Deliver(OnRejectListener, payload, "OnReject");
    else if (message == "remove") Deliver(OnRemoveListener, payload, "OnRemove");
    else if (message == "remove-target") Deliver(OnRemoveTargetListener, payload, "OnRemoveTarget");
}

}  // namespace QZ::Lumox
