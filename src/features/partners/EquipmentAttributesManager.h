#pragma once

#include "gamedata/templates/ItemTemplates.h"
#include "gamedata/templates/TemplateId.h"
#include "ui/common/heroes/AttributesData.h"

#include <optional>

namespace game {

/// The attributes of one piece of equipment. An inventory id here is the piece's path in the player's data.
namespace EquipmentAttributesManager {

/// With enchantment, gems, refining and forging; nothing when the piece or its template is missing.
std::optional<AttributesData> GetAttributsByEquipInventoryID(const std::string& dataID);
std::optional<AttributesData> GetAttributsByEquipEconomyID(const TemplateId& dataID, int32_t enchantlevel);
/// 0 without a piece.
int32_t GetEnchantLevel(const std::string& dataID);

// These add to the set. Forging raises by percentages, so it comes last.
void GetAttributsByGemsInventoryID(const std::string& dataID, AttributesData& attData);
void GetGemsAttriButsByGemsEconomyID(const TemplateId& dataID, AttributesData& attData);
void GetRefineAtrributsByEquipInventoryID(const std::string& dataID, AttributesData& attData);
void GetForgeAtrributsByEquipInventoryID(const std::string& dataID, AttributesData& attData);

/// An attribute that the piece lacks doesn't grow.
double CalcAttribute(double baseAttri, double inc, int32_t level);
/// Health, and both kinds of attack and defence.
AttributesData GetMainAttributes(const CombatAttributes& attributes);

}  // namespace EquipmentAttributesManager

/// The one main value that equipment views show of the piece at a path; 0 when something is missing.
namespace EquipmentAttributsCalc {

int32_t CalcBaseAttriValue(const std::string& DataID);
int32_t CalcNextUpgradeBaseAttriValue(const std::string& DataID);
int32_t CalcNextEnchantBaseAttriValue(const std::string& DataID);
int32_t GetEquipBaseValue(const EquipmentItemTemplate& equipment);
/// Of a table that has an "equipment_type" and the attribute of that type.
int32_t GetEquipBaseValue(const Table& table);

}  // namespace EquipmentAttributsCalc

}  // namespace game
