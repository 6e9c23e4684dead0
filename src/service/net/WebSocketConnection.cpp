/*
 * Runs one connection from start to end on its own thread: connect, upgrade over HTTP, then a loop
 * that writes queued frames, reads, pings and checks the timeouts. Other threads only add to the
 * queue, read the atomics or request a stop; the client, the unfinished message and the moments
 * belong to the thread. Failures are thrown or passed to Fail, and reach the parent only while
 * this is its current connection. Run then cleans up in a fixed order that lets the parent replace
 * or destroy the connection.
 */
#include "service/net/WebSocketConnection.h"

#include "core/bytes/Crypto.h"
#include "core/bytes/Digest.h"
#include "core/bytes/Encoding.h"
#include "core/runtime/Debug.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"
#include "service/net/Http.h"
#include "service/net/Reader.h"
#include "service/net/TcpClientFactory.h"

#include <climits>

namespace QZ::Net {

using namespace std::chrono_literals;
using std::chrono::steady_clock;

static int Since(steady_clock::time_point moment) {
    return static_cast<int>(
        std::chrono::duration_cast<std::chrono::milliseconds>(steady_clock::now() - moment).count());
}

/// The last value of a header: proxies may have added theirs before the server's.
static std::string GetLast(const HttpHeaders& headers, const std::string& name) {
    const auto found = headers.find(name);
    // For example, "keep-alive;upgrade" gives "upgrade".
    return found == headers.end() ? "" : std::string(Trim(Split(found->second, ';').back()));
}

// The proxy is copied here, so later changes of it don't reach a running connection. The key is
// kept as Base64, since both the request and the server's proof use that form.
WebSocketConnection::WebSocketConnection(WebSocket& parent, Uri uri, std::string protocol, std::string key)
    : parent(parent),
      uri(std::move(uri)),
      proxy(WebSocket::Proxy()),
      protocol(std::move(protocol)),
      key(Encoding::ToBase64String(key)),
      thread("websocket", Action<>(this, &WebSocketConnection::Run)) {}

void WebSocketConnection::Queue(WebSocketFrame frame) {
    const std::lock_guard guard(lock);
    writeQueue.push_back(std::move(frame));
}

// What the steps throw ends up in Fail while this is still the current connection. After Forget,
// the error would be dropped.
void WebSocketConnection::Run() {
    try {
        if (Connect()) {
            SendUpgradeRequest();
            ReadUpgradeResponse();
            MainLoop();
        }
    } catch (const std::exception& error) {
        Fail(std::string("exception ") + error.what());
    }
    state = WebSocketState::None;
    LogInfo("Disconnecting from socket " + WithoutSecrets(uri));
    client.reset();
    // Before DidClose, so that calls made from now on fail at once and don't wait for this connection.
    parent.Forget(*this);
    Guarded("the end of a websocket", [this] { parent.DidClose(*this); });
    // From here on, ConnectAsync may destroy this object on another thread, so nothing may use it
    // after this.
    hasEnded = true;
}

bool WebSocketConnection::Connect() {
    const bool isSecure = uri.Scheme() == "wss";
    const bool isDirect = proxy.Host().empty();
    const Uri& target = isDirect ? uri : proxy;
    client = TcpClientFactory::Create(isSecure);
    // The proxy has to see the request for the tunnel in plain text, before TLS starts with the
    // server behind it.
    if (isSecure && !isDirect)
        client->ConnectedEvent.Add([this](ITcpClient& connection) { OpenTunnel(connection, uri); });

    Debug::Log("connect {0}{1} on port {2}", isDirect ? "" : "proxy ", target.Host(), target.Port());
    if (client->Connect(target.Host(), target.Port(), 5000)) return true;
    Fail(isDirect ? "failed to connect" : "failed to connect proxy");
    return false;
}

void WebSocketConnection::SendUpgradeRequest() {
    client->Write(MakeHead({
        "GET " + uri.PathAndQuery() + " HTTP/1.1",
        "Upgrade: WebSocket",
        "Connection: Upgrade",
        "Host: " + uri.HostAndPort(),
        "Origin: http://" + uri.HostAndPort(),
        "Sec-WebSocket-Key: " + key,
        "Sec-WebSocket-Protocol: " + protocol,
        "Sec-WebSocket-Version: 13",
    }));
}

// Throws at the first line or header that doesn't fit, so OnConnect is raised only after a
// complete and proven handshake.
void WebSocketConnection::ReadUpgradeResponse() {
    Reader reader(*client);
    const std::string answer = reader.ReadLine();
    if (answer != "HTTP/1.1 101 Switching Protocols") throw NetworkError("Invalid handshake response: " + answer);
    const HttpHeaders headers = ReadHeaders(reader);
    const std::string connection = GetLast(headers, "connection");
    const std::string upgrade = GetLast(headers, "upgrade");
    const std::string accept = GetLast(headers, "sec-websocket-accept");
    if (ToLower(connection) != "upgrade") throw NetworkError("Unknow connection header: " + connection);
    if (ToLower(upgrade) != "websocket") throw NetworkError("Unknow upgrade header: " + upgrade);

    // Proves that the server speaks this protocol and didn't just echo what it got.
    const std::string proof = Digest::Sha1().Hash(key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11");
    if (accept != Encoding::ToBase64String(proof)) throw NetworkError("Unknow connection accpet key " + accept);
    // Before the event, so that its handlers already see the open state.
    state = WebSocketState::Open;
    Raise(parent.OnConnect);
}

void WebSocketConnection::MainLoop() {
    // The silence counts from the end of the handshake. Default moments would lie at the clock's
    // epoch and could time out at once.
    lastPing = lastRead = lastActivity = steady_clock::now();
    Reader reader(*client);
    // Each pass does one thing: queued frames go first, then incoming ones, then a ping that is
    // due. Only a pass without work checks the timeouts and sleeps.
    while (!Thread::StopToken().stop_requested()) {
        if (!client->Connected()) return Fail("Lost connection");
        if (WriteNext()) continue;
        if (client->DataAvailable()) {
            // On a bad network, the rest of a message can take a while.
            client->ReadTimeout = parent.PingTimeout > 0 ? parent.PingTimeout.load() : INT_MAX;
            Receive(ReadFrame(reader));
            // After Receive, which measures a pong against the old lastPing. Moving lastPing as
            // well puts off the next ping while frames arrive.
            lastPing = lastRead = steady_clock::now();
        } else if (parent.PingTimeout > 0 && Since(lastPing) > parent.PingTimeout / 2) {
            // With a timeout of 10000, a silent server gets a ping after about 5 seconds and is
            // given up after about 10, because sending a ping doesn't change lastRead.
            lastPing = steady_clock::now();
            Write({.opcode = WebSocketOpCode::Ping});
        } else {
            // Leaves without Fail, so an idle connection ends without OnError.
            if (!CheckTimeout()) return LogInfo("Closing idle connection");
            std::this_thread::sleep_for(10ms);
        }
    }
}

/// False if the queue is empty.
bool WebSocketConnection::WriteNext() {
    // The lock covers only the queue. Queue is called with the parent's lock held, so writing
    // under this one would let a slow network block every caller of the websocket.
    std::unique_lock guard(lock);
    if (writeQueue.empty()) return false;
    const WebSocketFrame frame = std::move(writeQueue.front());
    writeQueue.pop_front();
    guard.unlock();
    // Pings and pongs go straight to Write, so they don't count as activity.
    lastActivity = steady_clock::now();
    Write(frame);
    return true;
}

void WebSocketConnection::Write(const WebSocketFrame& frame) {
    client->Write(ToBytes(frame, Buffer(Crypto::RandomBytes(4), false).ReadUInt32BE()));
}

// Control frames may arrive between the parts of a message. They never reach ReceivePart, so the
// unfinished message stays as it is.
void WebSocketConnection::Receive(WebSocketFrame frame) {
    // A close frame needs no answer, since the server also closes the connection.
    if (frame.opcode == WebSocketOpCode::Ping) Write({.opcode = WebSocketOpCode::Pong});
    if (frame.opcode == WebSocketOpCode::Pong) ping = Since(lastPing);
    if (frame.opcode <= WebSocketOpCode::Binary) ReceivePart(std::move(frame));
}

// Text "one" without fin, then the continuations "two" and "three", the last with fin, become one
// text "onetwothree". The first part's opcode decides the event. A continuation without a
// beginning is dropped, and a new text or binary frame replaces an unfinished message.
void WebSocketConnection::ReceivePart(WebSocketFrame part) {
    lastActivity = steady_clock::now();
    if (part.opcode != WebSocketOpCode::Continuation) {
        message = std::move(part);
    } else if (message) {
        // ReadFrame limits single frames; this limits their sum.
        if (message->payload.size() + part.payload.size() > kLongestBody) throw NetworkError("a message without end");
        message->payload += part.payload;
        message->fin = part.fin;
    }
    if (!message || !message->fin) return;

    // Empties the member, so that a stray continuation can't be added to a finished message.
    const WebSocketFrame whole = *std::exchange(message, std::nullopt);
    if (whole.opcode == WebSocketOpCode::Text) Raise(parent.OnMessage, Encoding::GetString(whole.payload));
    else Raise(parent.OnData, whole.payload);
}

/// Throws if the server has been silent for too long. False if the connection has been idle for too long.
bool WebSocketConnection::CheckTimeout() const {
    if (parent.PingTimeout > 0 && Since(lastRead) > parent.PingTimeout) throw NetworkError("connection timed out");
    return parent.ActivityTimeout <= 0 || Since(lastActivity) <= parent.ActivityTimeout;
}

/// Raises the event unless this connection has been replaced.
template <class... Arguments>
void WebSocketConnection::Raise(const Action<Arguments...>& event,
                                const std::type_identity_t<Arguments>&... arguments) {
    // GetConnection has released the parent's lock when the handlers run, so they can send or
    // reconnect.
    if (parent.GetConnection() == this) event(arguments...);
}

void WebSocketConnection::Fail(const std::string& text) {
    // Whoever has ended the connection knows why it breaks off.
    if (Thread::StopToken().stop_requested()) return;
    // Error retires this connection, which also requests its stop, so a later failure of it stays
    // silent.
    if (parent.GetConnection() == this) Guarded("a websocket's error", [&] { parent.Error(text); });
}

}  // namespace QZ::Net
