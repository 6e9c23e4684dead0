/*
 * Holds the fixed tables of the partner screens and a few values that have to be worked out at
 * each call. The tables turn attributes, qualities, grades and item ids into data keys, sprite
 * names, colours or numbers. Localized texts come from functions instead, so they are looked up
 * when a screen asks for them and not at program start. The team size is also a function, because
 * it depends on the player's level.
 */
#include "features/partners/SmallPartnerPacketRule.h"

#include "content/texts/Localizer.h"
#include "features/partners/AttributesManager.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"

namespace game {

namespace SmallPartnerPacketRule {

using AttributesManager::CalcTeamFightWithEquipedEquipment;
using QZ::Localizer::GetString;

// This table, PROPERTY_ADD_LIST2 and PROPERTY_BASE_LIST have the same five attributes as keys and
// differ in the prefix of the field: PATK leads to training_PATK, inc_PATK and base_PATK. An
// attribute added to one is needed in the others too.
const ConstantMap<std::string, std::string> PROPERTY_ADD_LIST = {{"MaxHP", "training_MaxHP"},
                                                                 {"PATK", "training_PATK"},
                                                                 {"PDEF", "training_PDEF"},
                                                                 {"MATK", "training_MATK"},
                                                                 {"MDEF", "training_MDEF"}};
// The values have the form of the keys in PROPERTY_ADD_NAME_LIST, which also start with "inc_".
const ConstantMap<std::string, std::string> PROPERTY_ADD_LIST2 = {
    {"MaxHP", "inc_MaxHP"}, {"PATK", "inc_PATK"}, {"PDEF", "inc_PDEF"}, {"MATK", "inc_MATK"}, {"MDEF", "inc_MDEF"}};
const ConstantMap<std::string, std::string> PROPERTY_BASE_LIST = {{"MaxHP", "base_MaxHP"},
                                                                  {"PATK", "base_PATK"},
                                                                  {"PDEF", "base_PDEF"},
                                                                  {"MATK", "base_MATK"},
                                                                  {"MDEF", "base_MDEF"}};
// Has the same five keys as the field tables above, so one attribute name finds both its value and
// its icon.
const ConstantMap<std::string, std::string> PROPERTY_ADD_SPRITE_LIST = {{"MaxHP", "Partner_Icon_Shengming"},
                                                                        {"PATK", "Partner_Icon_Gongji"},
                                                                        {"PDEF", "Partner_Icon_Fangyu"},
                                                                        {"MATK", "Partner_Icon_Mofa"},
                                                                        {"MDEF", "Partner_Icon_Kangxing"}};
// Finds the rating function by team name. All five teams share one function at present, but
// callers that go through the table would follow a change for a single team.
const ConstantMap<std::string, TeamFightFunction> TEAM_FIGHTING_FUNC = {
    {"team1", CalcTeamFightWithEquipedEquipment},
    {"team2", CalcTeamFightWithEquipedEquipment},
    {"team3", CalcTeamFightWithEquipedEquipment},
    {"arena", CalcTeamFightWithEquipedEquipment},
    {"expedition", CalcTeamFightWithEquipedEquipment}};
// Starts at quality 1; there is no entry for 0.
const ConstantMap<int32_t, std::string> QUALITY_2_BG_LIST = {{1, "Ty_Header_Di_Baise"},  {2, "Ty_Header_Di_Green"},
                                                             {3, "Ty_Header_Di_Blue"},   {4, "Ty_Header_Di_Violet"},
                                                             {5, "Ty_Header_Di_Yellow"}, {6, "Ty_Header_Di_Red"}};
// Unlike the backgrounds above, this table covers quality 0, which looks the same as quality 1.
const ConstantMap<int32_t, std::string> QUALITY_2_BG_LINE_LIST = {
    {0, "Ty_Hero_Quality_Baise"}, {1, "Ty_Hero_Quality_Baise"},  {2, "Ty_Hero_Quality_Green"},
    {3, "Ty_Hero_Quality_Blue"},  {4, "Ty_Hero_Quality_Violet"}, {5, "Ty_Hero_Quality_Yellow"},
    {6, "Ty_Hero_Quality_Red"}};
// Covers qualities 1 to 6, like QUALITY_2_BG_LIST, and its colours follow the same order from
// green at 2 to red at 6.
const ConstantMap<int32_t, Colour> QUALITY_LABEL_COLOR_LIST = {
    {1, GameColorValue::Gray_Color},   {2, GameColorValue::Green_Color},  {3, GameColorValue::Blue_Color},
    {4, GameColorValue::Violet_Color}, {5, GameColorValue::Yellow_Color}, {6, GameColorValue::Red_Color}};
// Keys 0 and 1 share an icon, so an unset value of 0 still finds one.
const ConstantMap<int32_t, std::string> PROPERTY_2_ICON = {{0, "Ty_Jin"},  {1, "Ty_Jin"}, {2, "Ty_Mu"},
                                                           {3, "Ty_Shui"}, {4, "Ty_Huo"}, {5, "Ty_Tu"}};
// As above, 0 and 1 share an icon, but the keys end at 3.
const ConstantMap<int32_t, std::string> PROPERTY_2_GRADE_ICON = {
    {0, "Ty_Grade_Icon_Feng"}, {1, "Ty_Grade_Icon_Feng"}, {2, "Ty_Grade_Icon_Shui"}, {3, "Ty_Grade_Icon_Huo"}};
const ConstantMap<std::string, std::string> GRADE_LIST = {
    {"S", "Character_Grade_S"}, {"A", "Character_Grade_A"}, {"B", "Character_Grade_B"}, {"C", "Character_Grade_C"}};
// Reuses the quality backgrounds: C, B, A and S look like qualities 2, 3, 4 and 5 in
// QUALITY_2_BG_LIST. A renamed sprite has to be changed in both tables.
const ConstantMap<std::string, std::string> GRADE_2_LIST = {{"C", "Ty_Header_Di_Green"},
                                                            {"B", "Ty_Header_Di_Blue"},
                                                            {"A", "Ty_Header_Di_Violet"},
                                                            {"S", "Ty_Header_Di_Yellow"}};
// The best grade has the smallest number, so an ascending order puts S first and C last.
const ConstantMap<std::string, int32_t> GRADE_3_LIST = {{"C", 4}, {"B", 3}, {"A", 2}, {"S", 1}};
// Leads from the normal sprite to the pressed one. The keys are case-sensitive, and the navigation
// bar's name ends in "nor" where the others end in "Nor".
const ConstantMap<std::string, std::string> TRIAN_ITEM_SELECT_2_UNSELECT = {
    {"Ty_Navigationbar_Button_nor", "Ty_Navigationbar_Button_Pressed"},
    {"Partner_Icon_Juexing_Nor", "Partner_Icon_Juexing_Pressed"},
    {"Partner_Icon_Shengji_Nor", "Partner_Icon_Shengji_Pressed"},
    {"Partner_Icon_Shenxing_Nor", "Partner_Icon_Shenxing_Pressed"},
    {"Partner_Icon_Xiuxing_Nor", "Partner_Icon_Xiuxing_Pressed"},
    {"Partner_Icon_Tupo_Nor", "Partner_Icon_Tupo_Pressed"}};
// The exact inverse of the table above. Both must change together, or a button switched one way
// couldn't find its way back.
const ConstantMap<std::string, std::string> TRIAN_ITEM_UNSELECT_2_SELECT = {
    {"Ty_Navigationbar_Button_Pressed", "Ty_Navigationbar_Button_nor"},
    {"Partner_Icon_Juexing_Pressed", "Partner_Icon_Juexing_Nor"},
    {"Partner_Icon_Shengji_Pressed", "Partner_Icon_Shengji_Nor"},
    {"Partner_Icon_Shenxing_Pressed", "Partner_Icon_Shenxing_Nor"},
    {"Partner_Icon_Xiuxing_Pressed", "Partner_Icon_Xiuxing_Nor"},
    {"Partner_Icon_Tupo_Pressed", "Partner_Icon_Tupo_Nor"}};
// The amount that one item of each id adds: one 6301 is worth six of 6300, and one 6303 three of
// 6302.
const ConstantMap<int32_t, int32_t> LEVEL_UP_ITEM2ADD_EXP_DIC = {
    {6300, 5000}, {6301, 30000}, {6302, 150000}, {6303, 450000}};
// Has no entry for star 0, while STAR_LEVEL_UP_ADD_DIC below does.
const ConstantMap<int32_t, int32_t> STAR_LEVEL_UP_NEED_DIC = {{1, 10}, {2, 30}, {3, 60}, {4, 100}, {5, 200}};
// Stars 0 and 1 share the value 1; from star 2 on it grows in uneven steps, up to 1.25 for star 5.
const ConstantMap<int32_t, float> STAR_LEVEL_UP_ADD_DIC = {{0, 1},     {1, 1},    {2, 1.05f},
                                                           {3, 1.15f}, {4, 1.2f}, {5, 1.25f}};
// The offsets are stored with their negative sign. The steps between qualities are uneven (1, 2,
// 2, 3 and 4), so an offset can't be calculated from the quality and must be looked up.
const ConstantMap<int32_t, int32_t> QUALITY2ADDLEVEL_DIC = {{1, -1}, {2, -2}, {3, -4}, {4, -6}, {5, -9}, {6, -13}};

// Builds a new table at each call, so callers that need many names should keep the result. The
// keys are the prefix plus the attribute's name.
static ConstantMap<std::string, std::string> GetAttributeNames(const std::string& keyPrefix,
                                                               const std::string& idPrefix) {
    ConstantMap<std::string, std::string> names;
    for (size_t i = 0; i < HERO_ATTRIBUTE_LIST.size(); ++i) {
        // The text id ends in the attribute's index: the third attribute reads
        // ID_PROPERTY_NAME_LIST2. Reordering HERO_ATTRIBUTE_LIST, or inserting into it, therefore
        // means renumbering the texts of both name tables.
        names.Set(keyPrefix + HERO_ATTRIBUTE_LIST[i], GetString(idPrefix + ToText(i)));
    }
    return names;
}

ConstantMap<std::string, std::string> PROPERTY_NAME_LIST() {
    return GetAttributeNames("", "ID_PROPERTY_NAME_LIST");
}

ConstantMap<std::string, std::string> PROPERTY_ADD_NAME_LIST() {
    return GetAttributeNames("inc_", "ID_PROPERTY_ADD_NAME_LIST");
}

// Three places below the level that the function's template asks for, otherwise four. That level
// itself is enough: if it is 20, level 19 gives 3 and level 20 gives 4.
int32_t TEAM_MAX_NUM() {
    constexpr int32_t kFourthPlaceFunction = 10046;
    const auto fourthPlace = FuncTemplateManager::Instance().GetFunc(kFourthPlaceFunction);
    // Without a template there is no level to wait for, so the result is 4. The null check has to
    // come first, before NeedLevel is read.
    return fourthPlace && BalanceResourceUtil::GetUserLevel() < fourthPlace->NeedLevel() ? 3 : 4;
}

// Like the functions below, looks its text up at each call, so the result should be fetched when
// it is shown and not stored in a static constant.
std::string LEFT_ITEM_STR() {
    return GetString("ID_LEFT_ITEM_STR");
}

std::string COST_STRING_FORMAT() {
    return GetString("ID_COST_STRING_FORMAT");
}

std::string MESSAGE_TITLE_STR() {
    return GetString("ID_MESSAGE_TITLE_STR");
}

std::string MESSAGE_BUTTON_STR() {
    return GetString("ID_MESSAGE_BUTTON_STR");
}

std::string STAR_LEVELUP_SHARD_FORMAT() {
    return GetString("ID_STAR_LEVELUP_SHARD_FORMAT");
}

std::string TEAM_MEM_NUM_FORMAT() {
    return GetString("ID_TEAM_MEM_NUM_FORMAT");
}

std::string ADD_FORMATION_BTN() {
    return GetString("ID_ADD_FORMATION_BTN");
}

std::string CALL_BTN() {
    return GetString("ID_CALL_BTN");
}

std::string SHARD_NUM_FORMAT() {
    return GetString("ID_SHARD_NUM_FORMAT");
}

}  // namespace SmallPartnerPacketRule

}  // namespace game
