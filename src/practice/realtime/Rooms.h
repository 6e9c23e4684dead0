#pragma once

#include "engine/base/Value.h"

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace practice {

using namespace engine;

/// Manages the rooms of real-time games for all transports. Stores rosters, answers text commands, and relays the rest.
/// Thread-safe.
///
/// Shares no code with the client's transports, since the same fault on both sides would go unnoticed.
class Rooms {
public:
    /// An unsigned packet: the mask, the player id if there is one, and the payload.
    struct Frame {
        uint8_t channel = 0;
        std::string bytes;
    };

    /// Uses "max_players", "attributes" and "private" of the settings. Returns the game's id.
    int64_t Create(const Table& settings);
    /// Returns the records of public games that have all of these attributes.
    List Find(const Table& wanted) const;
    /// 0 if there is none.
    int64_t FindPrivate(const std::string& key) const;
    /// Returns the numbers of games and players, for probes.
    Table GetStatus() const;

    /// Reserves a seat and returns its connection id; empty if the game is full or doesn't exist.
    std::optional<uint32_t> Admit(int64_t gameId, const Table& playerAttributes);
    /// Returns false if there is no reserved seat with this id, or if it is already taken.
    bool Connect(uint32_t connId);
    void Receive(uint32_t connId, const Frame& frame);
    /// Returns and removes the frames for a player.
    std::vector<Frame> TakeOutgoing(uint32_t connId);
    void Leave(uint32_t connId);

private:
    struct Seat {
        int64_t gameId = 0;
        Table attributes;
        bool isConnected = false;
        std::vector<Frame> outgoing = {};
    };
    struct Room {
        int32_t maxPlayers = 0;
        Table attributes;
        std::string privateKey;
        /// The players that have sent a hello. The first is the host.
        std::vector<uint32_t> roster = {};
    };

    int32_t CountSeats(int64_t gameId) const;
    void Obey(Room& room, uint32_t connId, const std::string& text);
    void Greet(Room& room, uint32_t connId);
    void Remove(Room& room, uint32_t connId);
    void SendRoster(const Room& room);
    void Tell(const std::vector<uint32_t>& players, const std::string& command, const Value& payload = {});

    mutable std::mutex lock;
    std::map<int64_t, Room> rooms;
    std::map<uint32_t, Seat> seats;
    int64_t nextGameId = 1;
    /// Starts above the ids of computer-controlled players.
    uint32_t nextConnId = 101;
};

}  // namespace practice
