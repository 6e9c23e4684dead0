/*
 * Carries a session's packets over ENet. Connect makes the host and looks the server up on a
 * thread; the result comes back through the deferred queue to ConnectTo, which opens the
 * connection. From then on Update has to be called regularly, since it runs the queue, services
 * the library, raises the events and measures the traffic. Outgoing packets are framed and, if the
 * URL asks for it, signed; incoming ones are verified and unframed in the reverse order.
 */
#include "realtime/transport/NetworkENet.h"

#include "content/texts/Localizer.h"
#include "core/bytes/QueryString.h"
#include "core/bytes/Uri.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "service/Hub.h"
#include "service/net/DNS.h"
#include "service/net/UdpSocket.h"

#include <algorithm>

namespace QZ::Lumox {

namespace Plugin = ENet::Plugin;

// A packet's channel value serves as the library's channel number, so it has to be below this.
static constexpr size_t kChannels = 4;

/// Tells the server how the client left.
enum DisconnectReason : uint32_t { Normal = 1, Now = 2 };

// The totals stay 0 here.
NetworkStats NetworkENet::Stats() const {
    return {.bandwidthOut = static_cast<int32_t>(out.rate), .bandwidthIn = static_cast<int32_t>(in.rate)};
}

/// The library knows no others. Empty if there is none.
static std::string FindIPv4Address(const std::string& hostname) {
    const Net::DNS::Addresses addresses = Net::DNS::Lookup(hostname);
    const auto found = std::ranges::find(addresses, Net::AddressFamily::IPv4, Net::UdpSocket::FamilyOf);
    return found == addresses.end() ? "" : *found;
}

void NetworkENet::Connect(const std::string& url, uint32_t connId) {
    LogInfo("Connecting to " + url);
    const Uri uri(url);
    const Table options = QueryString::Parse(uri.Query());
    // Makes the first Update measure from here.
    lastUpdate = GetClock().RealTime();

    Plugin::Initialize();
    // The peer belongs to the old host, so it must go before that is replaced.
    peer.reset();
    // A client needs one peer, on whatever port is free. If this fails, ConnectTo reports it, as
    // connecting without a host gives null.
    host = Plugin::CreateHost({ENET_HOST_ANY, ENET_PORT_ANY}, 1, kChannels, 0, 0);
    if (Dot::Integer("compressed", options, 0) == 1) {
        LogInfo("Using compression");
        Plugin::Compress(host.get());
    }
    if (!options["signed"].ToText().empty()) {
        // The connection's id is part of the key, so different connections sign with different
        // keys.
        hmac = Hmac::MD5(Hub::Instance().Config().ApiKey + std::to_string(connId));
        LogInfo("Using signed packets");
    }

    // The system's resolver can take seconds.
    lookup = std::make_unique<Thread>("game server lookup", [this, name = uri.Host(), port = uri.Port(), connId] {
        // This runs on the lookup thread, so it leaves the peer and the events to ConnectTo.
        std::string address;
        Guarded("looking up a game server", [&] { address = FindIPv4Address(name); });
        deferred.Defer([this, address, port, connId] { ConnectTo(address, port, connId); });
    });
}

// Called from Update by way of the queue. An empty address means that the lookup found nothing.
void NetworkENet::ConnectTo(const std::string& numericHost, int port, uint32_t connId) {
    lookup.reset();
    ENet::Address address{.port = static_cast<uint16_t>(port)};
    // The address is numeric by now, so this converts it without a slow query and keeps the port
    // set above.
    if (numericHost.empty() || Plugin::Lookup(numericHost, address) < 0)
        return OnError(Localizer::GetString("ID_LUMOX_ERROR_FAILED_DNS"));
    // The id travels with the connection request and tells the server which client this is.
    peer = Plugin::Connect(host.get(), address, kChannels, connId);
    if (!peer) OnError(Localizer::GetString("ID_LUMOX_ERROR_LOST_CONNECT"));
}

void NetworkENet::Disconnect(bool now) {
    // With neither a connection nor a lookup under way there is nothing to end, so a repeated call
    // raises no second event.
    if (!peer && !lookup) return;
    // The lookup goes before the queue that it posts to.
    lookup.reset();
    deferred.Dispose();
    // The library reports no orderly disconnect of a peer that is still connecting.
    if (!now && peer && peer->IsConnected()) {
        // OnDisconnect comes later, from Update, when the library reports the end. The call clears
        // the wrapper, so the reset below doesn't disconnect again.
        Plugin::PeerDisconnect(peer.get(), Normal);
        peer.reset();
        return;
    }
    LogInfo("Disconnect NOW!");
    // Does nothing if just a lookup was running. The library reports no event for this, hence the
    // OnDisconnect below.
    Plugin::PeerDisconnectNow(peer.get(), Now);
    peer.reset();
    OnDisconnect("");
}

void NetworkENet::SendTo(uint32_t playerId, const Packet& packet) {
    Framing::Write(sendBuffer, playerId, 0, packet.Data);
    // Comes after framing, so that the signature covers the header as well.
    if (hmac) sendBuffer.Sign(*hmac);
    out.Add(static_cast<int64_t>(sendBuffer.Length()));
    const uint32_t flags = packet.Channel == Channel::Game_UnReliable ? 0 : ENET_PACKET_FLAG_RELIABLE;
    // The library copies the bytes, so the buffer can be used again for the next packet. If the
    // send fails, the wrapper frees that copy.
    ENet::Packet frame = Plugin::CreatePacket(sendBuffer.ToArraySegment(), flags);
    Plugin::Send(peer.get(), static_cast<uint8_t>(packet.Channel), frame);
}

void NetworkENet::Update() {
    // Comes first, so that a connection opened by ConnectTo is serviced in this same call.
    deferred.Dispatch();
    ENet::Event event;
    int result = 0;
    // A timeout of 0 takes what is there without waiting.
    while ((result = Plugin::SerivceHost(host.get(), event, 0)) > 0)
        Guarded("a session's event", [&] { Handle(event); });
    if (result < 0) OnError(Localizer::GetString("ID_LUMOX_ERROR_LOST_CONNECT"));

    const double now = GetClock().RealTime();
    const auto elapsed = static_cast<float>(now - std::exchange(lastUpdate, now));
    in.Update(elapsed);
    out.Update(elapsed);
}

void NetworkENet::Handle(const ENet::Event& event) {
    if (event.type == ENET_EVENT_TYPE_CONNECT) {
        LogInfo("Got connect!");
        OnConnect();
    } else if (event.type == ENET_EVENT_TYPE_DISCONNECT) {
        Debug::Log("Got disconnect!{0} {1}", event.channelID, event.data);
        // Comes before the event, so that a handler that calls Disconnect finds nothing left to
        // end.
        peer.reset();
        OnDisconnect("");
    } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
        Receive(Channel(event.channelID), Buffer(event.packet.Data(), false));
    }
}

void NetworkENet::Receive(Channel channel, Buffer frame) {
    // Counts the whole frame, even one that is then rejected.
    in.Add(static_cast<int64_t>(frame.Capacity()));
    // Verified before the header is read, so a sender id from a frame with a wrong signature is
    // never used.
    if (hmac && !frame.Verify(*hmac)) return LogError("Failed to verify packet!!!!!");
    if (const auto received = Framing::Read(frame)) OnReceive(received->senderId, {channel, received->payload});
    else LogWarning("Dropping a UDP frame that is shorter than its header");
}

}  // namespace QZ::Lumox
