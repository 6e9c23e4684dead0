#pragma once

#include "combat/fighter/CombatantAttributes.h"
#include "combat/fighter/TeamData.h"
#include "combat/sync/CombatSyncEvents.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/Component.h"
#include "gamedata/templates/BuffTemplateManager.h"

namespace MoveEditor {
struct PlayHitReactionProperties;
}

namespace game {

class Combatant;
struct CombatEvent;

ENUM(BattleState, WaitingOnEvents, AttackInProgress, NextAttackCanStart, BattleOver, Conversation, Guide, Lobby)

/// Base of the components that play a battle on the stage. Fighters know their driver only as this, so the same states
/// serve both protocols. Each driver overrides what its protocol has.
class CombatDriver : public Component {
    DESCRIBE(CombatDriver, Component)
public:
    /// The driver that the fighters answer to; null when there is none.
    static CombatDriver* Current();
    /// Call it before the first fighter is set up. It holds until another driver calls it or this one is destroyed.
    void MakeCurrent();

    /// Fighters rest unless both are true.
    virtual bool IsInCombatView() const;
    virtual bool IsCombatInit() const = 0;
    virtual int GetTurn() const = 0;
    /// The playback speed that the player chose.
    virtual float TimeScale() const { return 1; }

    /// Null for an empty slot, and for any address that is out of range.
    virtual Combatant* GetCombatant(const CombatantIndex& index) const = 0;
    /// All fighters on the stage.
    virtual std::vector<Combatant*> GetCombatants() const = 0;

    /// The fighter's skill or revival is over. For a skill that can't be played it comes from inside StartSkill.
    virtual void EndSkill(Combatant& fighter) = 0;

    // The live protocol.

    /// One record for each hit of a skill on a target, the first hit's last.
    virtual std::vector<CombatDamageSyncData> GetDamageDataList(int hitTimes, const CombatantIndex& source,
                                                                const CombatantIndex& target, int32_t skillId);
    /// Lets the record's target react; false if it isn't on the stage.
    virtual bool StartEffect(const CombatDamageSyncData& damage);
    virtual eSpecialBuffState GetCurrentBuffState(const CombatCharacterSyncData&) const {
        return eSpecialBuffState::None;
    }
    /// The slow motion in which a fighter falls.
    virtual void PlayRadialBlurEffect(Combatant&) {}
    virtual bool IsRadialBlurEffect() const { return false; }

    // The event-tree protocol.

    virtual void OnCombatEventEnd(CombatEvent&) {}
    /// A hit of the fighter's skill lands. True if the driver has dealt it out, so that no GetDamageDataList is wanted.
    virtual bool PlayHit(Combatant& /*attacker*/, const MoveEditor::PlayHitReactionProperties&) { return false; }
    virtual Task AddCombatantAsync(CombatantData data, CombatantAttributes attributes);
    virtual void RemoveCombatant(const CombatantIndex&) {}
    /// The anchor "f2" of the defenders' formation, or null.
    virtual SceneObject* GetDefendersCameraAnchor() const { return nullptr; }
    /// Shows the close-up of a skill, and calls back when it has closed.
    virtual void PlaySkillCinematic(const std::string& fighterName, const std::string& moveName,
                                    const Delegate<void()>& onClose);

protected:
    /// Stops what all fighters do, and their effects.
    void StopCombatants();
};

// The current driver's fighters. Those that aren't on the stage give null, or are left out.
Combatant* FindCombatant(const std::optional<CombatantIndex>& index);
std::vector<Combatant*> FindCombatants(const std::vector<CombatantIndex>& indices);
std::vector<Combatant*> GetAllCombatants();

}  // namespace game
