#pragma once

#include "core/bytes/Hmac.h"
#include "core/runtime/Deferred.h"
#include "engine/base/system/Thread.h"
#include "realtime/transport/ENet.h"
#include "realtime/transport/Framing.h"
#include "realtime/transport/Network.h"
#include "realtime/transport/Tracker.h"

namespace QZ::Lumox {

/// The transport for "udp://host:port". In the query, "compressed=1" turns compression on, and any value of "signed" an
/// HMAC on every frame.
class NetworkENet : public Network {
public:
    NetworkStats Stats() const override;
    void Connect(const std::string& url, uint32_t connId) override;
    void Disconnect(bool now) override;
    void SendTo(uint32_t playerId, const Packet& packet) override;
    void Broadcast(const Packet& packet) override { SendTo(BroadcastId, packet); }
    void Update() override;

private:
    /// Connects to the server once its name is resolved. The address is empty if there is none.
    void ConnectTo(const std::string& numericHost, int port, uint32_t connId);
    void Handle(const ENet::Event& event);
    void Receive(Channel channel, Buffer frame);

    std::unique_ptr<ENet::Host> host;
    /// Ends before its host.
    std::unique_ptr<ENet::Peer> peer;
    std::optional<Hmac> hmac;
    Buffer sendBuffer{Framing::kMaxFrameSize};

    Tracker in;
    Tracker out;
    double lastUpdate = 0;

    /// From the lookup's thread.
    Deferred deferred;
    /// Set while the server's name is being resolved. It uses the queue, so it ends first.
    std::unique_ptr<Thread> lookup;
};

}  // namespace QZ::Lumox
