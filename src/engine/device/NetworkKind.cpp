/*
 * Tells how the device reaches the internet by asking the system for its route, without sending
 * anything. GetNetworkKind() finds the local address that an outside connection would have, then
 * the card that owns this address, then the card's type in /sys. An answer set by PretendNetwork()
 * comes before all of this.
 */
#include "engine/device/NetworkKind.h"

#include "engine/base/Global.h"
#include "engine/base/system/Files.h"

#include <ifaddrs.h>
#include <memory>
#include <netdb.h>
#include <string>
#include <sys/socket.h>
#include <unistd.h>

namespace engine {

static Global<std::optional<NetworkKind>> pretended;

static std::string ToText(const sockaddr* address, socklen_t size) {
    char text[NI_MAXHOST] = "";
    // If this fails, the text stays "", which callers take as no address.
    getnameinfo(address, size, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
    return text;
}

/// The local address that a connection to another one would have; empty if there is no route. Nothing is sent.
static std::string FindWayTo(const char* otherAddress) {
    const addrinfo hints{.ai_flags = AI_NUMERICHOST, .ai_socktype = SOCK_DGRAM};
    addrinfo* other = nullptr;
    // AI_NUMERICHOST rules out a name lookup, which could wait for a server.
    if (getaddrinfo(otherAddress, "1", &hints, &other) != 0) return "";
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> release(other, freeaddrinfo);

    // Connecting a datagram socket sends no packet. It makes the kernel choose a route and a local
    // address, which getsockname() then reads. If no socket could be made, connect() fails on -1
    // and the result is "".
    const int probe = socket(other->ai_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    sockaddr_storage own{};
    socklen_t size = sizeof own;
    auto* address = reinterpret_cast<sockaddr*>(&own);
    const bool found =
        connect(probe, other->ai_addr, other->ai_addrlen) == 0 && getsockname(probe, address, &size) == 0;
    if (probe >= 0) close(probe);
    return found ? ToText(address, size) : "";
}

static std::string FindCard(const std::string& ownAddress) {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return "";
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> release(first, freeifaddrs);
    for (const ifaddrs* card = first; card; card = card->ifa_next) {
        // A card without an address has a null ifa_addr.
        const int family = card->ifa_addr ? card->ifa_addr->sa_family : AF_UNSPEC;
        if (family != AF_INET && family != AF_INET6) continue;
        const socklen_t size = family == AF_INET ? sizeof(sockaddr_in) : sizeof(sockaddr_in6);
        // Comparing the numeric text spares a comparison for each address family.
        if (ToText(card->ifa_addr, size) == ownAddress) return card->ifa_name;
    }
    return "";
}

NetworkKind GetNetworkKind() {
    // The first star reaches the optional inside the Global, the second its value.
    if (*pretended) return **pretended;
    // Addresses reserved for documentation, so they take the default route.
    for (const char* anywhere : {"192.0.2.1", "2001:db8::1"}) {
        const std::string ownAddress = FindWayTo(anywhere);
        // Without a route for IPv4, IPv6 is tried before the answer is None.
        if (ownAddress.empty()) continue;
        const auto card = ReadFile("/sys/class/net/" + FindCard(ownAddress) + "/uevent");
        // Mobile modems announce themselves as "wwan". A card that isn't found or can't be read
        // counts as Local, since a route does exist.
        return card && card->find("DEVTYPE=wwan") != card->npos ? NetworkKind::Carrier : NetworkKind::Local;
    }
    return NetworkKind::None;
}

void PretendNetwork(std::optional<NetworkKind> network) {
    *pretended = network;
}

}  // namespace engine
