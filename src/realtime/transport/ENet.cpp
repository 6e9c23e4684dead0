/*
 * Puts ENet's C calls behind wrappers that own its handles. A host is created first, a peer
 * connects through it, and SerivceHost then both moves the traffic and yields events one at a
 * time. Ownership of a packet passes to the library when a send succeeds, and to the Event's
 * wrapper when one is received.
 */
#include "realtime/transport/ENet.h"

#include "core/runtime/Debug.h"

namespace QZ::ENet {

static std::string ToDotted(const Address& address) {
    // Starts empty, so that there is a valid text even if the library writes none.
    char text[64] = "";
    enet_address_get_host_ip(&address, text, sizeof text);
    return text;
}

std::string Packet::Data() const {
    // Goes by the length, so zero bytes within the data survive.
    return handle ? std::string(handle->data, handle->data + handle->dataLength) : "";
}

Peer::Peer(ENetPeer* handle) : handle(handle) {
    Debug::Log("New Peer: {0}, PeerIp: {1}, PeerPort: {2}", handle->connectID, ToDotted(handle->address), PeerPort());
}

Peer::~Peer() {
    // Does nothing if the peer was disconnected through this wrapper before, since that cleared
    // the handle.
    Plugin::PeerDisconnectNow(this, 0);
}

namespace Plugin {

int Initialize() {
    // The static runs the library's start once, even with several threads calling; later calls get
    // the same result, also after Shutdown.
    static const int result = enet_initialize();
    return result;
}

void Shutdown() {
    enet_deinitialize();
}

uint32_t GetTime() {
    return enet_time_get();
}

int Lookup(const std::string& hostname, Address& address) {
    // Sets the host alone; a port that the caller has put into the address stays.
    const int result = enet_address_set_host(&address, hostname.c_str());
    Debug::Log("Lookup: {0} = {1}", hostname, ToDotted(address));
    return result;
}

std::unique_ptr<Host> CreateHost(const Address& address, size_t peerCount, size_t channelLimit,
                                 uint32_t incomingBandwidth, uint32_t outgoingBandwidth) {
    ENetHost* host = enet_host_create(&address, peerCount, channelLimit, incomingBandwidth, outgoingBandwidth);
    return host ? std::make_unique<Host>(host) : nullptr;
}

void Compress(Host* host) {
    if (host && host->Handle()) enet_host_compress_with_range_coder(host->Handle());
}

std::unique_ptr<Peer> Connect(Host* host, const Address& address, size_t channelCount, uint32_t data) {
    if (!host || !host->Handle()) return nullptr;
    // This merely begins the handshake. A connect event from SerivceHost tells when it is done.
    ENetPeer* peer = enet_host_connect(host->Handle(), &address, channelCount, data);
    return peer ? std::make_unique<Peer>(peer) : nullptr;
}

int SerivceHost(Host* host, Event& event, uint32_t timeout) {
    // Frees the packet of the previous event, and leaves an event of type none if nothing follows.
    event = {};
    if (!host || !host->Handle()) return 0;
    ENetEvent received{};
    const int result = enet_host_service(host->Handle(), &received, timeout);
    if (result > 0) event = {received.type, received.peer, received.channelID, received.data, Packet(received.packet)};
    return result;
}

Packet CreatePacket(std::string_view bytes, uint32_t flags) {
    return Packet(enet_packet_create(bytes.data(), bytes.size(), flags));
}

int Send(Peer* peer, uint8_t channel, Packet& packet) {
    if (!peer || !peer->Handle() || !packet.Handle()) return -1;
    const int result = enet_peer_send(peer->Handle(), channel, packet.Handle());
    // The library owns the packet from here, so the wrapper must let go or it would be freed
    // twice.
    if (result == 0) packet.MarkSent();
    return result;
}

void PeerDisconnect(Peer* peer, uint32_t data) {
    if (!peer || !peer->Handle()) return;
    enet_peer_disconnect(peer->Handle(), data);
    // Otherwise the wrapper's destructor would cut the orderly disconnect short, which still needs
    // the host to be serviced.
    peer->Clear();
}

void PeerDisconnectNow(Peer* peer, uint32_t data) {
    if (!peer || !peer->Handle()) return;
    enet_peer_disconnect_now(peer->Handle(), data);
    peer->Clear();
}

}  // namespace Plugin
}  // namespace QZ::ENet
