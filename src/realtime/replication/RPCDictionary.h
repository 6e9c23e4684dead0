#pragma once

#include "realtime/replication/RpcArgument.h"

#include <map>
#include <memory>

namespace QZ::Replication {

/// Up to 127 named values in one argument of a remote call. Copies share the entries.
class RPCDictionary {
public:
    using Entries = std::map<std::string, RpcArgument>;

    RPCDictionary() : RPCDictionary(Entries()) {}
    explicit RPCDictionary(Entries entries) : RPCDictionary(std::make_shared<Entries>(std::move(entries))) {}
    /// Adopts the map, which mustn't be null: both see each other's changes.
    explicit RPCDictionary(std::shared_ptr<Entries> entries) : dictionary(std::move(entries)) {}

    Entries& UnderlyingDictionary() const { return *dictionary; }
    /// Throws std::out_of_range for a missing key.
    const RpcArgument& operator[](const std::string& key) const { return dictionary->at(key); }
    void Set(const std::string& key, RpcArgument value) { (*dictionary)[key] = std::move(value); }

    void Serialize(BitStream& stream);

private:
    std::shared_ptr<Entries> dictionary;
};

}  // namespace QZ::Replication
