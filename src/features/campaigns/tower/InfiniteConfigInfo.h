#pragma once

#include "core/Names.h"

#include <string>
#include <vector>

namespace VQ::DataCache {
struct ConditionEvent;
}

namespace game {

/// The tower's layers, from the tables.
class InfiniteConfigInfo {
public:
    struct LayerInfo {
        int32_t Gold = 0;
        std::string ModelName;
        /// Ids of hero info templates.
        std::vector<int32_t> EnemyHeaders;
        std::vector<int32_t> DropItemIds;
        int32_t RecommendPower = 0;
        /// Empty if there is none.
        std::string DropIcon;
    };

    static InfiniteConfigInfo& Instance();

    void OnUpdate(const VQ::DataCache::ConditionEvent& tables);
    /// The first layer is 1. Returns an empty LayerInfo for a layer that isn't in the tables.
    LayerInfo GetLayerInfo(int32_t layer) const;

private:
    std::vector<LayerInfo> LayerInfos;
};

}  // namespace game
