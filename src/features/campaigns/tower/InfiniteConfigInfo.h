#pragma once

#include "core/Names.h"

#include <string>
#include <vector>

namespace VQ::DataCache {
struct ConditionEvent;
}

namespace game {

/// What the tables say about the layers of the tower.
class InfiniteConfigInfo {
public:
    struct LayerInfo {
        int32_t Gold = 0;
        std::string ModelName;
        /// Ids of hero info templates.
        std::vector<int32_t> EnemyHeaders;
        std::vector<int32_t> DropItemIds;
        int32_t RecommendPower = 0;
        /// Empty for none.
        std::string DropIcon;
    };

    static InfiniteConfigInfo& Instance();

    void OnUpdate(const VQ::DataCache::ConditionEvent& tables);
    /// Layers count from 1. One that the table lacks is empty.
    LayerInfo GetLayerInfo(int32_t layer) const;

private:
    std::vector<LayerInfo> LayerInfos;
};

}  // namespace game
