#pragma once

#include "core/bytes/Buffer.h"
#include "core/bytes/Uri.h"
#include "core/runtime/Action.h"
#include "service/net/WebSocketFrame.h"

#include <atomic>
#include <list>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

namespace QZ::Net {

class WebSocketConnection;

enum class WebSocketState { None, Connecting, Open };

/// A websocket client. It doesn't reconnect by itself: after an error, call ConnectAsync again.
///
/// Each connection has a thread of its own, which raises the events. Handlers pass them to the main thread, and must
/// not destroy the websocket. Frames that are sent before the connection is open are queued; frames that are still
/// queued when it ends are lost. Times are in milliseconds.
class WebSocket : public Tracked {
public:
    WebSocket();
    ~WebSocket() override;

    /// The longest silence of the server, which gets a ping after half of this time. 0 for no limit.
    std::atomic<int> PingTimeout = 10'000;
    /// Closes the connection after this time without messages in either direction. 0 for never.
    std::atomic<int> ActivityTimeout = 0;

    Action<> OnConnect;
    /// The connection failed or broke, and why.
    Action<std::string> OnError;
    Action<std::string> OnMessage;
    Action<std::string> OnData;

    WebSocketState State() const;
    /// The last round-trip time; 0 until it was measured.
    int Ping() const;

    /// Replaces the current connection. `protocol` is the sub-protocol. `key` identifies the client to the server; by
    /// default it is random.
    void ConnectAsync(const Uri& uri, const std::string& protocol = "", std::string key = "");

    void SendUTF8(std::string_view text);
    void SendBinary(std::string_view bytes);
    /// Sends what was written to the buffer.
    void SendBinary(const Buffer& buffer) { SendBinary(buffer.ToArraySegment()); }
    void QueueFrame(WebSocketFrame frame);

    /// Closes the current connection without calling OnError.
    void DisposeImpl();
    /// The same, and removes all event handlers.
    virtual void Dispose();

    /// Closes the current connection, logs the error and calls OnError.
    virtual void Error(const std::string& text);

    /// An HTTP proxy for all connections that are made from now on; none while it has no host.
    static Uri& Proxy();

protected:
    /// Called when a connection has ended, on its thread, also for replaced connections.
    virtual void DidClose(const WebSocketConnection&) {}

    /// Waits for the threads. Derived classes call it in their destructors, since the threads call their overrides.
    void EndConnections();

    /// The current connection, for comparisons only; null if there is none.
    const WebSocketConnection* GetConnection() const;

private:
    friend class WebSocketConnection;

    void Forget(const WebSocketConnection& ended);
    /// The caller holds the lock.
    void Retire();

    /// Guards the pointers, so that no connection is destroyed while it is used.
    mutable std::mutex lock;
    std::unique_ptr<WebSocketConnection> connection;
    /// Replaced connections whose threads haven't ended yet.
    std::list<std::unique_ptr<WebSocketConnection>> former;
};

}  // namespace QZ::Net
