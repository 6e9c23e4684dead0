#pragma once

#include "engine/base/Enum.h"
#include "gamedata/templates/tables/TemplateList.h"

#include <array>

namespace VQ::DataCache {
struct ConditionMiners;
}

namespace game {

/// Where a miner wears something.
ENUM(PartitionType, Face, Hat, Body, Weapon, Pendant_1, Pendant_2)

/// Something that a miner wears. Ids are unique within a type only.
struct MinerPartitionTemplate {
    PartitionType Type = PartitionType::Face;
    int32_t PartitionId = 0;
    std::string PartitionAsset;
};

struct MineRoadInfoTemplate {
    /// The player's level in the mine.
    int32_t Level = 0;
    /// How many miners find room on each road.
    std::array<int32_t, 3> RoadInfo{};
};

/// The parts of the miners' looks, and the positions in the mine. Roads and positions count from 0.
class MinersTemplateManager {
public:
    static MinersTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionMiners& tables);

    /// Null when there is none.
    std::shared_ptr<const MinerPartitionTemplate> GetMinerPartition(PartitionType type, int32_t id) const;

    // The level at which a road or one of its positions opens, or 0 if it never does.
    int32_t GetRoadOpenLevel(int32_t road) const { return GetPosOpenLevel(road, 0); }
    int32_t GetPosOpenLevel(int32_t road, int32_t position) const;
    // How many positions are open at a level, on a road or on all.
    int32_t GetRoadPosCountByLevel(int32_t road, int32_t level) const;
    int32_t GetVaildPosCount(int32_t level) const;

private:
    TemplateList<MinerPartitionTemplate> partitions;
    TemplateList<MineRoadInfoTemplate> roads;
};

}  // namespace game
