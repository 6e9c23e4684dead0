/*
 * Wraps one getaddrinfo query for stream sockets: the list it allocates is freed with its owner,
 * and a failure becomes an exception with the system's text.
 */
#include "service/net/SystemAddresses.h"

#include "engine/base/text/Numbers.h"

#include <stdexcept>

namespace QZ::Net {

SystemAddresses GetSystemAddresses(const std::string& host, int port, int flags) {
    const addrinfo wanted{.ai_flags = flags | AI_NUMERICSERV, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    const int error = getaddrinfo(host.c_str(), ToText(port).c_str(), &wanted, &found);
    if (error != 0) throw std::runtime_error(gai_strerror(error));
    return {found, freeaddrinfo};
}

}  // namespace QZ::Net
