/*
 * Keeps a fighter's numbers and flags in two maps, where a missing key differs from a stored 0 or
 * false. The getters hide that difference, while the Has methods, Merge and IsInit depend on it. A
 * set can therefore be a complete record or just a few changes to merge into one.
 */
#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

#include <map>

namespace game {

// The order matters: IsFlag treats the run from CanRevive to FreezeHitReaction as flags. A new
// flag must go inside that run and a new integer outside it, like CriticalFactorAdd.
ENUM(eCombatantAttribute, MaxHp, Hp, MaxMp, Mp, Speed, Shield, Miss, Critical, CriticalFactor, PhysicAttack,
     MagicAttack, PhysicDefend, MagicDefend, Penetration, SpellPenetration, DamageReduction, Stun, HpRecover, CanRevive,
     CanUseManualSkill, CanNormalAttack, CanUseComboSkill, Slow, FreezeHitReaction, CriticalFactorAdd)

/// A fighter's attributes, or some of them. An absent one reads as 0 or false.
class CombatantAttributes {
public:
    using eAttribute = eCombatantAttribute;
    using enum eCombatantAttribute;

    // Counts the enumerators, now 19 integers and 6 flags, so IsInit expects 25 entries and
    // follows the enum when it grows.
    static int GetAttributeCount() { return int(NamesOf(eAttribute()).Members().size()); }
    static bool IsFlag(eAttribute attr) { return attr >= CanRevive && attr <= FreezeHitReaction; }

    // The caller must choose the setter that fits the attribute. Nothing here checks it against
    // IsFlag, and a key in both maps would count twice in IsInit.
    void SetIntAttr(eAttribute attr, int32_t value) { m_intAttrs[attr] = value; }
    // The presence check comes first because at() throws for a missing key.
    int32_t GetIntAttr(eAttribute attr) const { return HasIntAttr(attr) ? m_intAttrs.at(attr) : 0; }
    bool HasIntAttr(eAttribute attr) const { return m_intAttrs.contains(attr); }
    void SetBoolAttr(eAttribute attr, bool value) { m_boolAttrs[attr] = value; }
    bool GetBoolAttr(eAttribute attr) const { return HasBoolAttr(attr) && m_boolAttrs.at(attr); }
    bool HasBoolAttr(eAttribute attr) const { return m_boolAttrs.contains(attr); }
    // Refers to the live map, so later setters and Clear show through it.
    const std::map<eAttribute, int32_t>& IntAttrs() const { return m_intAttrs; }
    const std::map<eAttribute, bool>& BoolAttrs() const { return m_boolAttrs; }

    void Clear() { *this = {}; }
    /// Takes over the other set's values. Returns the difference of each integer and the new value of each flag that
    /// changed or appeared.
    CombatantAttributes Merge(const CombatantAttributes& from);
    /// True if the set holds every attribute.
    bool IsInit() const { return std::ssize(m_intAttrs) + std::ssize(m_boolAttrs) == GetAttributeCount(); }

    int32_t getMaxHP() const { return GetIntAttr(MaxHp); }
    // Gives 0 while absent, unlike Combatant::GetHP, which gives 1 and so lets IsAlive hold before
    // the attribute is there.
    int32_t getHp() const { return GetIntAttr(Hp); }
    int32_t getMaxMP() const { return GetIntAttr(MaxMp); }
    int32_t getMp() const { return GetIntAttr(Mp); }
    int32_t getSpeed() const { return GetIntAttr(Speed); }
    int32_t getShield() const { return GetIntAttr(Shield); }
    int32_t getMiss() const { return GetIntAttr(Miss); }
    int32_t getCrit() const { return GetIntAttr(Critical); }
    int32_t getCritFactor() const { return GetIntAttr(CriticalFactor); }
    int32_t getCritFactorAdd() const { return GetIntAttr(CriticalFactorAdd); }
    int32_t getPATK() const { return GetIntAttr(PhysicAttack); }
    int32_t getMATK() const { return GetIntAttr(MagicAttack); }
    int32_t getPDEF() const { return GetIntAttr(PhysicDefend); }
    int32_t getMDEF() const { return GetIntAttr(MagicDefend); }
    int32_t getPenetration() const { return GetIntAttr(Penetration); }
    int32_t getSpellPenetration() const { return GetIntAttr(SpellPenetration); }
    int32_t getDamageReduction() const { return GetIntAttr(DamageReduction); }
    int32_t getStun() const { return GetIntAttr(Stun); }
    int32_t getHpRecover() const { return GetIntAttr(HpRecover); }
    bool canUseManualSkill() const { return GetBoolAttr(CanUseManualSkill); }
    bool canNormalAttack() const { return GetBoolAttr(CanNormalAttack); }
    bool canUseComboSkill() const { return GetBoolAttr(CanUseComboSkill); }
    bool isSlow() const { return GetBoolAttr(Slow); }

private:
    std::map<eAttribute, int32_t> m_intAttrs;
    std::map<eAttribute, bool> m_boolAttrs;
};

}  // namespace game
