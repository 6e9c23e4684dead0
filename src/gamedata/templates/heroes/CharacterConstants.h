#pragma once

#include "core/Names.h"
#include "gamedata/templates/tables/OrderedMap.h"

#include <cstdint>
#include <string>

/// The attributes and roles of characters, with their numbers on the server.
namespace game::CharacterConstants {

enum class eCombatAttribute : int32_t {
    MaxHp,
    MaxMp,
    Speed,
    Miss,
    Critical,
    CriticalFactor,
    PhysicAttack,
    MagicAttack,
    PhysicDefend,
    MagicDefend,
    Penetration,
    SpellPenetration,
    DamageReduction,
    Stun,
    HpRecover,
};
/// The text ids of the attributes' names.
extern const OrderedMap<eCombatAttribute, std::string> AllAttributesName;
/// The attributes by their names in the player's data.
extern const OrderedMap<std::string, eCombatAttribute> CombatAttributeNames;

enum class eRaceAttribute : int32_t { None, Jin, Mu, Shui, Huo, Tu, Max };
namespace Atribute {
inline constexpr int32_t HUO = 6, SHUI = 7, JIN = 6, MU = 5, TU = 5;
}

enum class eGender : int32_t { Male = 1, Female = 2 };
enum class eRole : int32_t { Hero, Partner, Enemy, NPC, Summon };

/// "model_" and one of these is the model of a race's hero.
inline constexpr const char* RaceHeroNames[] = {"none", "yuanhao", "dodurer", "linglong", "lieyan", "huanggang"};

}  // namespace game::CharacterConstants
