#pragma once

#include "engine/base/Delegate.h"
#include "gamedata/templates/CombatAttributes.h"
#include "ui/common/heroes/AttributesData.h"

#include <optional>
#include <string>

namespace game {

/// The client's own figures for attributes and fight ratings; battles are decided by the server. A position is one of
/// the paths "buddyinventory.pos0" to "buddyinventory.pos3", and the first holds the lead hero.
namespace AttributesManager {

/// The rating of the four positions, as last computed.
int32_t AllFight();
/// Computes that rating anew, and announces it if it has risen.
void UpdateAttributes();
void CalcAllAttributes();
int32_t CalcAllFight();
/// Computes and stores a position's attributes; false when it has no partner.
bool CalcBuddyByPosAttributes(const std::string& pos);
/// The attributes stored for a position, and their rating.
std::optional<AttributesData> GetPosAttributes(const std::string& pos);
int32_t CalcOnePosFight(const std::string& pos);
void Clean();

/// The partner at the path buddyid with all that it gains at a position; nothing when there is no such partner.
std::optional<AttributesData> CalcAttributesByPosAndInventoryId(const std::string& pos, const std::string& buddyid);
AttributesData CalcPositionEquipmentAttributes(const std::string& pos);
AttributesData CalcAllianceSkillAttrValue();
AttributesData CalcWingAttrValue();
// Fashions and animals give no attributes.
AttributesData CalcFashionAttrValue();
AttributesData CalcAnimalAttrValue();
/// The sum of all equipment in the table at a path.
AttributesData CalcAllEquipmentAttributes(const std::string& dataid);

int32_t CalcFightByAttriBute(const std::optional<AttributesData>& set);
/// The rating of a partner's own attributes.
int32_t CalcOneFight(const std::string& dataID, bool ishero, int32_t star);
/// Each member wears the equipment of the position with its index.
int32_t CalcTeamFightWithEquipedEquipment(const std::string& teamname);
/// Each member wears a quarter of all the player's equipment, and has no other bonus.
int32_t CalcTeamFightWithAverageEquipment(const std::string& teamname);
/// Where each position's attributes come from, as the server is told when it doubts a rating.
Table GetAttributeDetail();

/// The experience that it takes to reach a level: type 1 is the lead hero, 2 a partner.
int32_t CalcBuddyLevelXp(int32_t type, int32_t level);

}  // namespace AttributesManager

}  // namespace game
