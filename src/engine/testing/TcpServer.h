#pragma once

#include "engine/base/system/Log.h"

#include <atomic>
#include <cerrno>
#include <csignal>
#include <functional>
#include <list>
#include <memory>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <openssl/ssl.h>
#include <stdexcept>
#include <string>
#include <string_view>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace engine {

/// The TLS settings of a test server, made by TestCertificate.
using TlsContext = std::shared_ptr<SSL_CTX>;

/// A server on a free port of this machine, for tests of what talks to one. It treats its clients as badly as the test
/// wants:
///
///     TcpServer server([](TcpServer::Connection& connection) {
///         connection.TakeUntil("\r\n\r\n");
///         connection.Send("HTTP/1.1 200 O");
///     });
///
/// The function is called for each connection, on a thread of its own, and the server hangs up when it returns.
class TcpServer {
public:
    class Connection {
    public:
        /// Waits for more from the client; false when it has hung up.
        bool Receive() {
            char block[16 * 1024];
            const ssize_t count = tls ? SSL_read(tls.get(), block, sizeof block) : recv(socket, block, sizeof block, 0);
            if (count > 0) unread.append(block, count);
            return count > 0;
        }

        /// What was received and not taken yet.
        const std::string& Unread() const { return unread; }
        /// Waits for so many bytes; gives fewer when the client hangs up.
        std::string Take(size_t count) {
            while (unread.size() < count && Receive()) {
            }
            std::string taken = unread.substr(0, count);
            unread.erase(0, count);
            return taken;
        }
        /// Waits for a text and takes everything up to its end; "" when the client hangs up first.
        std::string TakeUntil(std::string_view text) {
            size_t found;
            while ((found = unread.find(text)) == std::string::npos) {
                if (!Receive()) return "";
            }
            return Take(found + text.size());
        }

        bool Send(std::string_view bytes) {
            while (!bytes.empty()) {
                const ssize_t count = tls ? SSL_write(tls.get(), bytes.data(), static_cast<int>(bytes.size()))
                                          : send(socket, bytes.data(), bytes.size(), 0);
                if (count <= 0) return false;
                bytes.remove_prefix(count);
            }
            return true;
        }

        /// Waits until the client hangs up.
        void WaitForEnd() {
            while (Receive()) {
            }
        }
        /// False when the client has hung up, or said something without waiting for an answer.
        bool IsClientWaiting() const {
            char byte;
            return recv(socket, &byte, 1, MSG_PEEK | MSG_DONTWAIT) < 0 && errno == EAGAIN;
        }
        /// Makes the end of the connection a sudden one, as when a network goes away.
        void BreakOff() {
            const linger now{.l_onoff = 1, .l_linger = 0};
            setsockopt(socket, SOL_SOCKET, SO_LINGER, &now, sizeof now);
            close(socket.exchange(-1));
        }

        bool StartTls(const TlsContext& context) {
            tls = {SSL_new(context.get()), SSL_free};
            SSL_set_fd(tls.get(), socket);
            return SSL_accept(tls.get()) == 1;
        }

    private:
        friend class TcpServer;
        void HangUp() {
            if (tls) SSL_shutdown(tls.get());
            shutdown(socket, SHUT_RDWR);
        }

        std::atomic<int> socket = -1;
        std::unique_ptr<SSL, void (*)(SSL*)> tls{nullptr, SSL_free};
        std::string unread;
        std::thread thread;
        std::atomic<bool> hasEnded = false;
    };

    /// With a fixed port instead of any free one, a server can be started again at the same address.
    explicit TcpServer(std::function<void(Connection&)> serve, TlsContext tls = nullptr, int port = 0)
        : serve(std::move(serve)), tls(std::move(tls)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        // The system may still hold closed connections of a former server on this port.
        const int yes = 1;
        setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        if (bind(listener, plain, size) != 0 || listen(listener, 16) != 0 || getsockname(listener, plain, &size) != 0) {
            close(listener);
            throw std::runtime_error("can't listen on port " + std::to_string(port));
        }
        this->port = ntohs(address.sin_port);
        accepting = std::thread([this] { Accept(); });
    }

    ~TcpServer() {
        shutdown(listener, SHUT_RDWR);
        accepting.join();
        for (const Connection& connection : connections) shutdown(connection.socket, SHUT_RDWR);
        for (Connection& connection : connections) Free(connection);
        close(listener);
    }

    int GetPort() const { return port; }

private:
    void Accept() {
        for (int socket; (socket = accept(listener, nullptr, nullptr)) >= 0;) {
            connections.remove_if([](Connection& old) { return old.hasEnded && (Free(old), true); });
            // Sends small pieces at once instead of collecting them.
            const int yes = 1;
            setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
            Connection& connection = connections.emplace_back();
            connection.socket = socket;
            connection.thread = std::thread([this, &connection] { Run(connection); });
        }
    }

    static void Free(Connection& connection) {
        connection.thread.join();
        close(connection.socket);
    }

    void Run(Connection& connection) {
        // Writing to a client that has hung up would otherwise end the test with SIGPIPE.
        sigset_t signals;
        sigemptyset(&signals);
        sigaddset(&signals, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &signals, nullptr);

        // The practice server must outlive whatever a stranger sends.
        if (!tls || connection.StartTls(tls)) Guarded("A server's connection", [&] { serve(connection); });
        connection.HangUp();
        connection.hasEnded = true;
    }

    const std::function<void(Connection&)> serve;
    const TlsContext tls;
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    int port = 0;
    std::list<Connection> connections;
    std::thread accepting;
};

}  // namespace engine
