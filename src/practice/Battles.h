#pragma once

#include "practice/Battle.h"
#include "practice/Request.h"

#include <filesystem>
#include <optional>

namespace practice {

/// The server's side of the live combat protocol. Each player can be in one battle, from a file in
/// answers/combat/battles/.
/// Battle messages are sent with replies, so the battle waits, like on the real server, until the client is ready,
/// chooses a skill, or has played the last event.
class Battles {
public:
    explicit Battles(std::filesystem::path folder) : folder(std::move(folder)) {}

    /// Replaces "@battle" in a result with the start of that battle. Its "name" is the name of the file, and its other
    /// fields overwrite those of the file. If it has no "own" fighters, the player's formation fights.
    Table Begin(const Table& result, const Request& request, const Table& player);
    /// The result if the request is about a battle, otherwise empty.
    std::optional<Table> Answer(const Request& request, const Table& player);
    bool IsRunning(const std::string& uid, int id) const;

private:
    struct Fight {
        Table settings;
        Battle battle;
        /// True if the player must still get the rewards from the outcome.
        bool paysReward = true;
    };

    Value Read(const std::string& name) const;
    /// Opens a battle of which only the id is known, because it was pushed from the terminal.
    void OpenById(const std::string& uid, int id);
    Fight& Open(const std::string& uid, const Table& file);
    Table End(const Table& player);

    const std::filesystem::path folder;
    /// The running battles by the player's uid.
    std::map<std::string, Fight> fights;
};

}  // namespace practice
