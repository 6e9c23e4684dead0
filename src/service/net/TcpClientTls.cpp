/*
 * Carries bytes over a non-blocking socket through an OpenSSL BIO. Connect tries the host's
 * addresses in turn: ConnectSocket opens the socket, and Handshake puts TLS on top if wanted.
 * Later CheckRead fills the buffer that Connected, DataAvailable and Read share, without waiting,
 * while Write waits whenever the stream can't take more. The end of a connection is kept in a
 * field and reported once the buffer is empty.
 */
#include "service/net/TcpClientTls.h"

#include "core/runtime/Debug.h"
#include "engine/base/system/Thread.h"
#include "service/net/DNS.h"
#include "service/net/SystemAddresses.h"

#include <algorithm>
#include <chrono>
#include <linux/sockios.h>
#include <netinet/tcp.h>
#include <openssl/err.h>
#include <poll.h>
#include <sys/ioctl.h>

namespace QZ::Net {

bool TcpClientTls::Connect(const std::string& host, int port, int connectTimeout) {
    const DNS::Addresses addresses = DNS::Lookup(host);
    if (addresses.empty()) {
        Debug::LogError("failed to lookup {0}", host);
        return Fail(NetworkFailure::DNSLookupFailed);
    }
    for (const std::string& address : addresses) {
        // Fail has already closed the stream and noted the reason, so the next address starts with
        // a new socket.
        if (!TryConnect(host, address, port, connectTimeout)) continue;
        DNS::StoreLast(host, address);
        return true;
    }
    // No address worked, so the next Connect must look the host up again.
    DNS::Clear(host);
    return false;
}

bool TcpClientTls::TryConnect(const std::string& host, const std::string& address, int port, int connectTimeout) {
    if (!ConnectSocket(address, port, connectTimeout)) return false;
    // Comes before TLS, so it can run again for the next address if the handshake fails.
    ConnectedEvent(*this);
    if (secure && !Handshake(ServerName.empty() ? host : ServerName, connectTimeout)) return false;
    lastTime = DateTime::Now();
    return true;
}

bool TcpClientTls::ConnectSocket(const std::string& address, int port, int connectTimeout) {
    const SystemAddresses target = GetSystemAddresses(address, port, AI_NUMERICHOST);
    const int socket = ::socket(target->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    // The stream owns the socket from here on, so Fail closes it on the error paths below.
    stream = MakeSocketStream(socket);
    const int noDelay = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &noDelay, sizeof noDelay);

    int failure = connect(socket, target->ai_addr, target->ai_addrlen) == 0 ? 0 : errno;
    if (failure == EINPROGRESS) {
        if (!Wait(POLLOUT, connectTimeout)) return Fail(NetworkFailure::TimedOut);
        // A writable socket only means that the attempt is over; SO_ERROR tells whether it
        // succeeded.
        socklen_t size = sizeof failure;
        getsockopt(socket, SOL_SOCKET, SO_ERROR, &failure, &size);
    }
    if (failure == 0) return true;
    Debug::LogError("Failed to connect to {0}:{1}", address, port);
    return Fail(NetworkFailure::CannotConnectToHost);
}

bool TcpClientTls::Handshake(const std::string& host, int timeout) {
    // Discards unencrypted bytes that came early, so that they can't pass for the server's data.
    readOffset = readCount;
    stream = MakeTlsStream(std::move(stream), host);
    // OpenSSL's error queue belongs to the thread, and an old entry could be taken for a failure
    // of this handshake.
    ERR_clear_error();
    while (BIO_do_handshake(stream.get()) != 1) {
        const bool isWaiting = BIO_should_retry(stream.get());
        // The timeout starts anew with each wait, so it limits the silence between steps and not
        // the whole handshake.
        if (isWaiting && WaitForStream(timeout)) continue;
        // An end on purpose is no error.
        if (!Thread::StopToken().stop_requested())
            Debug::LogError("ssl connect failed {0}: {1}", host, isWaiting ? "no answer" : TakeStreamError());
        return Fail(NetworkFailure::SecureConnectionFailed);
    }
    return true;
}

bool TcpClientTls::Fail(NetworkFailure failure) {
    Close();
    error = failure;
    return false;
}

int TcpClientTls::GetSocket() const {
    return static_cast<int>(BIO_get_fd(stream.get(), nullptr));
}

/// False after the timeout, or if this thread must end.
bool TcpClientTls::Wait(short events, int timeout) const {
    pollfd socket{.fd = GetSocket(), .events = events};
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::milliseconds(timeout);
    while (!Thread::StopToken().stop_requested()) {
        // On a busy machine the time can be over before the first poll.
        const bool isLast = std::chrono::steady_clock::now() >= deadline;
        // Polls for 10 ms at a time to notice a stop request soon. Errors and hang-ups also count
        // as ready, and the next call on the stream then reports them.
        if (poll(&socket, 1, isLast ? 0 : 10) > 0) return true;
        if (isLast) return false;
    }
    return false;
}

bool TcpClientTls::WaitForStream(int timeout) const {
    // TLS may have to read before it can write, so the stream decides the direction, not the
    // caller.
    return Wait(BIO_should_read(stream.get()) ? POLLIN : POLLOUT, timeout);
}

bool TcpClientTls::Connected() {
    CheckRead();
    // Stays true after the peer has closed, until the buffered bytes are consumed.
    return stream && (!end || Available() > 0);
}

bool TcpClientTls::DataAvailable() {
    CheckRead();
    return Available() > 0;
}

/// Reads the next block from the stream if the last one was consumed.
void TcpClientTls::CheckRead() {
    if (!stream || end || Available() > 0) return;
    ERR_clear_error();
    const int count = BIO_read(stream.get(), readBuffer.data(), static_cast<int>(readBuffer.size()));
    if (count > 0) {
        readCount = count;
        readOffset = 0;
        lastTime = DateTime::Now();
    } else if (!BIO_should_retry(stream.get())) {
        // Zero bytes without an OpenSSL error is an orderly end. Read turns that into -1, and a
        // text into an exception.
        end = count == 0 && ERR_peek_error() == 0 ? "" : TakeStreamError();
    }
}

int TcpClientTls::Read(std::span<char> buffer) {
    CheckRead();
    // Zero without an end means that nothing has come yet. With three bytes buffered and room for
    // two, this gives two, and one is left for the next call.
    const size_t count = std::min(buffer.size(), Available());
    if (count == 0 && end) {
        if (!end->empty()) throw NetworkError(*end);
        return -1;
    }
    std::copy_n(readBuffer.begin() + static_cast<ptrdiff_t>(readOffset), count, buffer.begin());
    readOffset += count;
    return static_cast<int>(count);
}

void TcpClientTls::Write(std::string_view bytes) {
    if (!stream) throw NetworkError("Write Failed: not connected");
    // Stays false if an exception leaves the loop, so HasDelivered can't report a partial write as
    // delivered.
    hasWrittenAll = false;
    while (!bytes.empty()) {
        ERR_clear_error();
        // BIO_write takes an int, so long data goes in blocks of at most 1,048,576 bytes:
        // 3,000,000 bytes need at least three calls.
        const int most = static_cast<int>(std::min<size_t>(bytes.size(), 1 << 20));
        const int count = BIO_write(stream.get(), bytes.data(), most);
        if (count > 0) bytes.remove_prefix(count);
        else if (!BIO_should_retry(stream.get())) throw NetworkError("Write Failed: " + TakeStreamError());
        else if (!WaitForStream(WriteTimeout)) throw NetworkError("Write Timed out");
    }
    hasWrittenAll = true;
}

bool TcpClientTls::HasDelivered() const {
    int unconfirmed = 0;
    // Counts the bytes that the peer's system hasn't acknowledged; zero doesn't mean that its
    // program has read them.
    return hasWrittenAll && ioctl(GetSocket(), SIOCOUTQ, &unconfirmed) == 0 && unconfirmed == 0;
}

}  // namespace QZ::Net
