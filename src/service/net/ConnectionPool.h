#pragma once

#include "service/net/ITcpClient.h"

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace QZ::Net {

/// Open connections that wait for the next request to the same server. Any thread may use it.
class ConnectionPool {
public:
    /// The one that was used last and is still good; null when there is none.
    std::unique_ptr<ITcpClient> Take(const std::string& server);
    void Return(const std::string& server, std::unique_ptr<ITcpClient> connection);
    /// Closes all.
    void Clear();

private:
    std::mutex lock;
    std::map<std::string, std::vector<std::unique_ptr<ITcpClient>>> connections;
};

}  // namespace QZ::Net
