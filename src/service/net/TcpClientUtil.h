#pragma once

#include "core/Names.h"

/// Which kinds of addresses the system can reach. Nothing uses it yet.
namespace QZ::Net::TcpClientUtil {

constexpr bool OSSupportsIPv4() {
    return true;
}
constexpr bool OSSupportsIPv6() {
    return true;
}

}  // namespace QZ::Net::TcpClientUtil
