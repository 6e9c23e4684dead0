/*
 * Defines the tables that partner screens use to turn elements, quality brackets, grades and
 * attributes into sprite names or text ids. Including the header matters: its extern declarations
 * give these constants external linkage, which a const at namespace scope otherwise lacks.
 */
#include "features/partners/ZVPartnerConfig.h"

namespace game {

namespace ZVPartnerConfig {

using enum eRoleAttr;

const ConstantMap<eRoleAttr, std::string> LEVEL_SPRITE_NAME_DIC = {
    {Feng, "Ty_Grade_Icon_Feng"}, {Shui, "Ty_Grade_Icon_Shui"}, {Huo, "Ty_Grade_Icon_Huo"}};
// These names have no "Ty_" prefix, unlike those of UIBuddyShowItem::AttrToLogo.
const ConstantMap<eRoleAttr, std::string> PARTNER_STAR_UP_ATTR_SPRITE_NAME_DIC = {
    {Huo, "Partner_Star_Huo"}, {Feng, "Partner_Star_Feng"}, {Shui, "Partner_Star_Shui"}};
// Needs a key for each bracket of UP_GRADE_ID_LIST. Upgrade id 7, for example, lies between 5 and
// 9, hence bracket 3 and violet.
const ConstantMap<int32_t, std::string> OUT_LINE_SPRITE_NAME_DIC = {
    {0, "Ty_Hero_Quality_Baise"},  {1, "Ty_Hero_Quality_Green"},  {2, "Ty_Hero_Quality_Blue"},
    {3, "Ty_Hero_Quality_Violet"}, {4, "Ty_Hero_Quality_Yellow"}, {5, "Ty_Hero_Quality_Red"}};
const ConstantMap<int32_t, std::string> UP_GRADE_SPRITE_NAME_DIC = {{0, "Ty_Quality_Baise"},  {1, "Ty_Quality_Green"},
                                                                    {2, "Ty_Quality_Blue"},   {3, "Ty_Quality_Violet"},
                                                                    {4, "Ty_Quality_Yellow"}, {5, "Ty_Quality_Red"}};
// Grades start at 1, brackets at 0.
const ConstantMap<int32_t, std::string> PARTNER_GRADE_SPRITE_NAME_DIC = {
    {4, "Ty_Strive_Icon_SSR"}, {3, "Ty_Strive_Icon_SR"}, {2, "Ty_Strive_Icon_R"}, {1, "Ty_Strive_Icon_N"}};
const ConstantMap<std::string, std::string> PARTNER_STAR_UP_ATTR_NAME_DIC = {
    {"MaxHP", "ID_PARTNER_ATTR_MaxHP"}, {"ATK", "ID_PARTNER_ATTR_ATK"}, {"DEF", "ID_PARTNER_ATTR_DEF"}};
// Amounts per level, not totals: going from level 1 to level 4 takes 300 + 500 + 800 = 1600.
const ConstantMap<int32_t, int32_t> SKILL_BREAK_LEVEL_EXP = {
    {1, 300},   {2, 500},    {3, 800},    {4, 1200},   {5, 1800},   {6, 3000},   {7, 5000},  {8, 8000},
    {9, 12000}, {10, 15000}, {11, 20000}, {12, 30000}, {13, 40000}, {14, 50000}, {15, 50000}};

}  // namespace ZVPartnerConfig

}  // namespace game
