#pragma once

#include "engine/base/Delegate.h"
#include "gamedata/templates/heroes/CombatAttributes.h"
#include "ui/common/heroes/AttributesData.h"

#include <optional>
#include <string>

namespace game {

/// Calculates attributes and fight ratings for display; battles are decided by the server. A position is one of the
/// paths "buddyinventory.pos0" to "buddyinventory.pos3"; the first is the lead hero's.
namespace AttributesManager {

/// The total rating of the four positions when it was last calculated.
int32_t AllFight();
/// Recalculates AllFight, and shows a notice if it has risen.
void UpdateAttributes();
void CalcAllAttributes();
int32_t CalcAllFight();
/// Calculates and stores a position's attributes. False if the position is empty.
bool CalcBuddyByPosAttributes(const std::string& pos);
/// The stored attributes of a position.
std::optional<AttributesData> GetPosAttributes(const std::string& pos);
int32_t CalcOnePosFight(const std::string& pos);
void Clean();

/// The attributes of the partner at the path buddyid, plus everything that the position adds. Empty if there is none.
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
/// The rating of a partner's own attributes, without equipment or other bonuses.
int32_t CalcOneFight(const std::string& dataID, bool ishero, int32_t star);
/// Each member uses the equipment of the position with the same index.
int32_t CalcTeamFightWithEquipedEquipment(const std::string& teamname);
/// Each member gets a quarter of the attributes of all the player's equipment, and no other bonus.
int32_t CalcTeamFightWithAverageEquipment(const std::string& teamname);
/// The sources of each position's attributes. Sent to the server when it questions a rating.
Table GetAttributeDetail();

/// The total experience required for a level. Type 1 is the lead hero, 2 a partner.
int32_t CalcBuddyLevelXp(int32_t type, int32_t level);

}  // namespace AttributesManager

}  // namespace game
