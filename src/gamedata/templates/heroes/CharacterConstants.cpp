/*
 * Holds two lookup tables for combat attributes: from an attribute to the text id of its name, and
 * from a key in the player's data to the attribute. They are separate lists, so a new attribute
 * has to be entered in both to be shown and read.
 */
#include "gamedata/templates/heroes/CharacterConstants.h"

namespace game::CharacterConstants {

using enum eCombatAttribute;

// MaxMp has no entry, so code that looks up a name must allow for finding none.
const OrderedMap<eCombatAttribute, std::string> AllAttributesName{
    {MaxHp, "ID_MaxHP"},
    {Speed, "ID_COMBAT_TIPS_ATTR_SPEED"},
    {Miss, "ID_COMBAT_TIPS_ATTR_MISS"},
    {Critical, "ID_COMBAT_TIPS_ATTR_CRITICAL"},
    {CriticalFactor, "ID_COMBAT_TIPS_ATTR_CRITICAL_FACTOR"},
    {PhysicAttack, "ID_COMBAT_TIPS_ATTR_PHYSIC_ATTACK"},
    {MagicAttack, "ID_COMBAT_TIPS_ATTR_MAGIC_ATTACK"},
    {PhysicDefend, "ID_COMBAT_TIPS_ATTR_PHYSIC_DEFEND"},
    {MagicDefend, "ID_COMBAT_TIPS_ATTR_MAGIC_DEFEND"},
    {Penetration, "ID_COMBAT_TIPS_ATTR_PENETRATION"},
    {SpellPenetration, "ID_COMBAT_TIPS_ATTR_SPELL_PENETRATION"},
    {DamageReduction, "ID_COMBAT_TIPS_ATTR_DAMAGE_REDUCTION"},
    {Stun, "ID_COMBAT_TIPS_ATTR_STUN"},
    {HpRecover, "ID_COMBAT_TIPS_ATTR_HP_RECOVER"},
};

// The keys don't always resemble the enumerators: "dodgerating" is Miss and "patk" is
// PhysicAttack. Unlike AllAttributesName, this list has MaxMp.
const OrderedMap<std::string, eCombatAttribute> CombatAttributeNames{
    {"maxhp", MaxHp},
    {"maxmp", MaxMp},
    {"speed", Speed},
    {"dodgerating", Miss},
    {"critical", Critical},
    {"criticalfactor", CriticalFactor},
    {"patk", PhysicAttack},
    {"matk", MagicAttack},
    {"pdef", PhysicDefend},
    {"mdef", MagicDefend},
    {"penetration", Penetration},
    {"spellpenetration", SpellPenetration},
    {"damagereduction", DamageReduction},
    {"stun", Stun},
    {"hprecover", HpRecover},
};

}  // namespace game::CharacterConstants
