#pragma once

#include "platform/ServiceAPI.h"

namespace QZ::Lumox {

class PushAPI : public ServiceAPI {
public:
    /// Answers with the address of the push channel, as "websocket".
    void GetPushToken(const Callback& callback) { Get("/push/token", {}, callback); }
    /// Registers the device for push notifications of its operating system.
    void SetApplePushToken(const std::string& token, const Action<std::string>& callback) {
        Post("/push/apple", {{"token", token}},
             [callback](const std::string& error, const Value&) { callback(error); });
    }
};

}  // namespace QZ::Lumox
