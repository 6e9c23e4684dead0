#pragma once

#include "engine/base/maths/Colour.h"
#include "gamedata/templates/heroes/CharacterConstants.h"
#include "gamedata/templates/tables/TemplateId.h"
#include "ui/common/heroes/AttributesData.h"

#include <optional>
#include <string>

namespace game {

/// A partner's element, icon and own attributes. Heroes are named by a stat template id or by a character id; an
/// unknown one gives None or an empty text.
namespace BuddyAttributesManager {

using CharacterConstants::eRaceAttribute;

eRaceAttribute GetAttributeType(const TemplateId& templateid);
eRaceAttribute GetAttributeTypeByCharacterId(const TemplateId& characterId);
/// The icon's sprite name followed by the tail, such as "_Main".
std::string GetCharIcon(const TemplateId& characterid, std::string_view tail = "");
std::string GetTemplateIcon(const TemplateId& templateid, std::string_view tail = "");
/// All players have the same model.
std::string GetModelClass(int64_t userid);

/// The sprite of an element.
std::string AttributeLogo(eRaceAttribute attribute);
std::string AttributeLogo(int32_t attribute);
Colour AttributeColor(eRaceAttribute attribute);
/// The element's name in the player's language.
std::string AttributeLabel(eRaceAttribute attr);
/// The sprite of the header line for the element "1" to "5".
std::string AttributeLine(std::string_view attribute);

/// Growth is given in hundredths per level.
double CalcBaseAttribute(double baseAttri, double inc, int32_t level);
double CalcBaseAttributeInc(double inc);
/// The attributes of the partner at a path of the player's data, with level, training, upgrades and stars but without
/// equipment; nothing if there is no such partner. The lead hero has the player's level. A negative star takes the
/// partner's own.
std::optional<AttributesData> GetAttributsByBuddyInventoryID(const std::string& dataID, bool ishero, int32_t star = -1);

}  // namespace BuddyAttributesManager

}  // namespace game
