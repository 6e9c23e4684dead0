/*
 * Turns the tower's table rows into LayerInfos and hands them out by layer number. The static
 * reader ties OnUpdate to the table, and each update replaces the whole list.
 */
#include "features/campaigns/tower/InfiniteConfigInfo.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "gamedata/schema/Event.h"
#include "gamedata/templates/tables/Rows.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::InfiniteConfigInfo, &InfiniteConfigInfo::OnUpdate);

InfiniteConfigInfo& InfiniteConfigInfo::Instance() {
    static Global<InfiniteConfigInfo> instance;
    return *instance;
}

static InfiniteConfigInfo::LayerInfo ParseLayer(const VQ::DataCache::InfiniteChallenge& row, size_t index) {
    InfiniteConfigInfo::LayerInfo layer{.Gold = row.Gold(),
                                        .ModelName = GetString(row.ModelName()),
                                        .RecommendPower = row.RecommendPower(),
                                        .DropIcon = GetString(row.DropIcon())};

    const std::vector<std::string> enemies = GetParts(row.EmemyHeader());
    if (enemies.empty()) Debug::LogError("EmemyHeader is null layer={0}", index);
    for (const std::string& piece : enemies) {
        // A piece that isn't a number is skipped silently here, while the drops below log it.
        if (const auto id = ParseInt32(piece)) layer.EnemyHeaders.push_back(*id);
    }

    const std::vector<std::string> drops = GetParts(row.DropItem());
    if (drops.empty()) Debug::LogError("DropItem is null layer={0}", index);
    for (const std::string& piece : drops) {
        if (const auto id = ParseInt32(piece)) layer.DropItemIds.push_back(*id);
        else Debug::LogError("DropItemId error id={0}", piece);
    }
    return layer;
}

void InfiniteConfigInfo::OnUpdate(const VQ::DataCache::ConditionEvent& tables) {
    // Cleared before the check, so that tables without this section leave no old layers behind.
    LayerInfos.clear();
    if (!tables.Infinitechallenge()) return;
    // The size before the push is the row's index, so layer 1 appears in the log as layer=0.
    for (const auto* row : *tables.Infinitechallenge()) LayerInfos.push_back(ParseLayer(*row, LayerInfos.size()));
}

InfiniteConfigInfo::LayerInfo InfiniteConfigInfo::GetLayerInfo(int32_t layer) const {
    // Layer n is at index n - 1: of 120 rows, layer 120 is at 119, while 0 and 121 give an empty
    // LayerInfo.
    return layer >= 1 && layer <= std::ssize(LayerInfos) ? LayerInfos[layer - 1] : LayerInfo();
}

}  // namespace game
