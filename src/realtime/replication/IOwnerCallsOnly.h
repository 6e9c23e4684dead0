#pragma once

#include <string_view>

namespace QZ::Replication {

/// For components whose methods only those may call who act for the owner of their view (Manager::MayCallerActFor).
/// Without it, every player of the session may.
class IOwnerCallsOnly {
public:
    virtual ~IOwnerCallsOnly() = default;
    /// For single methods that are an exception.
    virtual bool IsOpenToAll(std::string_view /*method*/) const { return false; }
};

}  // namespace QZ::Replication
