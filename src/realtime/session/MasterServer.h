#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// A game that a master server lists.
struct MasterServerGame {
    explicit MasterServerGame(const Value& record);
    std::string ToString() const;

    int64_t Id = 0;
    int32_t PlayerCount = 0;
    int32_t MaxPlayers = 0;
    Table Attributes;
};

/// A server that finds and makes games.
struct MasterServer {
    explicit MasterServer(const Value& record);

    bool Down() const { return Ping < 0; }
    /// Negative if this server is the better one: up before down, then by ping.
    int CompareTo(const MasterServer& other) const;
    bool operator==(const MasterServer& other) const { return EndPoint == other.EndPoint; }
    std::string ToString() const;

    std::string EndPoint;
    /// Lets the client in. Never log it.
    std::string Token;
    std::string Name;
    std::string Hostname;
    int32_t PingPort = 0;

    /// In milliseconds: 0 until probed, -1 if the server didn't answer.
    int32_t Ping = 0;
    int32_t GameCount = 0;
    int32_t PlayerCount = 0;
    /// The result of the last ListGames.
    std::vector<MasterServerGame> Games;
};

/// Shared, since requests that are under way outlast a refresh of the list.
using MasterServerPtr = std::shared_ptr<MasterServer>;

}  // namespace QZ::Lumox
