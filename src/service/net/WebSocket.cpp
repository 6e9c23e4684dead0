/*
 * Holds one current connection and a list of replaced ones, and hands outgoing frames to the
 * current one's queue. The network work happens on the connection's thread, which calls back
 * through Forget, Error and the events. One mutex guards the pointer and the list. It isn't
 * recursive, so handlers and overrides are called without it and may use the websocket again.
 */
#include "service/net/WebSocket.h"

#include "core/bytes/Crypto.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "service/net/WebSocketConnection.h"

namespace QZ::Net {

static Global<Uri> proxyForAll;

Uri& WebSocket::Proxy() {
    return *proxyForAll;
}

WebSocket::WebSocket() = default;

WebSocket::~WebSocket() {
    EndConnections();
}

WebSocketState WebSocket::State() const {
    const std::lock_guard guard(lock);
    return connection ? connection->state.load() : WebSocketState::None;
}

int WebSocket::Ping() const {
    const std::lock_guard guard(lock);
    return connection ? connection->ping.load() : 0;
}

const WebSocketConnection* WebSocket::GetConnection() const {
    const std::lock_guard guard(lock);
    return connection.get();
}

void WebSocket::ConnectAsync(const Uri& uri, const std::string& protocol, std::string key) {
    if (key.empty()) key = Crypto::RandomBytes(64);
    const std::lock_guard guard(lock);
    Retire();
    // A connection whose handler calls this on its own thread hasn't ended yet, so it stays in the
    // list and isn't destroyed by itself.
    former.remove_if([](const auto& old) { return old->hasEnded.load(); });
    connection = std::make_unique<WebSocketConnection>(*this, uri, protocol, key);
}

void WebSocket::DisposeImpl() {
    const std::lock_guard guard(lock);
    Retire();
}

void WebSocket::Forget(const WebSocketConnection& ended) {
    const std::lock_guard guard(lock);
    // A replaced connection that ends late must not stop its successor.
    if (connection.get() == &ended) Retire();
}

void WebSocket::Retire() {
    if (!connection) return;
    connection->RequestStop();
    former.push_back(std::move(connection));
}

void WebSocket::Dispose() {
    OnError.Clear();
    OnMessage.Clear();
    OnData.Clear();
    DisposeImpl();
}

void WebSocket::EndConnections() {
    DisposeImpl();
    std::unique_lock guard(lock);
    // Their threads may need the lock before they end.
    const auto ending = std::exchange(former, {});
    guard.unlock();
}

void WebSocket::SendUTF8(std::string_view text) {
    QueueFrame({.opcode = WebSocketOpCode::Text, .payload = std::string(text)});
}

void WebSocket::SendBinary(std::string_view bytes) {
    QueueFrame({.opcode = WebSocketOpCode::Binary, .payload = std::string(bytes)});
}

void WebSocket::QueueFrame(WebSocketFrame frame) {
    {
        const std::lock_guard guard(lock);
        if (connection) return connection->Queue(std::move(frame));
    }
    // Outside the block, because Error takes the lock again through DisposeImpl.
    Error("sending without connecting");
}

void WebSocket::Error(const std::string& text) {
    LogError("WebSocketError: " + text);
    // Before the handlers, so that a connection that one of them starts isn't closed here.
    DisposeImpl();
    OnError(text);
}

}  // namespace QZ::Net
