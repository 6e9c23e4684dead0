/*
 * Turns a practice server into a master server for real-time games and serves the players who come
 * by WebSocket. Calls from clients end in Join, which reserves a seat in the shared Rooms and
 * returns its connection id with the address of the chosen transport. The player then connects
 * there with that id, through ServeWebSocket here or through UdpHost, and both exchange frames
 * with the same Rooms. A seat must therefore be reserved before its player connects.
 */
#include "practice/realtime/Sessions.h"

#include "core/json/Dot.h"
#include "service/net/testing/WebSocketPeer.h"

namespace practice {

using namespace QZ;

static constexpr auto kMasterName = "practice";
// In a WebSocket message, the channel travels in the low four bits of the first byte: 0x23 means
// channel 3, with 0x20 left for the mask.
static constexpr uint8_t kChannelBits = 0x0F;

Sessions::Sessions(Server& practiceServer)
    : server(practiceServer),
      udp(rooms, server.GetConfig().ApiKey),
      webSockets(std::bind_front(&Sessions::ServeWebSocket, this)) {
    Answer("/master/list", [this](const ApiRequest&) { return List{GetMasterRecord()}; });
    Answer("/push/key-get", [this](const ApiRequest& request) {
        return Table{{"gameId", rooms.FindPrivate(request.data["key"].ToText())}, {"master", kMasterName}};
    });

    AnswerCall("listGames", [this](const List& call) { return rooms.Find(Dot::Object("0", call)); });
    AnswerCall("find", [this](const List& call) { return JoinAny(Dot::Object("0", call), Dot::Object("1", call)); });
    AnswerCall("joinGame", [this](const List& call) { return Join(Dot::Long("0", call, 0), Dot::Object("1", call)); });
    AnswerCall("resetServer",
               [this](const List& call) { return Join(rooms.Create(Dot::Object("0", call)), Dot::Object("1", call)); });
    AnswerCall("findOrCreate", [this](const List& call) {
        const Table player = Dot::Object("2", call);
        const Table found = JoinAny(Dot::Object("0", call), player);
        // The error of JoinAny has no "gameId", and that is what leads to the creation of a game.
        return found.Contains("gameId") ? found : Join(rooms.Create(Dot::Object("1", call)), player);
    });
}

Sessions::~Sessions() {
    // The answerers hold this, and the server is only referenced here, so none may stay behind
    // when this object goes.
    for (const std::string& path : paths) server.Answer(path, nullptr);
}

void Sessions::Answer(const std::string& path, Answerer answerer) {
    paths.push_back(path);
    server.Answer(path, std::move(answerer));
}

void Sessions::AnswerCall(const std::string& name, const Delegate<Value(const List&)>& answerer) {
    Answer("/master-client/" + name,
           [answerer](const ApiRequest& request) { return answerer(Dot::Array("arguments", request.data)); });
}

Table Sessions::GetMasterRecord() const {
    // Replaces the four letters of "http" by "ws"; an "https" address would keep its s and become
    // "wss".
    return {{"endpoint", "ws" + server.GetAddress().substr(4)},
            {"token", "practice-token"},
            {"name", kMasterName},
            {"pingPort", udp.GetPingPort()}};
}

Table Sessions::Join(int64_t gameId, const Table& playerAttributes) {
    const auto connId = rooms.Admit(gameId, playerAttributes);
    if (!connId) return {{"@error", "ID_LUMOX_ERROR_NOFREEGAMES"}};
    const std::string url =
        transport == Transport::Udp ? udp.GetUrl() : "ws://127.0.0.1:" + std::to_string(webSockets.GetPort());
    return {{"gameId", gameId}, {"connId", *connId}, {"url", url}};
}

Table Sessions::JoinAny(const Table& wanted, const Table& playerAttributes) {
    for (const Value& game : rooms.Find(wanted)) {
        // A game may fill up between Find and this call, so a refused seat moves on to the next
        // match.
        const Table result = Join(Dot::Long("id", game, 0), playerAttributes);
        if (result.Contains("gameId")) return result;
    }
    return {{"@error", "ID_LUMOX_ERROR_NOFREEGAMES"}};
}

/// Reads the connection id from the key of the handshake; 0 if the key is invalid.
static uint32_t ReadConnId(const std::string& request) {
    const std::string header = "Sec-WebSocket-Key: ";
    const size_t start = request.find(header);
    if (start == request.npos) return 0;
    try {
        // A connection id fills 4 bytes, which is exactly 8 characters of Base64 with the padding:
        // 5 is "BQAAAA==". An ordinary key of 16 bytes yields 6 bytes here, and so 0.
        const std::string key = Encoding::FromBase64String(request.substr(start + header.size(), 8));
        return key.size() == 4 ? Buffer(key, false).ReadUInt32LE() : 0;
    } catch (const std::invalid_argument&) {
        return 0;
    }
}

void Sessions::ServeWebSocket(TcpServer::Connection& connection) {
    using Net::WebSocketOpCode;
    Net::WebSocketPeer peer(connection);
    const uint32_t connId = ReadConnId(peer.Accept());
    // Ids start at 101, so the 0 of an invalid key finds no seat.
    if (!rooms.Connect(connId)) return;

    while (true) {
        for (Rooms::Frame& frame : rooms.TakeOutgoing(connId)) {
            frame.bytes[0] |= static_cast<char>(frame.channel);
            peer.Send(frame.bytes, WebSocketOpCode::Binary);
        }
        // The same loop also sends, so it must not block in Take while the client is silent. It
        // looks for outgoing frames again after 2 milliseconds.
        if (connection.Unread().empty() && connection.IsClientWaiting()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            continue;
        }
        const auto message = peer.Take();
        if (!message) break;
        if (message->opcode == WebSocketOpCode::Ping) peer.Send("", WebSocketOpCode::Pong);
        if (message->opcode != WebSocketOpCode::Binary || message->payload.empty()) continue;
        rooms.Receive(connId, {static_cast<uint8_t>(message->payload[0] & kChannelBits), message->payload});
    }
    rooms.Leave(connId);
}

}  // namespace practice
