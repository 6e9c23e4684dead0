#pragma once

#include "service/Manager.h"

namespace QZ::Lumox {

class Response;

/// Fetches messages that the server has kept for the player, when it says that there are some. They are then handled
/// like all other push messages.
class FetchPushMsgManager : public SubSystem {
    MANAGER(FetchPushMsgManager, SubSystem)
public:
    void Async(const std::string& message, const Value& payload) override;

private:
    void OnFetchPushMsgReceived(const Value& payload);
    void OnFetched(Response& response);
};

}  // namespace QZ::Lumox
