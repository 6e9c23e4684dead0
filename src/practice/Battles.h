#pragma once

#include "practice/ApiRequest.h"
#include "practice/Battle.h"

#include <filesystem>
#include <memory>
#include <optional>

namespace practice {

/// The server's side of the live combat protocol. Each player can be in one battle, from a file in
/// answers/combat/battles/. Battle messages are sent with replies, so the battle waits, like on the real server, until
/// the client is ready, chooses a skill, or has played the last event.
class Battles {
public:
    explicit Battles(std::filesystem::path folder) : folder(std::move(folder)) {}

    /// Replaces "@battle" in a result with the start of that battle. Its "name" is the name of the file, and its other
    /// fields overwrite those of the file. If it has no "own" fighters, the player's formation fights. A "rival" is the
    /// uid of another player, whose formation fights on the other side.
    Table Begin(const Table& result, const ApiRequest& request, const Table& player, const Table& players);
    /// The result if the request is about a battle, otherwise empty.
    std::optional<Table> Answer(const ApiRequest& request, const Table& player);
    bool IsRunning(const std::string& uid, int id) const;

private:
    struct Fight {
        Table settings;
        Battle battle;
        /// True if the player must still get the rewards from the outcome.
        bool paysReward = true;
        /// The number of times that a player was ready or has chosen.
        int steps = 0;
    };
    /// A player's place in a running battle.
    struct Seat {
        std::shared_ptr<Fight> fight;
        int team = 0;
        /// The uid of the other player in a duel.
        std::string rival = {};
        /// What the player had of each currency when the battle began.
        Table balances = {};
        /// The fight's steps when the server has last begun to wait for the next one on behalf of this player.
        int lastStep = -1;
    };

    /// Returns the new messages for the player, and those for the rival.
    static Table Report(const Seat& seat);
    /// The same after a step. In a duel, the server chooses for players who don't take their turn.
    static Table ReportStep(Seat& seat);

    Value Read(const std::string& name) const;
    std::shared_ptr<Fight> Open(const Table& settings) const;
    /// Opens a battle of which only the id is known, because it was pushed from the terminal.
    void OpenById(const std::string& uid, int id);
    Table End(const Table& player);

    const std::filesystem::path folder;
    /// By the player's uid.
    std::map<std::string, Seat> seats;
};

}  // namespace practice
