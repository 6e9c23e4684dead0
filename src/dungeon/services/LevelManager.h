#pragma once

#include "dungeon/services/SocketData.h"
#include "service/LumoxAPI.h"
#include "service/Manager.h"

#include <optional>

namespace game {
class DungeonModel;
class ItemInstance;
class SpiritInstance;
}  // namespace game

namespace QZ::Lumox {

struct Player;

/// The requests for dungeon runs.
class LevelAPI : public LumoxAPI {
public:
    using LumoxAPI::LumoxAPI;

    /// What a dungeon run will contain.
    struct Level {
        std::string levelToLoad;
        int32_t dungeonLevel = 0;
        Value character;
        List sockets;
        Table manifest;
    };

    /// The callback gets an error, "" on success.
    void Get(int32_t characterId, int32_t dungeonGroupId, int32_t dungeonId, const List& characters,
             const Action<std::string, const Level&>& callback);
    void Complete(int32_t characterId, int32_t dungeonGroupId, int32_t dungeonId, const Table& equipment,
                  const Table& spirits, const List& newSpirits, const List& newItems, int32_t xp, int32_t gold,
                  const Action<eResponseCode, const Value&>& callback);
    void Fail(int32_t characterId, const List& newSpirits, const List& newItems, int32_t gold);
};

/// Asks the server what a dungeon run will contain, and reports how the run has ended.
class LevelManager : public Manager {
    MANAGER(LevelManager, Manager)
public:
    using Items = std::vector<std::shared_ptr<game::ItemInstance>>;
    using Spirits = std::vector<std::shared_ptr<game::SpiritInstance>>;
    /// Gets the scene, the dungeon's level and the content. On failure these are "", 0 and null.
    using SocketInfoHandler = Action<std::string, int32_t, std::shared_ptr<SocketDataSet>>;

    void GetSocketInfo(const game::DungeonModel& dungeon, const std::vector<Player>& players,
                       const SocketInfoHandler& callback);
    /// Takes the tables of the current character's equipment and spirits.
    void Complete(const game::DungeonModel& dungeon, const Table& equipment, const Table& spirits,
                  const Spirits& newSpirits, const Items& newItems, int32_t xp, int32_t gold,
                  const Action<eResponseCode>& callback);
    void Fail(const game::DungeonModel& dungeon, const Spirits& newSpirits, const Items& newItems, int32_t gold);

    static std::shared_ptr<SocketDataSet> ParseSocketData(const List& sockets, const Table& fullManifest);
    static SocketData::DropGroupData ParseDrops(const Value& result);

    void Initialize(const Config& config) override;

private:
    std::optional<LevelAPI> _api;
};

}  // namespace QZ::Lumox
