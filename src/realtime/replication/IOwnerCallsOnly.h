#pragma once

namespace QZ::Replication {

/// For components whose methods only the owner of their view may call. Without it, every player of the session may.
class IOwnerCallsOnly {
public:
    virtual ~IOwnerCallsOnly() = default;
};

}  // namespace QZ::Replication
