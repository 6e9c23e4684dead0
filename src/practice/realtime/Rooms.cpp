/*
 * Keeps the rooms of running games and passes frames between their players. Admit reserves a seat
 * in a room, Connect marks it as used, and the "hello" command puts the player on the roster,
 * after which Receive relays the player's frames. Everything for a player waits in the queue of
 * the seat until TakeOutgoing fetches it. The methods that clients' threads call take the lock,
 * and the helpers below them, such as CountSeats, Obey and Tell, rely on it being held.
 */
#include "practice/realtime/Rooms.h"

#include "core/bytes/Buffer.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"

#include <algorithm>

namespace practice {

using namespace QZ;

// These bits of a frame's first byte tell who it is for. With neither of them, it is a command to
// the host.
static constexpr uint8_t kToPlayer = 0x40;
static constexpr uint8_t kToAll = 0x80;

/// Copies a table, since its entries would be shared with the callers, which run on other threads.
static Table Copy(const Table& table) {
    // The way through JSON text builds new tables that share nothing with the old ones. A table
    // that can't be written becomes an empty one.
    return Dot::Object("", JSON::Parse(JSON::Stringify(table).value_or("{}")));
}

// Without max_players the limit is 0, and Admit then refuses everyone.
int64_t Rooms::Create(const Table& settings) {
    const std::lock_guard guard(lock);
    rooms[nextGameId] = {Dot::Integer("max_players", settings, 0), Copy(Dot::Object("attributes", settings)),
                         settings["private"].ToText()};
    return nextGameId++;
}

List Rooms::Find(const Table& wanted) const {
    const std::lock_guard guard(lock);
    List found;
    for (const auto& entry : rooms) {
        const Room& room = entry.second;
        const auto fits = [&](const Table::Entry& wish) { return room.attributes[wish.name] == wish.value; };
        // Rooms with a private key are left out, and an empty wish list fits all others. Full
        // rooms are listed too.
        if (!room.privateKey.empty() || !std::ranges::all_of(wanted, fits)) continue;
        found.Add(Table{{"id", entry.first},
                        {"player_count", CountSeats(entry.first)},
                        {"max_players", room.maxPlayers},
                        {"attributes", Copy(room.attributes)}});
    }
    return found;
}

int64_t Rooms::FindPrivate(const std::string& key) const {
    const std::lock_guard guard(lock);
    for (const auto& [id, room] : rooms) {
        // Public rooms have an empty key, so an empty search must not match, or it would find one
        // of them.
        if (!key.empty() && room.privateKey == key) return id;
    }
    return 0;
}

Table Rooms::GetStatus() const {
    const std::lock_guard guard(lock);
    return {{"g", rooms.size()}, {"p", seats.size()}};
}

int32_t Rooms::CountSeats(int64_t gameId) const {
    return static_cast<int32_t>(std::ranges::count(seats | std::views::values, gameId, &Seat::gameId));
}

std::optional<uint32_t> Rooms::Admit(int64_t gameId, const Table& playerAttributes) {
    const std::lock_guard guard(lock);
    const auto room = rooms.find(gameId);
    // Seats count from admission, not from connection, so players who are still connecting can't
    // overfill the room.
    if (room == rooms.end() || CountSeats(gameId) >= room->second.maxPlayers) return std::nullopt;
    seats[nextConnId] = {gameId, Copy(playerAttributes)};
    return nextConnId++;
}

bool Rooms::Connect(uint32_t connId) {
    const std::lock_guard guard(lock);
    const auto seat = seats.find(connId);
    // Each seat can be connected once, so a second connection with the same id is refused.
    if (seat == seats.end() || seat->second.isConnected) return false;
    seat->second.isConnected = true;
    return true;
}

std::vector<Rooms::Frame> Rooms::TakeOutgoing(uint32_t connId) {
    const std::lock_guard guard(lock);
    const auto seat = seats.find(connId);
    return seat == seats.end() ? std::vector<Frame>() : std::exchange(seat->second.outgoing, {});
}

void Rooms::Leave(uint32_t connId) {
    const std::lock_guard guard(lock);
    const auto seat = seats.extract(connId);
    if (!seat) return;
    const int64_t gameId = seat.mapped().gameId;
    // The seat is gone already, so the id must leave the roster before the others are told:
    // SendRoster looks up a seat for each id on it.
    Remove(rooms.at(gameId), connId);
    if (CountSeats(gameId) == 0) rooms.erase(gameId);
}

void Rooms::Receive(uint32_t connId, const Frame& frame) {
    const std::lock_guard guard(lock);
    const auto seat = seats.find(connId);
    if (seat == seats.end() || frame.bytes.empty()) return;
    Room& room = rooms.at(seat->second.gameId);

    const uint8_t mask = frame.bytes[0];
    // A frame to one player has four more bytes with the target's id: 0x40, 7, 0, 0, 0 and "hi"
    // sends "hi" to player 7. A frame to all has its payload right after the first byte.
    const size_t headerSize = mask & kToPlayer ? 5 : 1;
    if (frame.bytes.size() < headerSize) return;
    const std::string payload = frame.bytes.substr(headerSize);
    if (!(mask & (kToPlayer | kToAll))) {
        if (frame.channel <= 1) Guarded("a command to the practice host", [&] { Obey(room, connId, payload); });
        return;
    }

    // Players who haven't said "hello", or who were kicked, can't send to others.
    if (!std::ranges::count(room.roster, connId)) return;
    const uint32_t target = mask & kToPlayer ? Buffer(frame.bytes.substr(1, 4), false).ReadUInt32LE() : 0;
    // The receiver gets the sender's id where the target's id was, so a frame from 3 to 7 arrives
    // with 3 in its header.
    Buffer header(5);
    header.WriteByte(kToPlayer);
    header.WriteUInt32LE(connId);
    // Even a single target is looked up on the roster, so a frame can't reach a player in another
    // room.
    for (const uint32_t player : room.roster) {
        const bool isMeant = mask & kToPlayer ? player == target : player != connId;
        if (isMeant)
            seats.at(player).outgoing.push_back({frame.channel, std::string(header.ToArraySegment()) + payload});
    }
}

void Rooms::Obey(Room& room, uint32_t connId, const std::string& text) {
    // Only the first colon separates the command, as the JSON after it can contain more.
    const size_t colon = text.find(':');
    const std::string command = text.substr(0, colon);
    const Value payload = colon == text.npos ? Value() : JSON::Parse(text.substr(colon + 1));
    // The host is whoever has been on the roster longest. When the host leaves, the next player
    // takes over.
    const bool isHost = !room.roster.empty() && room.roster.front() == connId;

    if (command == "hello") {
        Greet(room, connId);
    } else if (command == "playerattributes") {
        Dot::DeepCopy(Dot::Object("", payload), seats.at(connId).attributes);
        SendRoster(room);
    } else if (isHost && (command == "start" || command == "end")) {
        Tell(room.roster, command);
    } else if (isHost && command == "attributes") {
        // Attributes that aren't named keep their values, but everyone is sent the full set.
        for (const auto& [name, value] : Dot::Object("", payload)) room.attributes.Set(name, value);
        Tell(room.roster, "attributes", room.attributes);
    } else if (isHost && command == "kick") {
        const uint32_t kicked = Dot::UInteger("", payload, 0);
        // The check is needed because Tell throws for an id without a seat. The seat itself stays
        // until Leave, so the message can still be fetched.
        if (std::ranges::count(room.roster, kicked)) Tell({kicked}, "kick");
        Remove(room, kicked);
    }
}

void Rooms::Greet(Room& room, uint32_t connId) {
    // A second "hello" is ignored, so an id is on the roster only once.
    if (std::ranges::count(room.roster, connId)) return;
    room.roster.push_back(connId);
    if (!room.privateKey.empty()) Tell({connId}, "private", room.privateKey);
    Tell({connId}, "attributes", room.attributes);
    SendRoster(room);
}

void Rooms::Remove(Room& room, uint32_t connId) {
    // Nothing is sent if the id wasn't on the roster, such as when a kicked player leaves.
    if (std::erase(room.roster, connId) > 0) SendRoster(room);
}

void Rooms::SendRoster(const Room& room) {
    List records;
    // Several clients may play the same character, so the connection id is used as the user id.
    for (const uint32_t id : room.roster)
        records.Add(Table{{"uid", id}, {"id", id}, {"attributes", seats.at(id).attributes}});
    Tell(room.roster, "roster", records);
}

void Rooms::Tell(const std::vector<uint32_t>& players, const std::string& command, const Value& payload) {
    const std::string text = payload ? command + ":" + JSON::Stringify(payload).value() : command;
    // The zero byte in front has neither target bit, which marks the text as coming from the host
    // and not from a player.
    for (const uint32_t player : players) seats.at(player).outgoing.push_back({0, '\0' + text});
}

}  // namespace practice
