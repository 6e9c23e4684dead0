#pragma once

#include "gamedata/templates/tables/TemplateIndex.h"

#include <array>

namespace VQ::DataCache {
struct ConditionCombat;
}

namespace game {

/// The numbers in a skill's description.
struct ImpactTemplate {
    int32_t ImpactId = 0;
    int32_t LogicId = 0;
    /// At the skill's first level.
    std::array<float, 5> Param{};
    /// What each further level adds.
    std::array<float, 5> Upgrade{};
};

class ImpactTemplateManager {
public:
    static ImpactTemplateManager& Instance();

    void InitTemplateFromCache(const VQ::DataCache::ConditionCombat& tables);

    /// Null, with a warning, when there is none.
    std::shared_ptr<const ImpactTemplate> GetTemplate(int32_t id) const;

private:
    TemplateIndex<int32_t, ImpactTemplate> impacts;
};

}  // namespace game
