#pragma once

#include "engine/base/Value.h"

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace practice {

using namespace engine;

/// The real-time games of the practice server, whatever transport their players use: it keeps the rosters, answers the
/// text commands and relays all else. Any thread may call it.
///
/// It shares no code with the client's transports, so that a fault there can't cancel itself out here.
class Rooms {
public:
    /// One packet without a signature: mask, player id if any, payload.
    struct Frame {
        uint8_t channel = 0;
        std::string bytes;
    };

    /// Takes "max_players", "attributes" and "private"; returns the game's id.
    int64_t Create(const Table& settings);
    /// The records of the public games whose attributes include the wanted ones.
    List Find(const Table& wanted) const;
    /// 0 if there is none.
    int64_t FindPrivate(const std::string& key) const;
    /// What a probe is told: the numbers of games and of players.
    Table GetStatus() const;

    /// Reserves a seat, and returns its connection id; none if the game is full or unknown.
    std::optional<uint32_t> Admit(int64_t gameId, const Table& playerAttributes);
    /// False unless the id is of a reserved seat that nobody has taken.
    bool Connect(uint32_t connId);
    void Receive(uint32_t connId, const Frame& frame);
    /// The frames that wait for a player.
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
        /// Those who have said hello; the first one hosts.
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
    /// Above the ids of computer-controlled players.
    uint32_t nextConnId = 101;
};

}  // namespace practice
