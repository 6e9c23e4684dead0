#pragma once

#include "core/runtime/Action.h"
#include "features/alliance/InviteData.h"
#include "service/Manager.h"

namespace QZ::Lumox {

class Response;

/// Hands the server's invitation messages to the features that subscribed. It stores nothing and knows no catalog.
class InvitesManager : public Manager {
    MANAGER(InvitesManager, Manager)
public:
    Action<const InviteData&> OnAcceptListener;
    Action<const InviteData&> OnRejectListener;
    Action<const InviteData&> OnInviteListener;
    /// New and updated requests.
    Action<const InviteData&> OnRequestListener;
    Action<const InviteData&> OnRemoveListener;
    Action<const RemoveData&> OnRemoveTargetListener;

    // Without spinner or error dialog: the callback gets every outcome.
    void Accept(const std::vector<std::string>& inviteIds, const Action<Response&>& callback);
    void Reject(const std::vector<std::string>& inviteIds, const Action<Response&>& callback);

    void Async(const std::string& message, const Value& payload) override;
};

}  // namespace QZ::Lumox
