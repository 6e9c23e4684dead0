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

/// The clients that are connected by a websocket.
class Sockets {
public:
    /// Returns the replies to a text from a client.
    using Answerer = std::function<std::vector<std::string>(const std::string& text)>;

    struct Channel {
        /// "push" or "chat".
        std::string subject;
        /// The player's uid. Empty for clients that haven't logged in, and for texts to everybody.
        std::string uid;
        auto operator<=>(const Channel&) const = default;
    };

    /// Serves a client until it closes the connection, and translates all texts. The key is from the client's
    /// handshake.
    void Serve(TcpServer::Connection& connection, const Channel& channel, const std::string& language,
               const std::string& key, const Answerer& answer);

    /// Sends a text to all clients of the channel. If there are none, the first one that connects gets the text.
    void Send(const Channel& channel, const std::string& text);

private:
    using Texts = std::deque<std::string>;
    struct Client {
        Channel channel;
        Texts unsent;
    };

    Texts TakeUnsent(Client& client);

    std::mutex lock;
    std::list<Client> clients;
    std::map<Channel, Texts> waiting;
};

}  // namespace practice
