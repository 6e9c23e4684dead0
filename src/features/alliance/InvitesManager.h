#pragma once

#include "core/runtime/Action.h"
#include "features/alliance/InviteData.h"
#include "service/Manager.h"

namespace QZ::Lumox {

class Response;

/// Forwards the server's messages about invitations to subscribers. It stores nothing, and forwards all catalogs.
class InvitesManager : public Manager {
    MANAGER(InvitesManager, Manager)
public:
    Action<const InviteData&> OnAcceptListener;
    Action<const InviteData&> OnRejectListener;
    Action<const InviteData&> OnInviteListener;
    /// For new and updated requests.
    Action<const InviteData&> OnRequestListener;
    Action<const InviteData&> OnRemoveListener;
    Action<const RemoveData&> OnRemoveTargetListener;

    // These show no spinner and no error dialog. The callback also receives errors.
    void Accept(const std::vector<std::string>& inviteIds, const Action<Response&>& callback);
    void Reject(const std::vector<std::string>& inviteIds, const Action<Response&>& callback);

    void Async(const std::string& message, const Value& payload) override;
};

}  // namespace QZ::Lumox
