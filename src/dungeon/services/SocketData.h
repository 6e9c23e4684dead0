#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace QZ {
class BitStream;
}

namespace QZ::Lumox {

/// The contents that the server has chosen for one place of a level: the zone, its enemies and their loot. Players of a
/// party send it to each other, so the order of the fields in each Serialize must not change.
class SocketData {
public:
    /// Gold, a spirit or an item.
    struct DropData {
        int32_t ItemId = 0;
        int32_t Rarity = 0;
        int32_t SpiritId = 0;
        int32_t Gold = 0;
        int32_t ItemLevel = 0;
        std::vector<int32_t> AffixIds;

        void Serialize(BitStream& stream);
    };

    /// The drops of each player, keyed by the user id as text.
    struct DropGroupData {
        std::map<std::string, std::vector<DropData>> Drops;

        /// Empty for a player without drops.
        std::vector<DropData> GetDropsForPlayer(const std::string& playerId) const;
        void Serialize(BitStream& stream);
    };

    /// An enemy of a spawner.
    struct CharacterData {
        /// The index of the spawner's location.
        int32_t LocationIndex = 0;
        int32_t CharacterId = 0;
        DropGroupData DropGroup;
        int32_t XP = 0;

        std::vector<DropData> GetDropsForPlayer(const std::string& playerId) const {
            return DropGroup.GetDropsForPlayer(playerId);
        }
        /// Shares the experience and the drops among n enemies. Throws std::invalid_argument for n below 1.
        std::vector<CharacterData> SplitNWays(int n) const;
        void Serialize(BitStream& stream);
    };

    struct SpawnerData {
        int32_t SpawnerIndex = 0;
        std::vector<CharacterData> SpawnedCharacters;

        void Serialize(BitStream& stream);
    };

    /// A chest or another object with loot.
    struct LootableData {
        int32_t LootableIndex = 0;
        DropGroupData DropGroup;

        std::vector<DropData> GetDropsForPlayer(const std::string& playerId) const {
            return DropGroup.GetDropsForPlayer(playerId);
        }
        void Serialize(BitStream& stream);
    };

    float PositionX = 0;
    float PositionZ = 0;
    std::string SelectedZone;
    int32_t InteractionSetIndex = 0;
    std::string LayoutName;
    std::vector<std::string> Tags;
    std::vector<SpawnerData> Spawners;
    std::vector<LootableData> Lootables;

    void Serialize(BitStream& stream);
};

/// All places of the level that a dungeon run will load.
class SocketDataSet {
public:
    std::vector<SocketData> socketData;
    /// The server's id for the run.
    std::string HostInstanceId;

    void Serialize(BitStream& stream);
};

/// The set that the host of a real-time game sent; null without one. Levels fill their zones from it.
std::shared_ptr<SocketDataSet>& LumoxSocketData();

}  // namespace QZ::Lumox
