#pragma once

#include "engine/testing/TcpServer.h"

#include <deque>
#include <functional>
#include <list>
#include <map>
#include <mutex>
#include <string>
#include <vector>

namespace practice {

using namespace engine;

/// The clients that are connected by a websocket. Each connection has a subject, "push" or "chat".
class Sockets {
public:
    /// Returns the replies to a text from a client.
    using Answerer = std::function<std::vector<std::string>(const std::string& text)>;

    /// Serves a client until it closes the connection. The key is from the client's handshake.
    void Serve(TcpServer::Connection& connection, const std::string& subject, const std::string& key,
               const Answerer& answer);

    /// Sends a text to all clients with this subject. If there are none, the first one that connects gets the text.
    void Send(const std::string& subject, const std::string& text);

private:
    using Texts = std::deque<std::string>;
    struct Client {
        std::string subject;
        Texts unsent;
    };

    Texts TakeUnsent(Client& client);

    std::mutex lock;
    std::list<Client> clients;
    std::map<std::string, Texts> waiting;
};

}  // namespace practice
