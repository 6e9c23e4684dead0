#pragma once

#include "core/bytes/Buffer.h"
#include "realtime/replication/RpcArgument.h"

namespace QZ::Replication {

/// One message of replication. A packet holds whole commands back to back.
struct Command {
    enum class Kind : uint8_t { ViewUpdate = 0, Rpc = 1, ViewRpc = 2 };

    /// Throws for what can't be encoded or decoded.
    void Serialize(BitStream& stream);

    Kind kind = Kind::Rpc;
    /// A view update sends only the number: its owner is the sender.
    ViewId view = {};

    // Calls.
    std::string name = {};
    /// The first of the view numbers that the call may give out.
    uint32_t nextId = 0;
    RpcArguments arguments = {};

    /// View updates.
    std::string state = {};
};

}  // namespace QZ::Replication
