#pragma once

#include "service/login/Authenticator.h"

namespace QZ::Lumox {

/// Logs in with the device's identifier, without asking the player for anything.
class DeviceAuthenticator : public Authenticator {
public:
    std::string Name() const override { return "device"; }
    bool IsLoggedIn() const override { return loggedIn; }
    int32_t Quailty() const override { return 0; }

    void Init(const Value& initData, const Action<std::string, bool>& callback) override;
    void Authenticate(bool silent, const Action<std::string, Value>& callback) override;
    void Logout() override;

private:
    bool loggedIn = false;
    std::string deviceAuthId;
};

}  // namespace QZ::Lumox
