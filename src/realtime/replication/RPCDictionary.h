#pragma once

#include "realtime/replication/RpcArgument.h"

#include <map>

namespace QZ::Replication {

/// Up to 127 named values in one argument of a remote call.
class RPCDictionary {
public:
    using Entries = std::map<std::string, RpcArgument>;

    RPCDictionary() = default;
    explicit RPCDictionary(Entries entries) : dictionary(std::move(entries)) {}

    Entries& UnderlyingDictionary() { return dictionary; }
    const Entries& UnderlyingDictionary() const { return dictionary; }
    /// Throws std::out_of_range for a missing key.
    const RpcArgument& operator[](const std::string& key) const { return dictionary.at(key); }
    void Set(const std::string& key, RpcArgument value) { dictionary[key] = std::move(value); }

    void Serialize(BitStream& stream);

private:
    Entries dictionary;
};

}  // namespace QZ::Replication
