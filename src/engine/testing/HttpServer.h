#pragma once

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

#include <functional>
#include <list>
#include <map>
#include <mutex>
#include <netinet/in.h>
#include <stdexcept>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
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
        /// With the query.
        std::string path;
        /// By their names in lower case.
        std::map<std::string, std::string> headers = {};
        std::string body = {};
    };
    struct Reply {
        int status = 200;
        std::string body = {};
        /// As in "Content-Type: text/plain".
        std::vector<std::string> headers = {};
        /// Runs when half of the body is sent, and may wait there; false hangs up.
        std::function<bool()> halfway = [] { return true; };
    };

    explicit HttpServer(std::function<Reply(const Request&)> answer) : answer(std::move(answer)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        if (bind(listener, plain, size) != 0 || listen(listener, 16) != 0 || getsockname(listener, plain, &size) != 0) {
            throw std::runtime_error("the test server has no port");
        }
        port = ntohs(address.sin_port);
        accepting = std::thread([this] { Accept(); });
    }

    ~HttpServer() {
        shutdown(listener, SHUT_RDWR);
        accepting.join();
        for (const Connection& connection : connections) shutdown(connection.socket, SHUT_RDWR);
        for (Connection& connection : connections) {
            connection.thread.join();
            close(connection.socket);
        }
        close(listener);
    }

    int GetPort() const { return port; }
    std::string GetAddress() const { return "http://127.0.0.1:" + std::to_string(port); }

    /// The requests since the last call.
    std::vector<Request> TakeRequests() {
        std::lock_guard guard(lock);
        return std::exchange(requests, {});
    }

private:
    struct Connection {
        int socket;
        std::string unread = {};
        std::thread thread = {};

        bool Receive() {
            char block[16 * 1024];
            const ssize_t count = recv(socket, block, sizeof block, 0);
            if (count > 0) unread.append(block, count);
            return count > 0;
        }
        std::string Take(size_t count) {
            std::string taken = unread.substr(0, count);
            unread.erase(0, count);
            return taken;
        }
        bool Send(std::string_view bytes) {
            while (!bytes.empty()) {
                const ssize_t count = send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
                if (count <= 0) return false;
                bytes.remove_prefix(count);
            }
            return true;
        }
    };

    void Accept() {
        for (int socket; (socket = accept(listener, nullptr, nullptr)) >= 0;) {
            Connection& connection = connections.emplace_back(socket);
            connection.thread = std::thread([this, &connection] {
                while (Serve(connection)) {
                }
                shutdown(connection.socket, SHUT_RDWR);
            });
        }
    }

    bool Serve(Connection& connection) {
        size_t end;
        while ((end = connection.unread.find("\r\n\r\n")) == std::string::npos) {
            // Nothing else than HTTP begins with a capital letter; a client that tries TLS would wait for ever.
            if (!connection.Receive() || !std::isupper(connection.unread[0])) return false;
        }
        Request request = ReadHead(connection.Take(end + 4));
        const size_t length = ParseUInt64(request.headers["content-length"]).value_or(0);
        while (connection.unread.size() < length) {
            if (!connection.Receive()) return false;
        }
        request.body = connection.Take(length);
        {
            std::lock_guard guard(lock);
            requests.push_back(request);
        }
        return Send(connection, answer(request));
    }

    static Request ReadHead(const std::string& head) {
        const std::vector<std::string> lines = Split(head, '\n');
        const std::vector<std::string> words = Split(lines[0], ' ');
        Request request{.method = words.at(0), .path = words.at(1)};
        for (const std::string& line : lines) {
            const size_t colon = line.find(": ");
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
        return connection.Send(head) && connection.Send(body.substr(0, half)) && reply.halfway() &&
               connection.Send(body.substr(half));
    }

    const std::function<Reply(const Request&)> answer;
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    int port = 0;
    std::mutex lock;
    std::vector<Request> requests;
    std::list<Connection> connections;
    std::thread accepting;
};

}  // namespace engine
