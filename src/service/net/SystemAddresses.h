#pragma once

#include "core/Names.h"

#include <memory>
#include <netdb.h>
#include <string>

namespace QZ::Net {

using SystemAddresses = std::unique_ptr<addrinfo, void (*)(addrinfo*)>;

/// Asks the system where a host is; with AI_NUMERICHOST only for the meaning of an address in its text form. Throws
/// std::runtime_error when there is no answer.
SystemAddresses GetSystemAddresses(const std::string& host, int port, int flags);

}  // namespace QZ::Net
