#pragma once

#include "features/partners/ConstantMap.h"
#include "gamedata/templates/heroes/CharacterTemplates.h"

#include <array>
#include <string>

namespace game {

/// Constants of the partner screens.
namespace ZVPartnerConfig {

inline constexpr char DATA_PATH_ROOT[] = "heroStats";
inline constexpr char CULTIVATE_TAB_OPEN[] = "Ty_Title_Choice_1";
inline constexpr char CULTIVATE_TAB_CLOSE[] = "Ty_Title_Choice_2";

// Sprites by element.
extern const ConstantMap<eRoleAttr, std::string> LEVEL_SPRITE_NAME_DIC;
extern const ConstantMap<eRoleAttr, std::string> PARTNER_STAR_UP_ATTR_SPRITE_NAME_DIC;
// Sprites by the quality bracket of GetPartnerQuality, 0 to 5.
extern const ConstantMap<int32_t, std::string> OUT_LINE_SPRITE_NAME_DIC;
extern const ConstantMap<int32_t, std::string> UP_GRADE_SPRITE_NAME_DIC;
/// Sprites by role_grade.
extern const ConstantMap<int32_t, std::string> PARTNER_GRADE_SPRITE_NAME_DIC;
/// Text ids of the attributes that a star hole raises.
extern const ConstantMap<std::string, std::string> PARTNER_STAR_UP_ATTR_NAME_DIC;

/// The first upgrade id of each quality bracket.
inline constexpr std::array<int32_t, 6> UP_GRADE_ID_LIST = {0, 1, 2, 5, 9, 14};
inline constexpr std::array<int32_t, 0> SKILL_BREAK_ITEM_LIST = {};
/// The experience required within each skill level.
extern const ConstantMap<int32_t, int32_t> SKILL_BREAK_LEVEL_EXP;

}  // namespace ZVPartnerConfig

}  // namespace game
