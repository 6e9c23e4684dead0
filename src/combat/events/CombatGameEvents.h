#pragma once

#include "combat/events/CombatSkillEvent.h"
#include "combat/events/ReactionEvents.h"
#include "shell/events/GameEvent.h"

namespace MoveEditor {
class Move;
}

/// The events that the playback of a battle raises for the screens and the camera.
namespace game {

class Combatant;
struct CombatCharacterSyncData;
struct SkillTemplate;

struct CombatAddCombatantEvent : GameEvent {
    Ref<game::Combatant> Combatant;
};

/// Raised while the fighter is still in its slot.
struct CombatRemoveCombatantEvent : GameEvent {
    Ref<game::Combatant> Combatant;
};

struct CombatAttributesEvent : GameEvent {
    Ref<game::Combatant> Combatant;
    /// The set as it arrived, and what merging it has changed.
    CombatantAttributes Changed;
    CombatantAttributes Delta;
};

struct CombatBatchNumberEvent : GameEvent {
    TeamIndex Index;
    int32_t Last = 0;

    bool Changed() const { return Last != Index.Batch; }
};

struct CombatTurnNumberEvent : GameEvent {
    int32_t CurrentTurn = 0;
    int32_t LastTurn = 0;

    bool Changed() const { return CurrentTurn != LastTurn; }
};

/// Damage without a blow, as from poison. The hit points are lowered already.
struct CombatDamageEvent : GameEvent {
    Ref<SceneObject> Target;
    int32_t Damage = 0;
    int32_t ShowDamage = 0;
    eDamageEffectType DamageType = eDamageEffectType::None;
};

struct CombatHealEvent : GameEvent {
    Ref<SceneObject> Target;
    int32_t Heal = 0;
    int32_t ShowHeal = 0;
    eHealEffectType HealType = eHealEffectType::None;
};

/// A blow has done damage, and the target has begun to react.
struct CombatHitDamageEvent : GameEvent {
    Ref<SceneObject> TargetCombatant;
    int32_t Damage = 0;
    int32_t ShowDamage = 0;
    /// If above 0, the HUD shows Damage instead of ShowDamage.
    int32_t Shield = 0;
};

struct CombatTipsEvent : GameEvent {
    Ref<game::Combatant> Combatant;
    std::shared_ptr<TipsEffectEvent> EffectEvent;
};

/// The attacker is in position, and the skill's animation begins.
struct CombatSkillActionEvent : GameEvent {
    Ref<Combatant> Sender;
    std::shared_ptr<const SkillTemplate> SkillData;
    Ref<MoveEditor::Move> SkillMove;
    /// Combo skills follow.
    bool TriggerCombo = false;
    std::shared_ptr<CombatSkillEvent> SkillEvent;
};

struct CombatTeamsSpawnEvent : GameEvent {
    /// False when the staged entrance begins, true when it is over.
    bool Spawned = false;
};

struct CombatTeamsVictoryEvent : GameEvent {};

struct CombatViewTransitionEvent : GameEvent {
    /// The name of the view that the game flow goes to.
    std::string Destination;
};

struct CombatExitEvent : GameEvent {};

struct CombatLaunchEvent : GameEvent {
    Ref<Combatant> Target;
};

struct CombatLeaveLaunchEvent : GameEvent {
    Ref<Combatant> Target;
};

struct CombatSenderHitEvent : GameEvent {
    Ref<Combatant> Sender;
    MoveEditor::HitEventInfo HitEvent;
    std::shared_ptr<CombatSkillEvent> SkillEvent;

    /// The hit's share of its skill.
    float Weight() const { return HitEvent._hitRxnProps.GetShare(); }
};

struct CombatShowSkillPanelEvent : GameEvent {
    bool IsSkillPanelShown = false;

    void ShowSkillPanel(bool isShown) { IsSkillPanelShown = isShown; }
};

struct CombatHideEvent : GameEvent {
    std::vector<Ref<SceneObject>> HideObjects;
};

struct CombatHitEndEvent : GameEvent {
    Ref<SceneObject> Target;
    std::shared_ptr<CombatSkillEvent> SkillEvent;
};

struct WaitforSelectSkillGameEvent : GameEvent {
    std::shared_ptr<CombatCharacterSyncData> CharacterData;
};

}  // namespace game
