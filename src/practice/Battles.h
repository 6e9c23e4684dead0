#pragma once

#include "practice/Battle.h"
#include "practice/Request.h"

#include <filesystem>
#include <optional>

namespace practice {

/// The server's side of the live combat protocol. One battle runs at a time, from a file in answers/combat/battles/.
/// Its messages come along with the replies, so it waits where the real server would: for the client's readiness, for
/// each choice of a skill, and for the word that the last event has been played.
class Battles {
public:
    explicit Battles(std::filesystem::path folder) : folder(std::move(folder)) {}

    /// Replaces the "@battle" of a result with the start of that battle. Its "name" is the file's; whatever else it
    /// holds replaces the file's values. Without "own" fighters, the player's formation fights.
    Table Begin(const Table& result, const Request& request, const Table& player);
    /// The result of a request about a battle; none for any other request.
    std::optional<Table> Answer(const Request& request, const Table& player);
    bool IsRunning(int id) const;

private:
    Value Read(const std::string& name) const;
    /// For a battle that was pushed by hand, which only its id names.
    void OpenById(int id);
    void Open(const Table& file);
    Table MakeTransition() const;
    Table End(const Table& player, bool isWon);

    const std::filesystem::path folder;
    Table settings;
    /// What the outcome shows as rewards is still to be given to the player.
    bool paysReward = false;
    std::optional<Battle> battle;
};

}  // namespace practice
