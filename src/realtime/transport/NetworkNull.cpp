/*
 * Answers the client without a server: what is sent to HostId on the reliable manager channel is
 * parsed as a text command, and the reply goes straight to OnReceive. Packets to the player's own
 * id come back to it, and those to other ids are dropped.
 */
#include "realtime/transport/NetworkNull.h"

#include "core/json/Dot.h"
#include "realtime/transport/TextCommand.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

void NetworkNull::Connect(const std::string&, uint32_t connId) {
    localId = connId;
    OnConnect();
}

void NetworkNull::SendTo(uint32_t playerId, const Packet& packet) {
    const Packet received(packet.Channel, packet.Data.Clone());
    if (playerId == HostId) {
        if (packet.Channel == Channel::Manager_Reliable) Answer(TextCommand::Parse(received.Utf8Data()));
    } else if (playerId == localId) {
        OnReceive(localId, received);
    }
}

void NetworkNull::Answer(const TextCommand& command) {
    if (command.name == "start") return OnReceive(HostId, command.ToPacket());
    if (command.name != "hello" && command.name != "ai") return;

    List roster;
    roster.Add(Table{{"uid", LoginManager::Instance().LocalUserId().ToString()}, {"id", localId}});
    if (command.name == "ai") {
        // Two records in an "ai" payload give a roster of three, with the local player first.
        for (const Value& record : Dot::Array("", command.payload)) roster.Add(record);
    }
    OnReceive(HostId, TextCommand{"roster", roster}.ToPacket());
}

}  // namespace QZ::Lumox
