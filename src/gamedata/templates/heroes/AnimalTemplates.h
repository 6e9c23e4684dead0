#pragma once

#include "gamedata/templates/economy/DropData.h"
#include "gamedata/templates/heroes/CombatAttributes.h"
#include "gamedata/templates/tables/ResourceContainer.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game {

struct AnimalInfo {
    int32_t Id = 0;
    std::string Name;
    int32_t Quality = 0;
    /// The price of the animal, in shards and gold.
    int32_t ShardNum = 0;
    int32_t GoldNum = 0;
    std::string Icon;
    std::string Intruduction;
    std::vector<DropData> DropDatas;
};

/// A grade of an animal.
struct AnimalUpGradeInfo {
    int32_t Id = 0;
    /// The AnimalInfo.
    int32_t InfoId = 0;
    int32_t Grade = 0;
    int32_t UnloclLevel = 0;
    int32_t SkillId = 0;
    int32_t NextGradeId = 0;
    /// Only items.
    ResourceContainer UpgradeMaterials;
};

/// A level of an animal, whose id it has.
struct AnimalLevelUpInfo {
    int32_t Id = 0;
    int32_t Level = 0;
    int32_t NeedExp = 0;
    CombatAttributes Attributes;
};

}  // namespace game
