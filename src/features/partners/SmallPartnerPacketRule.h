/*
 * Fixes in one place the texts and numbers that partner, team and attribute code share with the
 * server's data, the request paths, the sprites and the messages. Keys are relative to the table
 * they are read from, and a dot in a key steps into a nested table. Plain constants are inline, so
 * that many source files can include them without duplicate definitions. Lookup tables are only
 * declared here and have one definition, while texts that depend on the language are functions,
 * evaluated at each call. Some code in this folder spells the same keys and paths as literals, so
 * a changed name must be searched for there too.
 */
#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"
#include "features/partners/ConstantMap.h"

#include <array>
#include <cstdint>
#include <string>

namespace game {

/// Names and constants that the code of partners, teams and attributes shares.
namespace SmallPartnerPacketRule {

// Keys of the heroes in the player's data
inline constexpr char OWN_HERO_STATS[] = "heroStats";
// Links an owned hero to the tables: ReadMember passes its value to GetHeroStat, and the
// character_id of that template then leads to the hero info with name, icon and model.
inline constexpr char HERO_TEMPLATE_ID[] = "template_id";
inline constexpr char HERO_CHARACTER_ID[] = "character_id";
// The key within a hero's own entry. A formation entry refers to the same hero by "hero_id", see
// USER_TEAM_FORMATION_HERO_ID.
inline constexpr char HERO_ID[] = "id";
inline constexpr char HERO_TYPE[] = "type";
// A value of HERO_TYPE, not a key.
inline constexpr char HERO_TYPE_LEAD[] = "hero";
// A path of two steps: "level" inside the table "stat" of the hero's entry.
inline constexpr char HERO_LEVEL[] = "stat.level";
inline constexpr char HERO_EXP[] = "stat.xp";
// The placeholder must be filled before the lookup. With "PATK", for example, the path becomes
// "stat.training.PATK.level".
inline constexpr char HERO_ATTRIBUTE_LEVEL[] = "stat.training.{0}.level";
inline constexpr char HERO_SKILLBREAK_LEVEL[] = "stat.skill_break.{0}";
inline constexpr char HERO_SELECT_SKILL[] = "stat.skill_list";
inline constexpr char HERO_STAR[] = "star";
inline constexpr char HERO_SHARD[] = "shard";
// The same text as HERO_CHARACTER_ID, but a separate constant: changing one leaves the other as it
// is.
inline constexpr char HERO_STATS_CHARACTER_ID[] = "character_id";
inline constexpr char HERO_STATS_ACTIVE_SKILL_ID[] = "active_skill";
inline constexpr char HERO_STATS_PASSIVE_SKILL_ID1[] = "passive_skill_1";
inline constexpr char HERO_STATS_PASSIVE_SKILL_ID2[] = "passive_skill_2";
inline constexpr char HERO_STATS_PASSIVE_SKILL_ID3[] = "passive_skill_3";
inline constexpr char HERO_STATS_UPGRADE_ID[] = "upgrade_id";
inline constexpr char HERO_STATS_QUALITY_LEVEL[] = "quality_level";
// A top-level part of the player's data. MergeTeams copies it from a reply together with
// USER_TEAM, so both names must match the keys of the reply.
inline constexpr char BUDDY_INVENTORY[] = "buddyinventory";
inline constexpr char BUDDY_ID[] = "buddy.buddyid";
inline constexpr char BUDDY_POS[] = "pos";
inline constexpr char LEAD_LEVEL[] = "level";
// Unlike LEAD_LEVEL, a path of three steps: "v" inside "xp" inside "res".
inline constexpr char LEAD_EXP[] = "res.xp.v";
inline constexpr char TRAIN_COIN[] = "res.training-rune.v";
inline constexpr char ITEM_TIP[] = "inventory";

// Formats of names
inline constexpr char PATH_FORMAT[] = "Bundles/Player/Variants/{0}";
inline constexpr char HEAD_ICON_FORMAT[] = "{0}_Main";
// Level 3, for example, gives "+3".
inline constexpr char UPGRADE_LEVEL_FORMAT[] = "+{0}";

// The five main attributes, and tables by their names
inline constexpr std::array<const char*, 5> HERO_ATTRIBUTE_LIST = {"MaxHP", "PATK", "PDEF", "MATK", "MDEF"};
// The tables are declared extern, so all source files share one instance of each instead of
// building their own.
extern const ConstantMap<std::string, std::string> PROPERTY_ADD_LIST;
extern const ConstantMap<std::string, std::string> PROPERTY_ADD_LIST2;
extern const ConstantMap<std::string, std::string> PROPERTY_BASE_LIST;
extern const ConstantMap<std::string, std::string> PROPERTY_ADD_SPRITE_LIST;
/// Their display names in the current language; the second table is keyed "inc_MaxHP" and so on.
ConstantMap<std::string, std::string> PROPERTY_NAME_LIST();
// Returned by value. Keep the result in a variable before holding a reference to one of its
// entries, and ask again after a change of language, as a kept copy stays in the old one.
ConstantMap<std::string, std::string> PROPERTY_ADD_NAME_LIST();
// A multiplier that scales to a hundredth: 25 becomes 0.25.
inline constexpr float PROPERTY_ADD_FACTOR = 0.01f;

// Teams
inline constexpr char USER_TEAM[] = "userTeam";
// The list of a team's members. The index of an entry is its position, which ReadTeamMembers
// stores as Pos, so entries must not be compacted before they are read.
inline constexpr char USER_TEAM_FORMATION[] = "formation_info";
inline constexpr char USER_TEAM_TEAM_INFO[] = "team_info";
// Must be at least 1. ReadMember skips an entry without this key silently, but logs one with a
// lower number.
inline constexpr char USER_TEAM_FORMATION_HERO_ID[] = "hero_id";
inline constexpr char USER_TEAM_CUR_TEAM[] = "current_team";
inline constexpr char USER_TEAM_SKILL[] = "skill_info";
inline constexpr char USER_TEAM_SKILL_ID[] = "skill_id";
inline constexpr char USER_STATS_INFO[] = "stats_info";
inline constexpr char USER_HP[] = "hp";
// SetFormationData loads exactly these teams, so a team that isn't listed has no members after
// login. The size is fixed: a ninth name without a larger size doesn't compile, while a removed
// name without a smaller one leaves a null pointer, which must not become a std::string key.
inline constexpr std::array<const char*, 8> USER_TEAM_LIST = {
    "team1", "team2", "team3", "arena", "zv_challenge_camp", "nation1", "nation2", "nation3"};
// Texts, not numbers, because they serve as keys. The index is one less than the key: index 0
// holds "1".
inline constexpr std::array<const char*, 4> USER_TEAM_SKILL_ID_LIST = {"1", "2", "3", "4"};
// An index into USER_TEAM_LIST. Counting from 0, entry 4 is "zv_challenge_camp", so inserting or
// moving a name before it requires a new value here.
inline constexpr int32_t EXPEDITION_TEAM_INDEX = 4;
/// Calculates a team's rating. Null for a team without a rating.
using TeamFightFunction = int32_t (*)(const std::string& teamname);
// Test the entry for null before calling it. The function receives the team's name, so that one
// function can serve several teams.
extern const ConstantMap<std::string, TeamFightFunction> TEAM_FIGHTING_FUNC;
/// The maximum number of team members at the player's level.
int32_t TEAM_MAX_NUM();

// Request paths, each with the names of its fields
inline constexpr char PARTNER_REQUEST_LEVEL_UP[] = "/herostats/useLevelUpPoisonToBuddy";
// This path and its three fields differ from ZVPartnerAPI::RequestLevelUp, which posts "heroId"
// and "level" to another path. The two aren't interchangeable.
inline constexpr char PARTNER_REQUEST_LEVEL_UP_PARAM0[] = "heroId";
inline constexpr char PARTNER_REQUEST_LEVEL_UP_PARAM1[] = "poisonEconomyId";
inline constexpr char PARTNER_REQUEST_LEVEL_UP_PARAM2[] = "num";
inline constexpr char PARTNER_REQUEST_TRAINING[] = "/herostats/trainingBuddy";
inline constexpr char PARTNER_REQUEST_TRAINING_PARAM0[] = "heroId";
inline constexpr char PARTNER_REQUEST_TRAINING_PARAM1[] = "attribute";
inline constexpr char PARTNER_REQUEST_DRAG_HERO[] = "/team/dragHeroToFormationPos";
// The numbers of the fields follow the argument order of FormationAPI: hero, team, position.
// ZVFormationDataManager takes the position before the team.
inline constexpr char PARTNER_REQUEST_DRAG_HERO_PARAM0[] = "heroId";
inline constexpr char PARTNER_REQUEST_DRAG_HERO_PARAM1[] = "teamName";
inline constexpr char PARTNER_REQUEST_DRAG_HERO_PARAM2[] = "formationPos";
inline constexpr char PARTNER_REQUEST_ADD_HERO[] = "/team/addHeroToFormation";
inline constexpr char PARTNER_REQUEST_ADD_HERO_PARAM0[] = "heroId";
inline constexpr char PARTNER_REQUEST_ADD_HERO_PARAM1[] = "teamName";
inline constexpr char PARTNER_REQUEST_ADD_HERO_PARAM2[] = "formationPos";
inline constexpr char PARTNER_REQUEST_REMOVE_HERO[] = "/team/removeHeroFromFormation";
// No position is needed, as the hero and the team's name are enough to find the member.
inline constexpr char PARTNER_REQUEST_REMOVE_HERO_PARAM0[] = "heroId";
inline constexpr char PARTNER_REQUEST_REMOVE_HERO_PARAM1[] = "teamName";
inline constexpr char PARTNER_REQUEST_WAKEUP[] = "/herostats/awakeBuddy";
inline constexpr char PARTNER_REQUEST_WAKEUP_PARAM0[] = "heroId";
inline constexpr char PARTNER_REQUEST_CALL_UP[] = "/herostats/summonBuddy";
// A character id from the templates, not the id of an owned hero that the requests with "heroId"
// take.
inline constexpr char PARTNER_REQUEST_CALL_UP_PARAM0[] = "characterId";
inline constexpr char PARTNER_REQUEST_STAR_LEVEL_UP[] = "/herostats/starUp";
// Also a character id: ZVPartnerAPI::RequestStarUp sends its infoId in this field.
inline constexpr char PARTNER_REQUEST_STAR_LEVEL_UP_PARAM0[] = "characterId";
inline constexpr char PARTNER_REQUEST_SWITCH_TEAM[] = "/team/switchTeam";
inline constexpr char PARTNER_REQUEST_SWITCH_TEAM_PARAM0[] = "teamName";
inline constexpr char PARTNER_REQUEST_SKILL_BREAK[] = "/herostats/requestSkillBreak";
// ZVPartnerAPI::RequestSkillBreak uses a different path, with "skillId" and "exp" in place of
// "lockStats".
inline constexpr char PARTNER_REQUEST_SKILL_BREAK_PARAM0[] = "heroId";
inline constexpr char PARTNER_REQUEST_SKILL_BREAK_PARAM1[] = "lockStats";
inline constexpr char PARTNER_REQUEST_SELECT_SKILL[] = "/herostats/requestSelectSkill";
inline constexpr char PARTNER_REQUEST_SELECT_SKILL_PARAM0[] = "heroId";
inline constexpr char PARTNER_REQUEST_SELECT_SKILL_PARAM1[] = "index";
inline constexpr char PARTNER_REQUEST_SELECT_SKILL_PARAM2[] = "breakGrade";

// The request for another player's team: its fields with their values, then the keys of the reply
inline constexpr char REQUEST_OTHER_PLAYER_DATA[] = "/team/checkOtherPlayerData";
inline constexpr char REQUEST_OTHER_PLAYER_DATA_PARAM0[] = "uid";
// Its value also names the team in the reply: GetOtherPlayerData looks for the members under
// "userTeam", then this type, then "formation_info".
inline constexpr char REQUEST_OTHER_PLAYER_DATA_PARAM1[] = "type";
inline constexpr char REQUEST_OTHER_PLAYER_DATA_PARAM1_TYPE0[] = "arena";
inline constexpr char REQUEST_OTHER_PLAYER_DATA_PARAM1_TYPE1[] = "normal";
inline constexpr char REQUEST_OTHER_PLAYER_DATA_PARAM2[] = "data_type";
inline constexpr char REQUEST_OTHER_PLAYER_DATA_PARAM2_TYPE0[] = "mirror";
inline constexpr char REQUEST_OTHER_PLAYER_DATA_PARAM2_TYPE1[] = "current";
inline constexpr char REQUEST_OTHER_PLAYER_DATA_PARAM3[] = "data";
inline constexpr char REQUEST_OTHER_PLAYER_DATA_PARAM3_TYPE0[] = "ranking";
inline constexpr char OTHER_PLAYER_DATA[] = "other_player_data";
inline constexpr char OTHER_PLAYER_DATA_PARAM0[] = "battleRating";
inline constexpr char OTHER_PLAYER_DATA_PARAM1[] = "formation_info";
// The keys from here to "charId" belong to a single entry of the other player's "formation_info".
inline constexpr char OTHER_PLAYER_DATA_PARAM1_DATA0[] = "id";
inline constexpr char OTHER_PLAYER_DATA_PARAM1_DATA1[] = "template_id";
inline constexpr char OTHER_PLAYER_DATA_PARAM1_DATA2[] = "stat.level";
inline constexpr char OTHER_PLAYER_DATA_PARAM1_DATA3[] = "star";
inline constexpr char OTHER_PLAYER_DATA_PARAM1_DATA4[] = "type";
inline constexpr char OTHER_PLAYER_DATA_PARAM1_DATA5[] = "skillList";
// Spelled differently from the "character_id" of the player's own heroes, so code that reads one
// kind of entry can't read the other unchanged.
inline constexpr char OTHER_PLAYER_DATA_PARAM1_DATA6[] = "charId";
inline constexpr char OTHER_PALYER_TYPE0[] = "hero";
inline constexpr char OTHER_PALYER_TYPE1[] = "buddy";
// Marks a computer-controlled member. GetCheckOnlyPartnerDataList gives it the hero id 0 and takes
// its stars from the template, not from the entry.
inline constexpr char OTHER_PALYER_TYPE2[] = "enemy";

// The notice of a rising rating: its two values and its name
inline constexpr char POWER_MESSAGE_DATA0[] = "newfight";
// The new rating comes first and the old one second. Exchanging them would turn a rise into a
// fall.
inline constexpr char POWER_MESSAGE_DATA1[] = "oldfight";
inline constexpr char POWER_MESSAGE_DATA2[] = "InventoryViewFightUp";

// Sprites and colours by quality
extern const ConstantMap<int32_t, std::string> QUALITY_2_BG_LIST;
// ShowUI looks up a card's frame here by the role_grade of the hero info.
extern const ConstantMap<int32_t, std::string> QUALITY_2_BG_LINE_LIST;
extern const ConstantMap<int32_t, Colour> QUALITY_LABEL_COLOR_LIST;
// Sprites by race, and by element
extern const ConstantMap<int32_t, std::string> PROPERTY_2_ICON;
extern const ConstantMap<int32_t, std::string> PROPERTY_2_GRADE_ICON;
// Sprites and ranks by the grades "S" to "C"
extern const ConstantMap<std::string, std::string> GRADE_LIST;
extern const ConstantMap<std::string, std::string> GRADE_2_LIST;
// Numbers allow grades to be compared. The letters don't, since as text "A" sorts before "C", but
// "S" after both.
extern const ConstantMap<std::string, int32_t> GRADE_3_LIST;
// The sprites of the training tabs: the pressed one by the normal one, and the reverse
extern const ConstantMap<std::string, std::string> TRIAN_ITEM_SELECT_2_UNSELECT;
// The inverse of the table above, so a new tab needs an entry in both.
extern const ConstantMap<std::string, std::string> TRIAN_ITEM_UNSELECT_2_SELECT;
// The sprites of an empty and of a lit team position
inline constexpr char TEAM_POSITION_STATE0[] = "Partner_Zhantai_An";
inline constexpr char TEAM_POSITION_STATE1[] = "Partner_Zhantai_Lit";

// Messages
inline constexpr int32_t LEVEL_UP_CODE1 = 902002;
// The suffixes don't follow the order of the codes, so a code can't be calculated from its
// neighbour: CODE1 is 902002 and CODE2 is 902001.
inline constexpr int32_t LEVEL_UP_CODE2 = 902001;
inline constexpr int32_t LEVEL_UP_CODE3 = 902003;
inline constexpr int32_t LEVEL_UP_CODE4 = 902004;
inline constexpr int32_t STAR_LEVEL_UP_CODE1 = 902005;
inline constexpr int32_t STAR_LEVEL_UP_CODE2 = 902006;
inline constexpr int32_t TRAIN_CODE1 = 902007;
inline constexpr int32_t TRAIN_CODE2 = 902008;
inline constexpr int32_t TRAIN_CODE3 = 902009;
inline constexpr int32_t WAKE_UP_CODE1 = 902010;
inline constexpr int32_t WAKE_UP_CODE2 = 902011;
inline constexpr int32_t WAKE_UP_CODE3 = 902012;
inline constexpr int32_t ADD_FORMATION_CODE1 = 902047;
inline constexpr int32_t ADD_FORMATION_CODE2 = 902048;
// The codes of this group have gaps, as from 902048 to 902112.
inline constexpr int32_t ADD_FORMATION_CODE3 = 902112;
inline constexpr int32_t ADD_FORMATION_CODE4 = 902183;
inline constexpr int32_t ADD_FORMATION_CODE5 = 902192;
inline constexpr int32_t CALL_UP_CODE = 902036;

// Growth
inline constexpr int32_t MAX_STARS = 5;
// Changing the number of items means changing the array's size too: a missing initializer would
// leave an id of 0.
inline constexpr std::array<int32_t, 4> LEVEL_UP_ITEM_LIST = {6300, 6301, 6302, 6303};
extern const ConstantMap<int32_t, int32_t> LEVEL_UP_ITEM2ADD_EXP_DIC;
/// Shards, and the factor for the attributes, by star.
extern const ConstantMap<int32_t, int32_t> STAR_LEVEL_UP_NEED_DIC;
extern const ConstantMap<int32_t, float> STAR_LEVEL_UP_ADD_DIC;
extern const ConstantMap<int32_t, int32_t> QUALITY2ADDLEVEL_DIC;

// Animation of the models
inline constexpr char ANIMATOR_PARAM_STATE[] = "State";
inline constexpr char ANIMATOR_READY_COMBAT_NAME[] = "Ready";
inline constexpr int32_t ANIMATOR_READY_COMBAT_ID = 9;

// Texts in the current language
std::string LEFT_ITEM_STR();
// The names with FORMAT return patterns whose placeholders the caller fills in.
std::string COST_STRING_FORMAT();
std::string MESSAGE_TITLE_STR();
std::string MESSAGE_BUTTON_STR();
std::string STAR_LEVELUP_SHARD_FORMAT();
std::string TEAM_MEM_NUM_FORMAT();
std::string ADD_FORMATION_BTN();
std::string CALL_BTN();
std::string SHARD_NUM_FORMAT();

}  // namespace SmallPartnerPacketRule

}  // namespace game
