#pragma once

#include "gamedata/templates/economy/DropData.h"
#include "gamedata/templates/heroes/CombatAttributes.h"

#include <cstdint>
#include <string>
#include <vector>

/// Tables of fashions, which no server sends yet, and of refining and forging, which only the practice server sends.
namespace game {

/// The cost of refining equipment at a level.
struct RefineInfo {
    int32_t Level = 0;
    /// An item's id.
    std::string Material;
    int32_t Price = 0;
    int32_t Discount = 0;
    int32_t MaterialNum = 0;
};

/// The items that forging takes.
struct ForgeInfo {
    int32_t Id = 0;
    int32_t Material = 0;
    int32_t ProtectMaterial = 0;
};

/// A level of a fashion.
struct FashionInfo {
    int32_t FashionId = 0;
    int32_t ModelId = 0;
    CombatAttributes Attributes;
    int32_t LevelUpNeedNum = 0;
    int32_t FashionLevel = 0;
    int32_t NextLevelId = 0;
};

struct FashionModelInfo {
    int32_t Id = 0;
    std::string HeadModelName;
    std::string ArmorModelName;
    std::string WeaponModelName;
    std::string PatchIcon;
    std::string Name;
    std::string PicName;
    int32_t PatchNum = 0;
    std::vector<DropData> DropDatas;
};

/// Equipment that gives more when it is worn together.
struct SuitInfo {
    int32_t Id = 0;
    int32_t QualityLevel = 0;
    std::string Name;
    std::string Desc;
    int32_t PassiveSkill1 = 0;
};

}  // namespace game
