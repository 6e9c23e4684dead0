#pragma once

#include <string_view>

namespace QZ::Replication {

/// For components whose methods only the owner of their view may call. Without it, every player of the session may.
class IOwnerCallsOnly {
public:
    virtual ~IOwnerCallsOnly() = default;
    /// For single methods that are an exception.
    virtual bool IsOpenToAll(std::string_view /*method*/) const { return false; }
};

}  // namespace QZ::Replication
