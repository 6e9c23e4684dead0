#pragma once

#include "dungeon/services/CodeAPI.h"
#include "dungeon/services/SocketData.h"
#include "service/Manager.h"

#include <optional>

namespace game {
class CharacterRecord;
class DungeonModel;
class ItemInstance;
class SpiritInstance;
}  // namespace game

namespace QZ::Lumox {

struct Player;

/// The requests for dungeon runs.
class LevelAPI : public CodeAPI {
public:
    using CodeAPI::CodeAPI;

    /// The contents of a dungeon run.
    struct Level {
        /// The scene.
        std::string levelToLoad;
        int32_t dungeonLevel = 0;
        Value character;
        List sockets;
        Table manifest;
    };

    /// The callback gets an empty level after a failure.
    void Get(int32_t characterId, int32_t dungeonGroupId, int32_t dungeonId, const List& characters,
             const Action<eResponseCode, const Level&>& callback);
    void Complete(int32_t characterId, int32_t dungeonGroupId, int32_t dungeonId, const Table& equipment,
                  const Table& spirits, const List& newSpirits, const List& newItems, int32_t xp, int32_t gold,
                  const CodeHandler& callback);
    void Fail(int32_t characterId, const List& newSpirits, const List& newItems, int32_t gold);
};

/// Requests the contents of a dungeon run from the server, and reports the end of the run.
class LevelManager : public Manager {
    MANAGER(LevelManager, Manager)
public:
    using Players = std::vector<std::shared_ptr<Player>>;
    using Items = std::vector<std::shared_ptr<game::ItemInstance>>;
    using Spirits = std::vector<std::shared_ptr<game::SpiritInstance>>;
    /// Gets the scene, the dungeon's level and the content. On failure these are "", 0 and null.
    using SocketInfoHandler = Action<const std::string&, int32_t, const std::shared_ptr<SocketDataSet>&>;

    // Each is about the current character.

    void GetSocketInfo(const game::DungeonModel& dungeon, const Players& players, const SocketInfoHandler& callback);
    /// Reports a completed run, with the tables of the character's equipment and spirits, and the loot.
    void Complete(const game::DungeonModel& dungeon, const Table& equipment, const Table& spirits,
                  const Spirits& newSpirits, const Items& newItems, int32_t xp, int32_t gold,
                  const Action<eResponseCode>& callback);
    void Fail(const Spirits& newSpirits, const Items& newItems, int32_t gold);

    static std::shared_ptr<SocketDataSet> ParseSocketData(const List& sockets, const Table& fullManifest);
    static SocketData::DropGroupData ParseDrops(const Value& result);

    void Initialize(const Config& config) override;

private:
    void AnswerCompletion(const Value& result, const Action<eResponseCode>& callback);
    static void TakeRecords(game::CharacterRecord& character, const Value& result);

    std::optional<LevelAPI> _api;
};

}  // namespace QZ::Lumox
