#pragma once

#include "core/runtime/Action.h"
#include "engine/base/system/DateTime.h"
#include "service/net/NetworkFailure.h"

#include <span>
#include <string>
#include <string_view>

namespace QZ::Net {

/// A connection to a server, for one thread at a time. TcpClientFactory makes it, Connect opens it once, and it ends
/// with its owner. Times are in milliseconds.
class ITcpClient {
public:
    virtual ~ITcpClient() = default;

    /// How long a Reader waits for data, and how long Write waits until the peer accepts some.
    int ReadTimeout = 5000;
    int WriteTimeout = 5000;

    /// The host name that the server's certificate must have. Empty stands for the host passed to Connect.
    std::string ServerName;

    /// Raised when the socket is connected, before the TLS handshake. Proxy tunnels are opened here.
    Action<ITcpClient&> ConnectedEvent;

    /// False when no address of the host could be connected; Error() says why.
    virtual bool Connect(const std::string& host, int port, int connectTimeout) = 0;
    virtual void Close() = 0;

    /// Why the last attempt to connect failed; one address may fail before another one works.
    virtual NetworkFailure Error() const = 0;
    /// When it was connected or last received data, in local time.
    virtual DateTime LastTime() const = 0;

    /// False once the peer has closed the connection and all its data was read.
    virtual bool Connected() = 0;
    virtual bool DataAvailable() = 0;

    /// Copies available data without blocking. 0 if there is none yet, -1 if the peer has closed the connection. Throws
    /// NetworkError if the connection broke.
    virtual int Read(std::span<char> buffer) = 0;
    /// Blocks until all is written. Throws NetworkError.
    virtual void Write(std::string_view bytes) = 0;
    /// True if the peer's system has acknowledged all written data. Otherwise the server may not have read the request.
    virtual bool HasDelivered() const = 0;
};

}  // namespace QZ::Net
