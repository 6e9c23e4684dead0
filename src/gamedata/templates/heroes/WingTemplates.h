#pragma once

#include "gamedata/templates/economy/DropData.h"
#include "gamedata/templates/heroes/CombatAttributes.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game {

/// A level of a pair of wings, with an id of its own.
struct WingInfo {
    int32_t WingId = 0;
    /// How it looks: a WingModelInfo.
    int32_t ModelId = 0;
    CombatAttributes Attributes;
    /// The items that a training takes.
    int32_t LevelUpNeedID = 0;
    int32_t LevelUpNeedNum = 0;
    int32_t WingLevel = 0;
    int32_t LevelUpNeedExp = 0;
    /// 0 at the top.
    int32_t NextLevelId = 0;
};

struct WingModelInfo {
    int32_t Id = 0;
    std::string Model;
    std::string Icon;
    std::string Name;
    std::vector<DropData> DropDatas;
};

}  // namespace game
