#pragma once

#include "realtime/transport/Network.h"

namespace QZ::Lumox {

struct TextCommand;

/// The transport for "null://": plays the server of an offline game, and answers inside the call that asks.
class NetworkNull : public Network {
public:
    bool IsLocal() const override { return true; }
    void Connect(const std::string& url, uint32_t connId) override;
    void Disconnect(bool) override { OnDisconnect(""); }
    void SendTo(uint32_t playerId, const Packet& packet) override;
    void Broadcast(const Packet&) override {}

private:
    void Answer(const TextCommand& command);

    uint32_t localId = 0;
};

}  // namespace QZ::Lumox
