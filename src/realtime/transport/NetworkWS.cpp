/*
 * Carries packets over a WebSocket, with the player id and the channel in a header that Framing
 * writes. The socket's callbacks only queue their events, and Update runs the queue, so listeners
 * hear nothing of them until it is called. Disconnect bypasses the queue and reports at once.
 */
#include "realtime/transport/NetworkWS.h"

#include "engine/base/system/Log.h"

namespace QZ::Lumox {

void NetworkWS::Connect(const std::string& url, uint32_t connId) {
    LogInfo("Connecting to " + url);
    socket = std::make_unique<Net::WebSocket>();
    socket->OnConnect.Add(this, &NetworkWS::OnSocketConnect);
    socket->OnError.Add(this, &NetworkWS::OnSocketError);
    socket->OnData.Add(this, &NetworkWS::OnSocketData);

    // The id travels as four little-endian bytes: 1 is sent as 01 00 00 00.
    Buffer key(sizeof connId);
    key.WriteUInt32LE(connId);
    socket->ConnectAsync(Uri(url), "io.lumox.game", std::string(key.ToArraySegment()));
}

void NetworkWS::Disconnect(bool) {
    if (!socket) return;
    socket->Dispose();
    // Without a socket, events that are still queued are dropped when they run.
    socket.reset();
    OnDisconnect("");
}

void NetworkWS::SendTo(uint32_t playerId, const Packet& packet) {
    // The socket would report each send after its failure as another error.
    if (!socket || socket->State() == Net::WebSocketState::None) return;
    Framing::Write(sendBuffer, playerId, static_cast<uint8_t>(packet.Channel), packet.Data);
    socket->SendBinary(sendBuffer);
}

void NetworkWS::OnSocketConnect() {
    LogInfo("NetworkWS: Connected");
    Defer([this] { OnConnect(); });
}

void NetworkWS::OnSocketError(const std::string& error) {
    LogError("Socket error!: " + error);
    Defer([this, error] { OnError(error); });
}

void NetworkWS::OnSocketData(const std::string& bytes) {
    const auto frame = Framing::Read(Buffer(bytes, false));
    if (!frame) {
        return Defer([this] { OnError("error occured decoding packet : it is shorter than its header"); });
    }
    Defer([this, frame] { OnReceive(frame->senderId, {Channel(frame->channelBits), frame->payload}); });
}

void NetworkWS::Defer(const Action<>& raise) {
    // The check belongs inside the queued call, because Disconnect may come between queueing and
    // dispatch.
    deferred.Defer([this, raise] {
        if (socket) raise();
    });
}

}  // namespace QZ::Lumox
