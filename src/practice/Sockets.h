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

/// The clients that are connected by a websocket, each to talk about something: "push", "chat".
class Sockets {
public:
    /// What a client gets back for a text.
    using Answerer = std::function<std::vector<std::string>(const std::string& text)>;

    /// Talks to a client until it hangs up. The key is the one in its request.
    void Serve(TcpServer::Connection& connection, const std::string& subject, const std::string& key,
               const Answerer& answer);

    /// To all clients of the subject. Without any it waits for the first.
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
