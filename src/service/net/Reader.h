#pragma once

#include "core/Names.h"

#include <chrono>
#include <functional>
#include <span>
#include <stop_token>
#include <string>
#include <string_view>

namespace QZ::Net {

class ITcpClient;

/// Reads lines and blocks of a known size from a connection, waiting for data that hasn't arrived yet. Throws
/// NetworkError when the server hangs up before that, sends nothing for the connection's ReadTimeout, still sends after
/// the end, or when the token or this thread's own says stop.
class Reader {
public:
    using Moment = std::chrono::steady_clock::time_point;
    explicit Reader(ITcpClient& client, std::stop_token stop = {}, Moment end = Moment::max());
    /// Reads from memory, as if the server had closed the connection after these bytes.
    explicit Reader(std::string_view bytes);

    /// Up to the next line feed; carriage returns are dropped.
    std::string ReadLine();
    std::string Read(size_t count);
    /// The data that has arrived; empty at the end of the connection.
    std::string ReadSome();

private:
    /// Copies at least one byte, or gives 0 at the end.
    std::function<size_t(std::span<char>)> next;
};

}  // namespace QZ::Net
