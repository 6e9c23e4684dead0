#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

#include <stdexcept>

namespace QZ::Net {

/// Why the server couldn't be reached or understood.
ENUM(NetworkFailure, None = 0, Unknown = -1, BadUrl = -1000, TimedOut = -1001, CannotConnectToHost = -1004,
     DNSLookupFailed = -1006, BadServerResponse = -1011, SecureConnectionFailed = -1200)

/// Thrown when an open connection breaks, stays silent for too long or brings what makes no sense.
class NetworkError : public std::runtime_error {
public:
    explicit NetworkError(const std::string& message, NetworkFailure failure = NetworkFailure::TimedOut)
        : std::runtime_error(message), failure(failure) {}

    const NetworkFailure failure;
};

}  // namespace QZ::Net
