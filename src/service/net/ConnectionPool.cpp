/*
 * Holds idle connections by server. Take passes ownership to the caller, and Return gives it back.
 * Connections are checked when taken, not when returned, and one lock guards the whole map.
 */
#include "service/net/ConnectionPool.h"

#include "core/runtime/Time.h"
#include "engine/base/system/Log.h"

namespace QZ::Net {

/// Data on an idle connection can't be the reply to the next request, so such a connection isn't used again.
static bool IsGood(ITcpClient& connection) {
    constexpr int32_t longestPause = 45;
    return connection.Connected() && !connection.DataAvailable() && Time::Since(connection.LastTime()) < longestPause;
}

std::unique_ptr<ITcpClient> ConnectionPool::Take(const std::string& server) {
    const std::lock_guard guard(lock);
    // Goes through the connections of all servers, so stale ones are closed even if their own
    // server is never asked for again.
    for (auto& [other, unused] : connections) {
        std::erase_if(unused, [](const auto& connection) { return !IsGood(*connection); });
    }
    auto& idle = connections[server];
    if (idle.empty()) return nullptr;
    // Return appends at the end, so the last one is the most recently used.
    auto connection = std::move(idle.back());
    idle.pop_back();
    return connection;
}

void ConnectionPool::Return(const std::string& server, std::unique_ptr<ITcpClient> connection) {
    const std::lock_guard guard(lock);
    connections[server].push_back(std::move(connection));
}

void ConnectionPool::Clear() {
    const std::lock_guard guard(lock);
    if (!connections.empty()) LogInfo("CleanConnections: Clear connections");
    connections.clear();
}

}  // namespace QZ::Net
