#pragma once

#include "service/net/ITcpClient.h"

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace QZ::Net {

/// Keeps idle connections open for further requests to the same server. Thread-safe.
class ConnectionPool {
public:
    /// The most recently used connection that is still usable, or null.
    std::unique_ptr<ITcpClient> Take(const std::string& server);
    void Return(const std::string& server, std::unique_ptr<ITcpClient> connection);
    /// Closes all connections.
    void Clear();

private:
    std::mutex lock;
    std::map<std::string, std::vector<std::unique_ptr<ITcpClient>>> connections;
};

}  // namespace QZ::Net
