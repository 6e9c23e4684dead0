#pragma once

#include "engine/base/Value.h"
#include "service/net/WebSocket.h"

#include <map>

namespace QZ::Net {

/// Calls between client and server over a websocket, both ways, and messages from the server. Each call is answered
/// once: by the server, or with an error when the connection ends first. All callbacks run on the websocket's thread.
///
/// On the wire each is a list: [0, id, name, arguments] calls, [1, id, error, result] answers that, and
/// [2, id, name, payload] is a message.
class TalkWebSocket : public WebSocket {
public:
    /// Takes the error, "" on success, and the result.
    using Callback = Action<std::string, Value>;

    TalkWebSocket();
    ~TalkWebSocket() override;

    /// The server calls a function: its name, its arguments, and the callback for the reply.
    Action<std::string, List, Callback> OnRPC;
    /// A message from the server: its name and payload.
    Action<std::string, Value> OnAsync;

    void RPC(const std::string& name, const List& arguments, const Callback& callback);
    void SendMsg(const List& message);

    void Error(const std::string& text) override;
    /// Discards waiting calls without calling their callbacks.
    void Dispose() override;

protected:
    void DidClose(const WebSocketConnection& connection) override;

private:
    struct Call {
        Callback callback;
        const WebSocketConnection* connection;
    };

    void Receive(const std::string& text);
    void Handle(const List& message);
    void Finish(int32_t id, const std::string& error, const Value& result);
    void FailCalls(const std::string& error, const WebSocketConnection* connection);

    std::mutex callLock;
    int32_t nextId = 1;
    std::map<int32_t, Call> calls;
};

}  // namespace QZ::Net
