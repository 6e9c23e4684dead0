#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace QZ::Net {

enum class AddressFamily { IPv4, IPv6 };

/// Sends and receives datagrams without ever blocking. Addresses are numeric, as DNS::Lookup gives them.
class UdpSocket {
public:
    struct Datagram {
        std::string bytes;
        std::string address;
        uint16_t port = 0;
        /// When the system received it, which may be a frame before anybody asks.
        std::chrono::system_clock::time_point arrival;
    };

    static AddressFamily FamilyOf(std::string_view address);

    UdpSocket() = default;
    UdpSocket(const UdpSocket&) = delete;
    UdpSocket& operator=(const UdpSocket&) = delete;
    ~UdpSocket() { Close(); }

    /// Opens the socket anew on a local address ("0.0.0.0" or "::" for all). Port 0 takes a free one.
    bool Bind(const std::string& address, uint16_t port);
    void Close();
    /// 0 while the socket is closed.
    uint16_t GetPort() const { return localPort; }

    bool Send(std::string_view bytes, const std::string& address, uint16_t port);
    /// The oldest datagram that waits, if any.
    std::optional<Datagram> Receive();

private:
    int handle = -1;
    uint16_t localPort = 0;
};

}  // namespace QZ::Net
