/*
 * Offers a saved device id as credentials. Init must run first, since it loads the id and the
 * login mark that Authenticate and Logout work with.
 */
#include "service/login/DeviceAuthenticator.h"

#include "core/bytes/SecurePrefs.h"
#include "core/runtime/Time.h"
#include "service/login/Device.h"

namespace QZ::Lumox {

void DeviceAuthenticator::Init(const Value&, const Action<std::string, bool>& callback) {
    loggedIn = SecurePrefs::GetInt("DeviceLoggedIn", 0) > 0;
    deviceAuthId = SecurePrefs::GetString("DeviceAuthId", "");
    if (deviceAuthId.empty()) deviceAuthId = Device::UniqueIdentifier();
    callback("", true);
}

void DeviceAuthenticator::Authenticate(bool silent, const Action<std::string, Value>& callback) {
    if (silent && !loggedIn) return callback("", {});
    if (!silent) {
        loggedIn = true;
        // The time serves as the mark: Init takes a value above 0 as logged in.
        SecurePrefs::SetInt("DeviceLoggedIn", Time::Now());
        // Pins the id, so later changes to the device's identifier don't switch accounts.
        SecurePrefs::SetString("DeviceAuthId", deviceAuthId);
    }
    callback("", Table{{"udid", deviceAuthId}});
}

void DeviceAuthenticator::Logout() {
    if (loggedIn) SecurePrefs::DeleteKey("DeviceLoggedIn");
    loggedIn = false;
}

}  // namespace QZ::Lumox
