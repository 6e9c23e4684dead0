#pragma once

#include "engine/base/Enum.h"

#include <optional>

namespace engine {

/// How the device reaches the internet: not at all, over a phone company's network, or over a local one.
ENUM(NetworkKind, None, Carrier, Local)

/// The network that the system uses at this moment.
NetworkKind GetNetworkKind();

/// Stands in for the system's answer until nothing is given: for tests, and for a game server on this machine.
void PretendNetwork(std::optional<NetworkKind> network);

}  // namespace engine
