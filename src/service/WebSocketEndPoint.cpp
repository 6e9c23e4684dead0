/*
 * Adds calls over a websocket to an HTTP endpoint. Replies and, with keep-alive, errors are put
 * into deferred, which a task empties in each frame, so that callbacks and reconnecting run there
 * and not on the socket's thread.
 */
#include "service/WebSocketEndPoint.h"

#include "core/runtime/Coroutines.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"

namespace QZ::Lumox {

static std::string MakeHttpEndpoint(const std::string& url) {
    return Replace(Replace(url, "wss://", "https://"), "ws://", "http://");
}

WebSocketEndPoint::WebSocketEndPoint(const std::string& url, EndPointOptions options)
    : HttpEndPoint(MakeHttpEndpoint(url), std::move(options)), address(url) {
    socket.ActivityTimeout = Options.ActivityTimeout;
    StartTask(
        [this]() -> Task {
            for (;; co_await NextFrame()) deferred.Dispatch();
        },
        this);
    // Without keep-alive, the first RPC opens the socket.
    if (!Options.KeepAlive) return;
    socket.OnError.Add([this](const std::string&) { deferred.Defer({this, &WebSocketEndPoint::Reconnect}); });
    ConnectIfNeeded();
}

void WebSocketEndPoint::RPC(const std::string& name, const List& arguments,
                            const Action<std::string, Value>& callback) {
    ConnectIfNeeded();
    socket.RPC(name, arguments, [this, callback](const std::string& error, const Value& result) {
        // Copies the error and the result, because the callback runs later.
        deferred.Defer([callback, error, result] { callback(error, result); });
    });
}

void WebSocketEndPoint::ConnectIfNeeded() {
    // Leaves a socket alone that is already connecting or open.
    if (socket.State() == Net::WebSocketState::None) socket.ConnectAsync(address, Options.Protocol, Options.Key);
}

void WebSocketEndPoint::Reconnect() {
    const auto reconnect = [this] {
        LogInfo("Reconnecting");
        ConnectIfNeeded();
    };
    Coroutines::SetTimeout({this, reconnect}, 1000);
}

}  // namespace QZ::Lumox
