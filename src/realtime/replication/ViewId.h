#pragma once

#include "core/Names.h"

#include <compare>
#include <cstdint>
#include <string>

namespace QZ {
class BitStream;
}

namespace QZ::Replication {

/// The id by which all players of a session know a view. Without a session it stays {0, 0}.
struct ViewId {
    /// The owner's player id.
    uint32_t p = 0;
    /// The number among the owner's views; 24 bits of it travel.
    uint32_t n = 0;
    /// The view came with a level. Neither compared nor sent.
    bool s = false;

    void Serialize(BitStream& stream);
    std::string ToString() const;

    bool operator==(const ViewId& other) const { return p == other.p && n == other.n; }
    std::weak_ordering operator<=>(const ViewId& other) const { return p != other.p ? p <=> other.p : n <=> other.n; }
};

}  // namespace QZ::Replication

template <>
struct std::hash<QZ::Replication::ViewId> {
    size_t operator()(const QZ::Replication::ViewId& id) const { return id.p ^ id.n; }
};
