/*
 * Turns the loosely typed records of a master server's reply into structs, and ranks servers for
 * choosing one. A field that a record lacks gets a default.
 */
#include "realtime/session/MasterServer.h"

#include "core/bytes/Uri.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

namespace QZ::Lumox {

MasterServerGame::MasterServerGame(const Value& record)
    : Id(Dot::Long("id", record, 0)),
      PlayerCount(Dot::Integer("player_count", record, 0)),
      MaxPlayers(Dot::Integer("max_players", record, 0)),
      Attributes(Dot::Object("attributes", record, Table())) {}

std::string MasterServerGame::ToString() const {
    return Debug::Format("[MasterServerGame: Id={0}, PlayerCount={1}, MaxPlayers={2}, Attributes={3}]", Id, PlayerCount,
                         MaxPlayers, Attributes);
}

// Hostname is taken from EndPoint, which must therefore stay declared before it.
MasterServer::MasterServer(const Value& record)
    : EndPoint(Dot::String("endpoint", record, "")),
      Token(Dot::String("token", record, "")),
      Name(Dot::String("name", record, "")),
      Hostname(Uri(EndPoint).Host()),
      PingPort(Dot::Integer("pingPort", record, 0)) {}

// Pings of 30 and 50 give 0 - 1 = -1. A server not yet probed has 0 and so precedes both.
int MasterServer::CompareTo(const MasterServer& other) const {
    if (Down() != other.Down()) return Down() ? 1 : -1;
    return (Ping > other.Ping) - (Ping < other.Ping);
}

// Leaves out the token, as this text may be logged.
std::string MasterServer::ToString() const {
    return Debug::Format("[MasterServer: EndPoint={0}, Players={1}, Name={2}, Ping={3}]", EndPoint, PlayerCount, Name,
                         Ping);
}

}  // namespace QZ::Lumox
