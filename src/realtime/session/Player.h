#pragma once

#include "service/Id.h"

namespace QZ::Lumox {

/// One player of a real-time session.
struct Player {
    Player(Id userId, uint32_t playerId) : UserId(userId), PlayerId(playerId) {}
    /// From a record of the roster.
    explicit Player(const Value& record);

    /// Takes the record's attributes in place of the present ones, if it has any.
    void Update(const Value& record);

    bool IsHost() const { return Index == 0; }
    std::string ToString() const;

    Id UserId;
    /// The player's address within the session.
    uint32_t PlayerId = 0;
    Table Attributes;
    /// The position in the roster.
    int32_t Index = 0;
};

}  // namespace QZ::Lumox
