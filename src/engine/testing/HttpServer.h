#pragma once

#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/testing/TcpServer.h"

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

namespace engine {

/// A real HTTP server on a free port of this machine, for tests of what talks to one:
///
///     HttpServer server([](const HttpServer::Request& request) {
///         return HttpServer::Reply{.body = "You asked for " + request.path};
///     });
///     Download download(server.GetAddress() + "/news?day=1");
///
/// Each connection has a thread of its own, which calls the function and keeps the connection for further requests.
class HttpServer {
public:
    struct Request {
        std::string method;
        /// The path with its query.
        std::string path;
        /// By their names in lower case.
        std::map<std::string, std::string> headers = {};
        std::string body = {};
    };
    struct Reply {
        int status = 200;
        std::string body = {};
        /// Such as "Content-Type: text/plain".
        std::vector<std::string> headers = {};
        /// Runs before anything is sent, and may talk to the client itself; false hangs up.
        std::function<bool(TcpServer::Connection&)> before = [](TcpServer::Connection&) { return true; };
        /// Runs when half of the body is sent, and may wait there; false hangs up.
        std::function<bool()> halfway = [] { return true; };
    };

    explicit HttpServer(std::function<Reply(const Request&)> answer, const TlsContext& tls = nullptr, int port = 0)
        : answer(std::move(answer)),
          scheme(tls ? "https" : "http"),
          server(
              [this](Connection& connection) {
                  while (Serve(connection)) {
                  }
              },
              tls, port) {}

    int GetPort() const { return server.GetPort(); }
    std::string GetAddress() const { return scheme + "://127.0.0.1:" + std::to_string(GetPort()); }

    /// The requests since the last call.
    std::vector<Request> TakeRequests() {
        std::lock_guard guard(lock);
        return std::exchange(requests, {});
    }

private:
    using Connection = TcpServer::Connection;

    bool Serve(Connection& connection) {
        // HTTP begins with a capital letter. Anything else, such as TLS, is cut off here, or the client would wait
        // forever.
        if (connection.Unread().empty() && (!connection.Receive() || !std::isupper(connection.Unread()[0])))
            return false;
        const std::string head = connection.TakeUntil("\r\n\r\n");
        if (head.empty()) return false;
        Request request = ReadHead(head);
        const size_t length = ParseUInt64(request.headers["content-length"]).value_or(0);
        request.body = connection.Take(length);
        if (request.body.size() < length) return false;
        {
            std::lock_guard guard(lock);
            requests.push_back(request);
        }
        return Send(connection, answer(request));
    }

    static Request ReadHead(const std::string& head) {
        const std::vector<std::string> lines = Split(head, '\n');
        const std::vector<std::string> words = Split(lines[0], ' ');
        Request request{.method = words[0], .path = words.size() > 1 ? words[1] : "/"};
        for (const std::string& line : lines) {
            const size_t colon = line.find(':');
            if (colon != std::string::npos)
                request.headers[ToLower(line.substr(0, colon))] = Trim(line.substr(colon + 1));
        }
        return request;
    }

    static bool Send(Connection& connection, const Reply& reply) {
        std::string head = "HTTP/1.1 " + std::to_string(reply.status) + " Status\r\n";
        for (const std::string& header : reply.headers) head += header + "\r\n";
        head += "Content-Length: " + std::to_string(reply.body.size()) + "\r\n\r\n";
        const std::string_view body = reply.body;
        const size_t half = body.size() / 2;
        return reply.before(connection) && connection.Send(head) && connection.Send(body.substr(0, half)) &&
               reply.halfway() && connection.Send(body.substr(half));
    }

    const std::function<Reply(const Request&)> answer;
    const std::string scheme;
    std::mutex lock;
    std::vector<Request> requests;
    /// Declared last, so that its threads end before the other members go.
    TcpServer server;
};

}  // namespace engine
