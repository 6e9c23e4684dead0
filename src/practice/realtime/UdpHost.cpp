/*
 * Carries frames between ENet clients and Rooms on one background thread, and answers probes on a
 * second socket. A client connects with the id that Admit gave it; from then on its packets are
 * checked against their signature and handed to Rooms, and the frames waiting for it are signed
 * and sent on each turn of the loop. The map of peers is touched by that thread alone, so it has
 * no lock.
 */
#include "practice/realtime/UdpHost.h"

#include "core/bytes/Hmac.h"
#include "core/json/JSON.h"

namespace practice {

static constexpr size_t kSignatureSize = 16;
static constexpr uint8_t kUnreliableChannel = 3;

UdpHost::UdpHost(Rooms& rooms, std::string apiKey) : rooms(rooms), apiKey(std::move(apiKey)) {
    enet_initialize();
    const ENetAddress address{ENET_HOST_TO_NET_32(INADDR_LOOPBACK), ENET_PORT_ANY};
    host.reset(enet_host_create(&address, 64, 4, 0, 0));
    if (!host || !echo.Bind("127.0.0.1", 0)) throw std::runtime_error("can't open the practice host's UDP ports");
    enet_host_compress_with_range_coder(host.get());
    // Started last, since Run uses the host and the socket at once.
    thread = std::jthread([this](const std::stop_token& stop) { Run(stop); });
}

std::string UdpHost::GetUrl() const {
    return "udp://127.0.0.1:" + std::to_string(host->address.port) + "/?compressed=1&signed=1";
}

void UdpHost::Run(const std::stop_token& stop) {
    while (!stop.stop_requested()) {
        ENetEvent event;
        if (enet_host_service(host.get(), &event, 2) > 0) Handle(event);
        for (const auto& [peer, connId] : connIds) {
            for (const Rooms::Frame& frame : rooms.TakeOutgoing(connId)) Send(peer, connId, frame);
        }
        if (const auto probe = echo.Receive())
            echo.Send(QZ::JSON::Stringify(rooms.GetStatus()).value(), probe->address, probe->port);
    }
}

void UdpHost::Handle(const ENetEvent& event) {
    if (event.type == ENET_EVENT_TYPE_CONNECT) return Welcome(event.peer, event.data);

    const auto known = connIds.find(event.peer);
    if (event.type == ENET_EVENT_TYPE_RECEIVE) {
        if (known != connIds.end()) Receive(known->second, event.channelID, *event.packet);
        // The packet of a receive event belongs to the receiver, even if the peer is unknown.
        enet_packet_destroy(event.packet);
    } else if (known != connIds.end()) {
        rooms.Leave(known->second);
        connIds.erase(known);
    }
}

void UdpHost::Welcome(ENetPeer* peer, uint32_t connId) {
    // A refused peer never enters connIds, so its later events don't reach the rooms.
    if (!rooms.Connect(connId)) return enet_peer_disconnect(peer, 0);
    connIds[peer] = connId;
    // By default, the library waits for up to 30 seconds after a client was killed.
    enet_peer_timeout(peer, 0, 3000, 5000);
}

void UdpHost::Receive(uint32_t connId, uint8_t channel, const ENetPacket& packet) {
    const std::string bytes(packet.data, packet.data + packet.dataLength);
    // The last 16 bytes are the signature. A packet of 10 bytes leaves an empty frame, whose
    // signature alone has 16, so the comparison below fails; without std::min, the subtraction
    // would wrap around.
    const std::string frame = bytes.substr(0, bytes.size() - std::min(bytes.size(), kSignatureSize));
    if (bytes == Sign(connId, frame)) rooms.Receive(connId, {channel, frame});
    else ++forged;
}

void UdpHost::Send(ENetPeer* peer, uint32_t connId, const Rooms::Frame& frame) {
    const std::string bytes = Sign(connId, frame.bytes);
    const uint32_t flags = frame.channel == kUnreliableChannel ? 0 : ENET_PACKET_FLAG_RELIABLE;
    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(), flags);
    // ENet takes over the packet only if sending succeeds.
    if (packet && enet_peer_send(peer, frame.channel, packet) != 0) enet_packet_destroy(packet);
}

std::string UdpHost::Sign(uint32_t connId, std::string_view bytes) const {
    // With the connection id in the key, a packet signed for connection 101 doesn't pass for 102.
    return std::string(bytes) + QZ::Hmac::MD5(apiKey + std::to_string(connId)).Hash(bytes);
}

}  // namespace practice
