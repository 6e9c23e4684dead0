#pragma once

#include "core/runtime/Deferred.h"
#include "realtime/transport/Framing.h"
#include "realtime/transport/Network.h"
#include "service/net/WebSocket.h"

namespace QZ::Lumox {

/// The transport for "ws://" and "wss://": one binary message for each packet, reliable on all channels.
class NetworkWS : public Network {
public:
    void Connect(const std::string& url, uint32_t connId) override;
    void Disconnect(bool now) override;
    void SendTo(uint32_t playerId, const Packet& packet) override;
    void Broadcast(const Packet& packet) override { SendTo(BroadcastId, packet); }
    void Update() override { deferred.Dispatch(); }

private:
    // On the socket's thread.
    void OnSocketConnect();
    void OnSocketError(const std::string& error);
    void OnSocketData(const std::string& bytes);

    /// Hands an event to the main thread, where it is dropped after a disconnect.
    void Defer(const Action<>& raise);

    Buffer sendBuffer{Framing::kMaxFrameSize};
    Deferred deferred;
    /// Its thread uses the queue, so it ends first.
    std::unique_ptr<Net::WebSocket> socket;
};

}  // namespace QZ::Lumox
