#pragma once

#include "engine/base/system/Thread.h"
#include "service/net/ITcpClient.h"
#include "service/net/WebSocket.h"

#include <chrono>
#include <deque>
#include <optional>

namespace QZ::Net {

/// One connection of a websocket, with the thread that connects, reads and writes.
class WebSocketConnection {
public:
    /// Create it with the parent's lock held, so that its thread already finds it as the current connection.
    WebSocketConnection(WebSocket& parent, Uri uri, std::string protocol, std::string key);

    void RequestStop() { thread.RequestStop(); }
    void Queue(WebSocketFrame frame);

    std::atomic<WebSocketState> state = WebSocketState::Connecting;
    std::atomic<int> ping = 0;
    /// Set by the thread as its last step.
    std::atomic<bool> hasEnded = false;

private:
    using Moment = std::chrono::steady_clock::time_point;

    void Run();
    bool Connect();
    void SendUpgradeRequest();
    void ReadUpgradeResponse();
    void MainLoop();
    bool WriteNext();
    void Write(const WebSocketFrame& frame);
    void Receive(WebSocketFrame frame);
    void ReceivePart(WebSocketFrame part);
    bool CheckTimeout() const;
    template <class... Arguments>
    void Raise(const Action<Arguments...>& event, const std::type_identity_t<Arguments>&... arguments);
    void Fail(const std::string& text);

    WebSocket& parent;
    const Uri uri;
    const Uri proxy;
    const std::string protocol;
    const std::string key;

    std::unique_ptr<ITcpClient> client;
    /// The fragmented message that is being received.
    std::optional<WebSocketFrame> message;
    Moment lastPing, lastRead, lastActivity;

    std::mutex lock;
    std::deque<WebSocketFrame> writeQueue;

    /// Declared last, so that it starts when the other members exist.
    Thread thread;
};

}  // namespace QZ::Net
