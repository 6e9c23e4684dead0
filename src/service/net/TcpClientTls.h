#pragma once

#include "service/net/ITcpClient.h"
#include "service/net/Stream.h"

#include <array>
#include <optional>

namespace QZ::Net {

/// A TCP connection, with or without TLS.
class TcpClientTls : public ITcpClient {
public:
    explicit TcpClientTls(bool secure) : secure(secure) {}

    bool Connect(const std::string& host, int port, int connectTimeout) override;
    void Close() override { stream.reset(); }

    NetworkFailure Error() const override { return error; }
    DateTime LastTime() const override { return lastTime; }
    bool Connected() override;
    bool DataAvailable() override;

    int Read(std::span<char> buffer) override;
    void Write(std::string_view bytes) override;
    bool HasDelivered() const override;

private:
    bool TryConnect(const std::string& host, const std::string& address, int port, int connectTimeout);
    bool ConnectSocket(const std::string& address, int port, int connectTimeout);
    bool Handshake(const std::string& host, int timeout);
    int GetSocket() const;
    bool Wait(short events, int timeout) const;
    /// Waits until the socket is ready for the operation that the last call on the stream couldn't finish.
    bool WaitForStream(int timeout) const;
    void CheckRead();
    size_t Available() const { return readCount - readOffset; }
    bool Fail(NetworkFailure failure);

    const bool secure;
    NetworkFailure error = NetworkFailure::None;
    DateTime lastTime;
    Stream stream{nullptr, BIO_free_all};
    /// Set when the connection has ended: the error, or "" if the peer closed it in order.
    std::optional<std::string> end;
    bool hasWrittenAll = true;

    std::array<char, 4096> readBuffer;
    size_t readCount = 0;
    size_t readOffset = 0;
};

}  // namespace QZ::Net
