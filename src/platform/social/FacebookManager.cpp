/*
 * Stands in for the network with fixed answers: initializing reports false without an error,
 * logging in gives an error, and sharing gives false. Each callback runs before the method
 * returns, so callers must be ready for that.
 */
#include "platform/social/FacebookManager.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(FacebookManager)

void FacebookManager::InitializeSDK(const Value& options, const Action<std::string, bool>& callback) {
    if (Dot::String("appId", options, "").empty()) LogInfo("Facebook disabled");
    callback("", false);
}

void FacebookManager::Login(const List&, const Action<std::string>& callback) {
    callback("ID_LUMOX_ERROR_FACEBOOK_INIT");
}

void FacebookManager::Share(const std::string&, const std::string&, const std::string&, const std::string&,
                            const Action<bool>& callback) {
    callback(false);
}

}  // namespace QZ::Lumox
