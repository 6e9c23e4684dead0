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
/// Each connection has a thread of its own, which raises the events: users hand them over to the main thread. They must
/// not destroy the channel there. What is sent before the connection is open waits for that; what was not sent when it
/// ends is lost. Times are in milliseconds.
class WebSocket : public Tracked {
public:
    WebSocket();
    ~WebSocket() override;

    /// How long the server may be silent, though it is asked for an answer after half of that. 0 stands for ever.
    std::atomic<int> PingTimeout = 10'000;
    /// When to hang up because no message went either way. 0 stands for never.
    std::atomic<int> ActivityTimeout = 0;

    Action<> OnConnect;
    /// The connection failed or broke, and why.
    Action<std::string> OnError;
    Action<std::string> OnMessage;
    Action<std::string> OnData;

    WebSocketState State() const;
    /// How long the server took for its last answer; 0 until there is one.
    int Ping() const;

    /// Replaces the present connection. The protocol is the one to speak over the channel; the key proves who the
    /// client is, and is made up when there is none.
    void ConnectAsync(const Uri& uri, const std::string& protocol = "", std::string key = "");

    void SendUTF8(std::string_view text);
    void SendBinary(std::string_view bytes);
    /// What was written to the buffer.
    void SendBinary(const Buffer& buffer) { SendBinary(buffer.ToArraySegment()); }
    void QueueFrame(WebSocketFrame frame);

    /// Ends the present connection without calling OnError.
    void DisposeImpl();
    /// The same, and removes all event handlers.
    virtual void Dispose();

    /// Ends the present connection and tells why.
    virtual void Error(const std::string& text);

    /// An HTTP proxy for all connections that are made from now on; none while it has no host.
    static Uri& Proxy();

protected:
    /// Called on the thread of each connection at its end, also of those that were replaced.
    virtual void DidClose(const WebSocketConnection&) {}

    /// Waits for the threads. A derived class does that in its destructor, while its own overrides can still be called.
    void EndConnections();

    /// The present connection, to tell it from others; null when there is none.
    const WebSocketConnection* GetConnection() const;

private:
    friend class WebSocketConnection;

    void Forget(const WebSocketConnection& ended);
    /// The caller holds the lock.
    void Retire();

    /// Guards the pointers, and keeps a connection from going while it is used.
    mutable std::mutex lock;
    std::unique_ptr<WebSocketConnection> connection;
    /// Replaced connections whose threads haven't ended yet.
    std::list<std::unique_ptr<WebSocketConnection>> former;
};

}  // namespace QZ::Net
