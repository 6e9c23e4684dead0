#pragma once

#include "core/runtime/Action.h"
#include "realtime/transport/Packet.h"

namespace QZ::Lumox {

/// Bandwidths are in bytes per second.
struct NetworkStats {
    int32_t bandwidthOut = 0;
    int32_t bandwidthIn = 0;
    int32_t totalDataOut = 0;
    int32_t totalDataIn = 0;
};

/// A transport: moves packets between this client and a session's server, which relays them to the other players. It
/// raises its events on the main thread.
class Network : public Tracked {
public:
    /// The address of the server itself, not of the hosting player.
    static constexpr uint32_t HostId = 0;
    static constexpr uint32_t BroadcastId = 0xFFFFFFFF;
    /// The ids of computer-controlled players.
    static constexpr uint32_t NpcId = 10;
    static constexpr uint32_t NpcIdLast = 20;

    Action<> OnConnect;
    Action<std::string> OnDisconnect;
    Action<std::string> OnError;
    /// With the sender's player id.
    Action<uint32_t, const Packet&> OnReceive;

    virtual NetworkStats Stats() const { return {}; }
    /// True if no server is involved.
    virtual bool IsLocal() const { return false; }

    /// The server knows the client by connId, which the master server has given out.
    virtual void Connect(const std::string& url, uint32_t connId) = 0;
    /// Orderly, or with `now` without waiting for the server.
    virtual void Disconnect(bool now) = 0;
    virtual void SendTo(uint32_t playerId, const Packet& packet) = 0;
    virtual void Broadcast(const Packet& packet) = 0;
    /// Raises the events for whatever has arrived. Never blocks.
    virtual void Update() {}
};

}  // namespace QZ::Lumox
