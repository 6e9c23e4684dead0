#pragma once

#include "gamedata/templates/economy/ItemTemplates.h"
#include "gamedata/templates/tables/TemplateId.h"
#include "ui/common/heroes/AttributesData.h"

#include <optional>

namespace game {

/// Calculates the attributes of a piece of equipment. An inventory id here is the piece's path in the player's data.
namespace EquipmentAttributesManager {

/// Includes enchantment, gems, refining and forging. Empty if the piece or its template doesn't exist.
std::optional<AttributesData> GetAttributsByEquipInventoryID(const std::string& dataID);
std::optional<AttributesData> GetAttributsByEquipEconomyID(const TemplateId& dataID, int32_t enchantlevel);
/// 0 if there is no such piece.
int32_t GetEnchantLevel(const std::string& dataID);

// These add to attData. Forging must come last, since it adds percentages.
void GetAttributsByGemsInventoryID(const std::string& dataID, AttributesData& attData);
void GetGemsAttriButsByGemsEconomyID(const TemplateId& dataID, AttributesData& attData);
void GetRefineAtrributsByEquipInventoryID(const std::string& dataID, AttributesData& attData);
void GetForgeAtrributsByEquipInventoryID(const std::string& dataID, AttributesData& attData);

/// A base value of 0 stays 0.
double CalcAttribute(double baseAttri, double inc, int32_t level);
/// Health, and both kinds of attack and defence.
AttributesData GetMainAttributes(const CombatAttributes& attributes);

}  // namespace EquipmentAttributesManager

/// The main value of the piece at a path, which equipment views show; 0 if something is missing.
namespace EquipmentAttributsCalc {

int32_t CalcBaseAttriValue(const std::string& DataID);
int32_t CalcNextUpgradeBaseAttriValue(const std::string& DataID);
int32_t CalcNextEnchantBaseAttriValue(const std::string& DataID);
int32_t GetEquipBaseValue(const EquipmentItemTemplate& equipment);
/// Reads the main value from a table with an "equipment_type" and the attribute of that type.
int32_t GetEquipBaseValue(const Table& table);

}  // namespace EquipmentAttributsCalc

}  // namespace game
