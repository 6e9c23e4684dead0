#pragma once

#include "core/Names.h"
#include "gamedata/templates/tables/OrderedMap.h"

#include <cstdint>
#include <string>

/// Names that many screens share: ids of texts, sprites, and the keys of attributes.
namespace game::GameStringValue {

/// One to ten in words.
extern const OrderedMap<int32_t, std::string> CharacterDic;
/// The shops by their types.
extern const OrderedMap<std::string, std::string> StoreTypeDic;

/// The battlefields of the alliances, in the order in which they are shown.
inline constexpr const char* FieldOrderNameList[] = {"shui", "huo", "jin", "mu", "tu", "eastsea"};
extern const OrderedMap<std::string, std::string> FieldNameDic;

/// Whose heads players can choose: "Icon_" and the name make the sprite.
inline constexpr const char* HeroNameArr[] = {"Yuanhao", "Dodurer", "Linglong", "Lieyan", "Huanggang"};

// The grades of the goods that are escorted, the best first.
extern const OrderedMap<std::string, int32_t> DartIndexDic;
extern const OrderedMap<std::string, std::string> DartNameDic;
extern const OrderedMap<std::string, std::string> DartQualityBGDic;
/// The sprite of a grade begins with this.
inline constexpr char DartSprite_Prefix[] = "Yunbiao_Icon_";

/// From the lowest to the highest.
inline constexpr const char* Ladder_Stage_Names[] = {"qingtong", "baiyin", "huangjin", "baijin",
                                                     "zuanshi",  "dashi",  "zongshi",  "wangzhe"};

// What the skills of an alliance raise.
inline constexpr char MaxHP[] = "MaxHP";
inline constexpr char PATK[] = "PATK";
inline constexpr char MATK[] = "MATK";
inline constexpr char PDEF[] = "PDEF";
inline constexpr char MDEF[] = "MDEF";
inline constexpr char Penetration[] = "penetration";
inline constexpr char Spell_penetration[] = "spell_penetration";
inline constexpr char Damage_reduction[] = "damage_reduction";
inline constexpr char Heal_recover[] = "heal_recover";
/// Their sprites, in the order of the skills.
inline constexpr const char* AllianceSkillIconArr[] = {
    "Partner_Icon_Shengming", "Partner_Icon_Gongji",   "Partner_Icon_Mofa",
    "Partner_Icon_Fangyu",    "Partner_Icon_Kangxing", "Skill_Icon_11002401",
    "Skill_Icon_11004901",    "Skill_Icon_11005403",   "Skill_Icon_11000208"};

/// The sprite of a rank. The first three have one each; the others share two, of which isX takes the second.
std::string GetRankIcon(int32_t rank, bool isX = false);

}  // namespace game::GameStringValue
