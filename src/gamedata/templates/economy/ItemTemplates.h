#pragma once

#include "gamedata/templates/economy/DropData.h"
#include "gamedata/templates/heroes/CombatAttributes.h"
#include "gamedata/templates/tables/ResourceContainer.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game {

/// An item of any kind; its class is the kind.
struct EconemyItemTemplate {
    virtual ~EconemyItemTemplate() = default;

    int32_t Id = 0;
    std::string Name;
    int32_t QualityLevel = 0;
    std::string IconId;
    std::string Desc;
    std::vector<DropData> DropDatas;
};

/// An item for the bag: material, a chest, shards.
struct GeneralItemTemplate : EconemyItemTemplate {
    std::string System;
    int32_t Exp = 0;
    bool CanUse = false;
    int32_t MaxOverlap = 0;
    bool ShowInVentory = false;
    std::string DropDesc;
};

/// A hero's equipment. Only the practice server sends the fields that this adds to an item.
struct EquipmentItemTemplate : EconemyItemTemplate {
    /// The part of the model for each race, in the order of CharacterConstants::RaceHeroNames.
    std::vector<std::string> Models;
    CombatAttributes Attributes;
    int32_t IncEnchant = 0;
    /// The item that it can be upgraded to; 0 for none.
    int32_t UpgradeId = 0;
    ResourceContainer UpgradeMaterials;
};

/// A gem, which is set into equipment. Only the practice server sends any.
struct GemItemTemplate : EconemyItemTemplate {
    int32_t Level = 0;
    CombatAttributes Attributes;
    /// "1" to "5".
    std::string Type;
};

}  // namespace game
