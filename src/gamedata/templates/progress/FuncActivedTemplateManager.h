#pragma once

#include "gamedata/templates/tables/TemplateIndex.h"

#include <cstdint>
#include <string>

namespace VQ::DataCache {
struct ConditionGuide;
}

namespace game {

/// A function of the game that is announced before the player's level opens it.
struct FuncActivedTemplate {
    int32_t id = 0;
    std::string name;
    /// The player's level that opens it.
    int32_t level = 0;
    std::string dialogue;
    std::string describe;
};

class FuncActivedTemplateManager {
public:
    static FuncActivedTemplateManager& Instance();

    void InitFuncActivedData(const VQ::DataCache::ConditionGuide& tables);

    const TemplateIndex<int32_t, FuncActivedTemplate>& FuncActivedDataDic() const { return notices; }

private:
    TemplateIndex<int32_t, FuncActivedTemplate> notices;
};

}  // namespace game
