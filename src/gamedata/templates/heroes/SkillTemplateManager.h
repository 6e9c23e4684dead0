/*
 * Describes a skill as the client uses it and declares the manager that keeps all skills by id.
 * The manager fills SkillTemplate objects from the combat tables and gives them out as shared
 * pointers to const, so callers can read a skill but not change it. Fields without a column keep
 * the defaults written here, so a changed default changes each skill that is read.
 */
#pragma once

#include "gamedata/templates/tables/TemplateIndex.h"
#include "gamedata/templates/world/MovePlaces.h"

namespace VQ::DataCache {
struct ConditionCombat;
}

namespace game {

// Table numbers are cast straight to these enums, so the order of the names is part of the data
// format. INVALID = -1 makes the next name 0; here ACTIVE is 1.
ENUM(eSkillType, INVALID = -1, NORMAL, ACTIVE, PASSIVE, MANUAL, COMBO)
ENUM(eSkillSelectTargetType, None, ENEMY_TEMPLATE, ENEMY_ALL, SELF, FRIEND_TEMPLATE, FRIEND_ALL, All_NOT_SELF,
     ENEMY_RANDOM, FRIEND_RANDOM)
ENUM(eSkillSelectType, INVALID = -1, AUTO, MANUAL_ENEMY, MANUAL_TEAMMATE, MAX)
ENUM(eSkillElemental, INVALID = -1, None, Gold, Wood, Water, Fire, Earth, Max)
ENUM(eSkillDamageType, INVALID = -1, Physic, Magic, PandM, Max)
ENUM(eEnvironmentHideType, INVALID = -1, NONE, FADE, BLACK)
ENUM(eSkillTriggerType, INVALID = -1, NONE, ON_COMBAT_READY, BEFORE_MANUAL, AFTER_MANUAL, AFTER_ATTACKED_BY_NORMAL,
     AFTER_ATTACKED_BY_MANUAL, ON_DAMAGE_TARGET, ON_LITTLE_FLOW, ON_LARGE_FLOW, ON_BEAT_BACK, ON_BEAT_DOWN, ON_FROZEN,
     ON_DOUBLE_HIT, BEFORE_ATTACKED_BY_MANUAL, ON_TEAMMATE_DEBUFF, ON_TEAMMATE_DEATH, ON_ENEMY_DEATH, ON_DEATH,
     ON_SELF_DEATH, ON_SELF_RELIVE, ON_SELF_CRITICAL, ON_SELF_SELECTED, MAX)
/// Bit flags.
enum class eSpecialFlags : int32_t { None = 0, UseInDeath = 2, SelectDeath = 4 };

struct SkillTemplate {
    int32_t ID = 0;
    std::string Icon;
    std::string Name;
    /// Has placeholders for the numbers of its impacts: "<21001,1,%>".
    std::string Description;
    eSkillType Type = eSkillType::NORMAL;
    eSkillSelectTargetType SelectTargetType = eSkillSelectTargetType::None;
    int32_t SPCost = 0;
    /// Turns that pass before its first use, and after each one.
    int32_t CombatInitCooldown = 0;
    int32_t MaxCooldown = 0;
    /// "Moves.Skill_01": the layer and the state.
    std::string AnimatorStateFullPathName;
    MoveEditor::eSkillTargetPositionType TargetPosition{};
    MoveEditor::eSkillActionPositionType ActionPosition{};
    float TargetDistance = 0;
    // Reading the table doesn't touch this, so it stays true.
    bool IgnoreCollide = true;
    bool HideOthers = false;
    eEnvironmentHideType FadeEnvironment = eEnvironmentHideType::NONE;
    // Comes from the column IsMustHit: a skill that must hit skips the check.
    bool IgnoreHitCheck = false;

    // The server sends nothing yet for these.
    std::string BuffDescription;
    eSkillSelectType SelectType = eSkillSelectType::AUTO;
    eSkillElemental Elemental = eSkillElemental::None;
    eSkillDamageType DamageType = eSkillDamageType::Physic;
    eSkillTriggerType TriggerType = eSkillTriggerType::NONE;
    eSpecialFlags SpecialFlags = eSpecialFlags::None;
    bool IsDefault = false;
    bool ExecImmediately = false;
    int32_t DoubleHitCount = 0;
    bool ShowInSkillBar = false;
    bool Async = false;
    bool IgnoreCriticalCheck = false;
    int32_t UseTimesPerTurn = 0;
    std::vector<int32_t> Impacts;

    /// The state without the layer.
    std::string MoveName() const;
    // The type alone isn't enough, as NORMAL is also the value of a skill whose type was never
    // set.
    bool IsNormalAttack() const { return Type == eSkillType::NORMAL && IsDefault; }
    bool CanUseInDeath() const { return Has(eSpecialFlags::UseInDeath); }
    bool CanSelectDeath() const { return Has(eSpecialFlags::SelectDeath); }

private:
    // Tests one bit, so flags can be combined: a value of 6 has both UseInDeath (2) and
    // SelectDeath (4). Asking for None gives false, whatever is set.
    bool Has(eSpecialFlags flag) const { return static_cast<int32_t>(SpecialFlags) & static_cast<int32_t>(flag); }
};

class SkillTemplateManager {
public:
    static SkillTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionCombat& tables);

    /// Null, with a warning, when there is none.
    std::shared_ptr<const SkillTemplate> GetTemplate(int32_t id) const;

private:
    // Holds shared pointers, so a skill that a caller still has stays valid after the tables are
    // read again.
    TemplateIndex<int32_t, SkillTemplate> skills;
};

}  // namespace game
