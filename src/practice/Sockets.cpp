/*
 * Keeps websocket clients supplied with texts that other threads send. Serve occupies its thread
 * for as long as the client is connected, while Send merely puts texts into queues that this
 * thread empties. The lock guards the clients, their queues and the texts that wait for a first
 * listener.
 */
#include "practice/Sockets.h"

#include "practice/Texts.h"
#include "service/net/testing/WebSocketPeer.h"

#include <chrono>
#include <utility>

namespace practice {

using QZ::Net::WebSocketOpCode;

void Sockets::Serve(TcpServer::Connection& connection, const Channel& channel, const std::string& language,
                    const std::string& key, const Answerer& answer) {
    QZ::Net::WebSocketPeer peer(connection);
    const auto send = [&](const std::string& text) { peer.Send(TranslateJson(text, language)); };
    peer.Accept(key);
    std::unique_lock guard(lock);
    // Texts for everybody come first, then those for this player. The list keeps the reference
    // valid while other clients come and go.
    Client& client = clients.emplace_back(channel, std::exchange(waiting[{channel.subject, ""}], {}));
    for (std::string& text : std::exchange(waiting[channel], {})) client.unsent.push_back(std::move(text));
    guard.unlock();

    // Reads and writes on the same thread, since an encrypted connection doesn't support both at the same time.
    while (true) {
        for (const std::string& text : TakeUnsent(client)) send(text);
        // Without this pause, reading would block and hold back texts that are queued in the
        // meantime.
        if (connection.Unread().empty() && connection.IsClientWaiting()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            continue;
        }
        const auto frame = peer.Take();
        if (!frame) break;
        if (frame->opcode == WebSocketOpCode::Ping) peer.Send("", WebSocketOpCode::Pong);
        if (frame->opcode != WebSocketOpCode::Text) continue;
        for (const std::string& text : answer(frame->payload)) send(text);
    }
    guard.lock();
    // Compares addresses, since one player may have several connections with equal channels.
    clients.remove_if([&](const Client& other) { return &other == &client; });
}

Sockets::Texts Sockets::TakeUnsent(Client& client) {
    const std::lock_guard guard(lock);
    return std::exchange(client.unsent, {});
}

void Sockets::Send(const Channel& channel, const std::string& text) {
    const std::lock_guard guard(lock);
    bool isHeard = false;
    for (Client& client : clients) {
        if (client.channel.subject != channel.subject) continue;
        if (!channel.uid.empty() && client.channel.uid != channel.uid) continue;
        client.unsent.push_back(text);
        isHeard = true;
    }
    if (!isHeard) waiting[channel].push_back(text);
}

}  // namespace practice
