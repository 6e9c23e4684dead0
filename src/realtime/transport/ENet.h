#pragma once

#include "core/Names.h"

#include <cstdint>
#include <enet/enet.h>
#include <memory>
#include <string>
#include <string_view>

/// Owning wrappers around the ENet library's handles. The library isn't thread-safe: one host, one thread.
namespace QZ::ENet {

using Address = ENetAddress;

/// Owns its library packet until that is handed over for sending.
class Packet {
public:
    explicit Packet(ENetPacket* handle) : handle(handle) {}

    ENetPacket* Handle() const { return handle.get(); }
    /// A copy of the bytes.
    std::string Data() const;
    uint32_t Flags() const { return handle ? handle->flags : 0; }
    size_t RefCount() const { return handle ? handle->referenceCount : 0; }
    /// The library frees it from now on.
    void MarkSent() { static_cast<void>(handle.release()); }

private:
    struct Destroy {
        void operator()(ENetPacket* packet) const { enet_packet_destroy(packet); }
    };
    std::unique_ptr<ENetPacket, Destroy> handle;
};

/// A connection. It belongs to its host and must not outlive it; its end disconnects at once.
class Peer {
public:
    explicit Peer(ENetPeer* handle);
    Peer(const Peer&) = delete;
    Peer& operator=(const Peer&) = delete;
    ~Peer();

    /// Null once it was disconnected.
    ENetPeer* Handle() const { return handle; }
    uint32_t PeerIp() const { return handle ? handle->address.host : 0; }
    uint16_t PeerPort() const { return handle ? handle->address.port : 0; }
    bool IsConnected() const { return handle && handle->state == ENET_PEER_STATE_CONNECTED; }
    /// Forgets the handle without disconnecting.
    void Clear() { handle = nullptr; }

private:
    ENetPeer* handle;
};

class Host {
public:
    explicit Host(ENetHost* handle) : handle(handle, enet_host_destroy) {}

    /// Null once it was disposed of.
    ENetHost* Handle() const { return handle.get(); }
    uint32_t BindIp() const { return handle ? handle->address.host : 0; }
    uint16_t BindPort() const { return handle ? handle->address.port : 0; }
    ENetSocket Socket() const { return handle ? handle->socket : ENET_SOCKET_NULL; }
    uint32_t IncomingBandwidth() const { return handle ? handle->incomingBandwidth : 0; }
    uint32_t OutgoingBandwidth() const { return handle ? handle->outgoingBandwidth : 0; }
    uint32_t BandwidthThrottleEpoch() const { return handle ? handle->bandwidthThrottleEpoch : 0; }
    uint32_t Mtu() const { return handle ? handle->mtu : 0; }
    uint32_t RandomSeed() const { return handle ? handle->randomSeed : 0; }
    void Dispose() { handle.reset(); }

private:
    std::unique_ptr<ENetHost, void (*)(ENetHost*)> handle;
};

struct Event {
    ENetEventType type = ENET_EVENT_TYPE_NONE;
    ENetPeer* peer = nullptr;
    uint8_t channelID = 0;
    uint32_t data = 0;
    /// The packet of a receive event.
    Packet packet{nullptr};
};

/// Each function calls one of the library. They do nothing, or fail, for a wrapper that is null or has no handle.
namespace Plugin {

/// Starts the library once for the process; negative on failure.
int Initialize();
/// Ends the library for the rest of the process.
void Shutdown();
/// The library's clock, in milliseconds.
uint32_t GetTime();
/// Resolves the name into the address's host, and may block for that; negative on failure.
int Lookup(const std::string& hostname, Address& address);

/// Null on failure. A bandwidth of 0 is unlimited.
std::unique_ptr<Host> CreateHost(const Address& address, size_t peerCount, size_t channelLimit,
                                 uint32_t incomingBandwidth, uint32_t outgoingBandwidth);
void Compress(Host* host);
std::unique_ptr<Peer> Connect(Host* host, const Address& address, size_t channelCount, uint32_t data);
/// Positive if the event was filled in, 0 if there is none, negative on failure.
int SerivceHost(Host* host, Event& event, uint32_t timeout);

Packet CreatePacket(std::string_view bytes, uint32_t flags);
/// Negative if the packet wasn't taken; it then stays with its wrapper.
int Send(Peer* peer, uint8_t channel, Packet& packet);

/// Both clear the peer.
void PeerDisconnect(Peer* peer, uint32_t data);
void PeerDisconnectNow(Peer* peer, uint32_t data);

}  // namespace Plugin
}  // namespace QZ::ENet
