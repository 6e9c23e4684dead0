/*
 * Turns the miners' tables into two lists, one of body parts and one of room per road and level,
 * and answers questions by walking through them. InitFromDataCache fills both lists and the
 * getters only read them. Until it has run, lookups find nothing and give null or 0.
 */
#include "gamedata/templates/economy/MinersTemplateManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "gamedata/schema/Miners.h"
#include "gamedata/templates/tables/TableReader.h"

#include <algorithm>
#include <numeric>

namespace game {

using namespace QZ;

static const TableReader reader(Reader::MinersTemplateManager, &MinersTemplateManager::InitFromDataCache);

static std::optional<MinerPartitionTemplate> ParseMinerPartition(const VQ::DataCache::MinerPartition& row) {
    const std::string name = GetString(row.PartitionName());
    const auto type = ParseEnum<PartitionType>(name);
    if (!type) {
        // An unknown name must not fall back to a default type, or the row would pass for a Face.
        Debug::LogError("ParseMinerPartition: unknown body part \"{0}\", so the row is left out", name);
        return std::nullopt;
    }
    return MinerPartitionTemplate{
        .Type = *type, .PartitionId = row.PartitionId(), .PartitionAsset = GetString(row.PartitionAsset())};
}

static MineRoadInfoTemplate ParseMineRoadInfo(const VQ::DataCache::MineRoadInfo& row) {
    return {.Level = row.Level(), .RoadInfo = {row.RoadInfo0(), row.RoadInfo1(), row.RoadInfo2()}};
}

MinersTemplateManager& MinersTemplateManager::Instance() {
    static Global<MinersTemplateManager> manager;
    return *manager;
}

void MinersTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionMiners& tables) {
    partitions.Read(tables.MinerPartition(), ParseMinerPartition);
    roads.Read(tables.MineRoadInfo(), ParseMineRoadInfo);
}

std::shared_ptr<const MinerPartitionTemplate> MinersTemplateManager::GetMinerPartition(PartitionType type,
                                                                                       int32_t id) const {
    // Both must match, since a hat and a pendant may share an id.
    return partitions.FindFirst([&](const auto& row) { return row.Type == type && row.PartitionId == id; });
}

int32_t MinersTemplateManager::GetPosOpenLevel(int32_t road, int32_t position) const {
    // Positions count from 0, so room for 2 opens positions 0 and 1. The first matching row wins,
    // so rows must come in rising order of level. A road outside 0 to 2 makes at() throw as soon
    // as there is a row.
    const auto opening = roads.FindFirst([&](const auto& row) { return row.RoadInfo.at(road) > position; });
    return opening ? opening->Level : 0;
}

int32_t MinersTemplateManager::GetRoadPosCountByLevel(int32_t road, int32_t level) const {
    // The level must match exactly: one between two rows gives 0, not the room of the lower row.
    const auto found = roads.FindFirst([&](const auto& row) { return row.Level == level; });
    return found ? found->RoadInfo.at(road) : 0;
}

int32_t MinersTemplateManager::GetVaildPosCount(int32_t level) const {
    int64_t count = 0;
    for (const auto& row : roads.GetAll()) {
        // Rows that share a level are added up here. The 64-bit start value keeps the sum from
        // overflowing before it is clamped.
        if (row->Level == level) count = std::accumulate(row->RoadInfo.begin(), row->RoadInfo.end(), count);
    }
    return static_cast<int32_t>(std::clamp<int64_t>(count, 0, INT32_MAX));
}

}  // namespace game
