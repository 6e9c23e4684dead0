#pragma once

#include "core/runtime/Deferred.h"
#include "service/HttpEndPoint.h"
#include "service/net/TalkWebSocket.h"

namespace QZ::Lumox {

/// An HTTP endpoint that also calls functions of the server, over a websocket to the same address. With keep-alive the
/// websocket is always open; else it opens for the first call, and after a failure for the next one.
class WebSocketEndPoint : public HttpEndPoint {
public:
    WebSocketEndPoint(const std::string& url, EndPointOptions options);

    void RPC(const std::string& name, const List& arguments, const Action<std::string, Value>& callback) override;

private:
    void ConnectIfNeeded();
    void Reconnect();

    const Uri address;
    /// Calls from the websocket's thread to the main thread.
    Deferred deferred;
    /// Declared last, so that its thread ends before the other members go.
    Net::TalkWebSocket socket;
};

}  // namespace QZ::Lumox
