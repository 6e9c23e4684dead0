#pragma once

#include "gamedata/templates/tables/TemplateIndex.h"

#include <cstdint>
#include <string>
#include <vector>

namespace VQ::DataCache {
struct ConditionGuide;
}

namespace game {

struct PreviewItem {
    int32_t id = 0;
    std::string type;
    int32_t num = 1;
};

/// The possible prizes of a lottery.
struct PreviewTemplate {
    int32_t id = 0;
    std::vector<PreviewItem> items;
};

class PreviewTemplateManager {
public:
    static PreviewTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionGuide& tables);

    /// Null, with a warning, when there is none.
    std::shared_ptr<const PreviewTemplate> GetPreview(int32_t id) const;

private:
    TemplateIndex<int32_t, PreviewTemplate> previews;
};

}  // namespace game
