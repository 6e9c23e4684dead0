#pragma once

#include "combat/fighter/CombatantAttributes.h"
#include "combat/fighter/TeamData.h"
#include "combat/sync/CombatSyncEvents.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/Component.h"
#include "gamedata/templates/heroes/BuffTemplateManager.h"

namespace MoveEditor {
struct PlayHitReactionProperties;
}

namespace game {

class Combatant;
struct CombatEvent;

ENUM(BattleState, WaitingOnEvents, AttackInProgress, NextAttackCanStart, BattleOver, Conversation, Guide, Lobby)

/// Base of the components that play a battle on the stage. Fighters only use this interface, so their states work with
/// both protocols. Each driver overrides what its protocol supports.
class CombatDriver : public Component {
    DESCRIBE(CombatDriver, Component)
public:
    using CombatantCallbackVoid = Delegate<void(Combatant&)>;
    using CombatantCallbackBool = Delegate<bool(Combatant&)>;

    /// The driver of the current battle, or null.
    static CombatDriver* Current();
    /// Call this before the first fighter is set up. The driver stays current until another one calls this, or it is
    /// destroyed.
    void MakeCurrent();

    /// Fighters are idle unless both are true.
    virtual bool IsInCombatView() const;
    virtual bool IsCombatInit() const = 0;
    virtual int GetTurn() const = 0;
    /// The playback speed that the player chose.
    virtual float TimeScale() const { return 1; }

    /// Null for an empty slot, and for any address that is out of range.
    virtual Combatant* GetCombatant(const CombatantIndex& index) const = 0;
    /// All fighters on the stage.
    virtual std::vector<Combatant*> GetCombatants() const = 0;
    void ForEach(const CombatantCallbackVoid& callback) const;
    /// Stops at the first fighter for which the callback gives false.
    void ForEachWhile(const CombatantCallbackBool& callback) const;

    /// Called when the fighter's skill or revival has ended. For a skill that can't be played, StartSkill calls this
    /// itself.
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
    /// A hit of the fighter's skill lands. Returns true if the driver has applied the damage, so that GetDamageDataList
    /// isn't needed.
    virtual bool PlayHit(Combatant& /*attacker*/, const MoveEditor::PlayHitReactionProperties&) { return false; }
    virtual Task AddCombatantAsync(CombatantData data, CombatantAttributes attributes);
    virtual void RemoveCombatant(const CombatantIndex&) {}
    /// The anchor "f2" of the defenders' formation, or null.
    virtual SceneObject* GetDefendersCameraAnchor() const { return nullptr; }
    /// Shows the close-up of a skill, and calls back when it has closed.
    virtual void PlaySkillCinematic(const std::string& fighterName, const std::string& moveName,
                                    const Delegate<void()>& onClose);

protected:
    /// Stops the actions and effects of all fighters.
    void StopCombatants();
};

// The current driver's fighters. For a fighter that isn't on the stage, the result is null, or lacks it.
Combatant* FindCombatant(const std::optional<CombatantIndex>& index);
std::vector<Combatant*> FindCombatants(const std::vector<CombatantIndex>& indices);
std::vector<Combatant*> GetAllCombatants();

}  // namespace game
