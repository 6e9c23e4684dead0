#pragma once

#include "practice/Server.h"
#include "practice/realtime/UdpHost.h"

namespace practice {

/// Adds real-time sessions to a practice server: a master server, and a host for its games.
///
///     practice::GameServer game{{"GameManager"}};
///     practice::Sessions sessions{game};
class Sessions {
public:
    enum class Transport { Udp, WebSocket };

    explicit Sessions(Server& server);
    ~Sessions();

    /// The transport for players that join from now on.
    std::atomic<Transport> transport = Transport::Udp;

    /// The entry of this master server in "/master/list".
    Table GetMasterRecord() const;
    /// Reserves a seat in a game. Returns the result for the client, or an error.
    Table Join(int64_t gameId, const Table& playerAttributes);
    int CountForged() const { return udp.CountForged(); }

private:
    void Answer(const std::string& path, Answerer answerer);
    void AnswerCall(const std::string& name, const Delegate<Value(const List&)>& answerer);
    /// Joins the first matching game with a free seat.
    Table JoinAny(const Table& wanted, const Table& playerAttributes);
    void ServeWebSocket(TcpServer::Connection& connection);

    Server& server;
    std::vector<std::string> paths;
    Rooms rooms;
    UdpHost udp;
    TcpServer webSockets;
};

}  // namespace practice
