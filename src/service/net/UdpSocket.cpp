/*
 * Wraps one non-blocking datagram socket, IPv4 or IPv6, behind numeric text addresses. Bind opens
 * the descriptor and must succeed before Send or Receive can work, as both use it without a check
 * of their own. Close returns the object to its unopened state, and Bind begins with it, so one
 * object can be bound again and again. Addresses become binary through ParseAddress on the way
 * out, and text and number again through HostOf and PortOf on the way in.
 */
#include "service/net/UdpSocket.h"

#include <arpa/inet.h>
#include <cstring>
#include <memory>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

namespace QZ::Net {

using std::chrono::system_clock;
using AddressInfo = std::unique_ptr<addrinfo, decltype(&freeaddrinfo)>;

/// Null if the address isn't numeric.
static AddressInfo ParseAddress(const std::string& address, uint16_t port) {
    // The numeric flags keep getaddrinfo from asking a name server, which could block. If it
    // fails, parsed stays null, and unique_ptr doesn't call its deleter for null.
    const addrinfo hints{.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV, .ai_socktype = SOCK_DGRAM};
    addrinfo* parsed = nullptr;
    getaddrinfo(address.c_str(), std::to_string(port).c_str(), &hints, &parsed);
    return {parsed, freeaddrinfo};
}

static uint16_t PortOf(const sockaddr_storage& address) {
    if (address.ss_family == AF_INET6) return ntohs(reinterpret_cast<const sockaddr_in6&>(address).sin6_port);
    return ntohs(reinterpret_cast<const sockaddr_in&>(address).sin_port);
}

static std::string HostOf(const sockaddr_storage& address) {
    char host[NI_MAXHOST] = "";
    getnameinfo(reinterpret_cast<const sockaddr*>(&address), sizeof address, host, sizeof host, nullptr, 0,
                NI_NUMERICHOST);
    return host;
}

static system_clock::time_point ArrivalOf(const msghdr& message) {
    const cmsghdr* header = CMSG_FIRSTHDR(&message);
    if (!header || header->cmsg_type != SCM_TIMESTAMP) return system_clock::now();
    timeval time;
    // Copied rather than cast, since CMSG_DATA need not be aligned for a timeval.
    std::memcpy(&time, CMSG_DATA(header), sizeof time);
    return system_clock::time_point(std::chrono::seconds(time.tv_sec) + std::chrono::microseconds(time.tv_usec));
}

AddressFamily UdpSocket::FamilyOf(std::string_view address) {
    return address.find(':') == address.npos ? AddressFamily::IPv4 : AddressFamily::IPv6;
}

bool UdpSocket::Bind(const std::string& address, uint16_t port) {
    Close();
    const AddressInfo local = ParseAddress(address, port);
    if (!local) return false;
    handle = socket(local->ai_family, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (handle < 0 || bind(handle, local->ai_addr, local->ai_addrlen) != 0) {
        Close();
        return false;
    }
    const int yes = 1;
    // Makes the kernel attach its receive time to datagrams. If this fails, Bind still succeeds,
    // and ArrivalOf falls back on the time of reading.
    setsockopt(handle, SOL_SOCKET, SO_TIMESTAMP, &yes, sizeof yes);
    sockaddr_storage bound{};
    socklen_t size = sizeof bound;
    // For port 0 the system has chosen the port, so only the socket itself knows the number.
    getsockname(handle, reinterpret_cast<sockaddr*>(&bound), &size);
    localPort = PortOf(bound);
    return true;
}

void UdpSocket::Close() {
    if (handle >= 0) close(handle);
    handle = -1;
    localPort = 0;
}

bool UdpSocket::Send(std::string_view bytes, const std::string& address, uint16_t port) {
    const AddressInfo target = ParseAddress(address, port);
    return target && sendto(handle, bytes.data(), bytes.size(), 0, target->ai_addr, target->ai_addrlen) >= 0;
}

std::optional<UdpSocket::Datagram> UdpSocket::Receive() {
    // 65536 bytes: a UDP length has 16 bits, so no datagram is cut off.
    char bytes[0x10000];
    alignas(cmsghdr) char control[CMSG_SPACE(sizeof(timeval))];
    sockaddr_storage sender{};
    iovec content{bytes, sizeof bytes};
    msghdr message{.msg_name = &sender,
                   .msg_namelen = sizeof sender,
                   .msg_iov = &content,
                   .msg_iovlen = 1,
                   .msg_control = control,
                   .msg_controllen = sizeof control};
    const ssize_t size = recvmsg(handle, &message, 0);
    // An empty queue ends up here at once, as do real errors; the caller can't tell them apart.
    if (size < 0) return std::nullopt;
    return Datagram{std::string(bytes, size), HostOf(sender), PortOf(sender), ArrivalOf(message)};
}

}  // namespace QZ::Net
