#pragma once

#include "core/runtime/Deferred.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TcpServer.h"
#include "service/net/WebSocket.h"

namespace QZ::Net {

/// Notes what happens to a websocket, in the order in which the main thread hears of it.
template <class Socket>
class WebSocketTestOf : public SceneTest {
protected:
    /// Its end is no error for the client, which hangs up before.
    class Server : public TcpServer {
    public:
        Server(WebSocketTestOf* test, std::function<void(Connection&)> serve, TlsContext tls = nullptr)
            : TcpServer(std::move(serve), std::move(tls)), test(test) {}
        ~Server() { test->socket.DisposeImpl(); }

    private:
        WebSocketTestOf* test;
    };

    WebSocketTestOf() {
        socket.OnError.Add([this](const std::string& error) { Note("! " + error); });
    }

    void Connect(const TcpServer& server, const std::string& scheme = "ws") {
        socket.ConnectAsync(Uri(scheme + "://127.0.0.1:" + std::to_string(server.GetPort()) + "/a?token=secret"));
    }

    void Note(const std::string& event) {
        deferred.Defer([=, this] { events.push_back(event); });
    }
    /// Waits for so many events, and takes them.
    std::vector<std::string> Take(size_t count) {
        RunFramesUntil([&] {
            deferred.Dispatch();
            return events.size() >= count;
        });
        return std::exchange(events, {});
    }

    std::vector<std::string> events;
    Deferred deferred;
    Socket socket;
};

}  // namespace QZ::Net
