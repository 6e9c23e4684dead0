#pragma once

#include "core/runtime/Action.h"
#include "engine/base/DateTime.h"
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

    /// How long the peer may send nothing while a Reader waits for data, and how long Write waits for it to accept any.
    int ReadTimeout = 5000;
    int WriteTimeout = 5000;

    /// The host name that the server's certificate must have; empty for the host that is connected to.
    std::string ServerName;

    /// Raised when the socket is connected, before encryption begins: the time to talk to a proxy.
    Action<ITcpClient&> ConnectedEvent;

    /// False when no address of the host could be connected; Error() says why.
    virtual bool Connect(const std::string& host, int port, int connectTimeout) = 0;
    virtual void Close() = 0;

    /// Why the last attempt to connect failed; one address may fail before another one works.
    virtual NetworkFailure Error() const = 0;
    /// When it was connected or last brought anything, by the device's local time.
    virtual DateTime LastTime() const = 0;

    /// False once the peer has hung up and everything it sent was read.
    virtual bool Connected() = 0;
    virtual bool DataAvailable() = 0;

    /// Copies what has come and never waits: 0 when there is nothing yet, -1 when the peer has hung up. Throws
    /// NetworkError when the connection broke.
    virtual int Read(std::span<char> buffer) = 0;
    /// Returns when all is written. Throws NetworkError.
    virtual void Write(std::string_view bytes) = 0;
    /// The peer's system has confirmed all that was written. What it hasn't got, nobody there has read.
    virtual bool HasDelivered() const = 0;
};

}  // namespace QZ::Net
