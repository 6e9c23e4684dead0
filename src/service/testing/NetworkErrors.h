#pragma once

#include <gmock/gmock.h>

namespace QZ::Lumox {

/// Matches the log lines of a request that didn't reach the server, or that came back with another status than 200.
inline auto IsNetworkError() {
    using testing::StartsWith;
    return testing::AnyOf(StartsWith("Failed to connect to "), StartsWith("ssl connect failed "),
                          StartsWith("http error: "), StartsWith("Url: "), StartsWith("Error Header: "),
                          "No response headers");
}

}  // namespace QZ::Lumox
