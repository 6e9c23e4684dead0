/*
 * Turns battle events into floating numbers at the fighters, and into a sum at a team's panel when
 * a skill's hit ends. The event handlers pick an amount and a text type and pass them to
 * ShowOnFighter, which finds the spot on the body, while OnHitEnd goes straight to ShowUIDamages.
 * Both ways borrow a widget from a pool filled in OnCreated, and the widget's completion callback
 * puts it back.
 */
#include "combat/hud/overlays/CombatDamagesHUDController.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/bars/TeamInfoController.h"
#include "combat/states/ReactionEventState.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Clamp.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(CombatDamagesHUDController, HUDTemplate, UIHUDTemplate, UIHUDPanel)

using Controller = CombatDamagesHUDController;

// A reaction is found only while the fighter is being attacked and its current event state is a
// ReactionEventState. Otherwise the result is null, and OnHitDamage falls back to a plain attack
// number.
static const ReactionEffectEvent* FindReaction(const SceneObject& body) {
    const auto* fighter = body.Get<Combatant>();
    if (!fighter || !fighter->IsBeingAttacked()) return nullptr;
    const auto* state = dynamic_cast<const ReactionEventState*>(fighter->EventState.get());
    return state ? state->ReactionEvent() : nullptr;
}

// The order settles which trait wins when several are set: a critical hit that is also blocked
// reads as Crit, and a miss beats everything. Only without a trait does the sign decide, so -30
// gives Heal, while 30 and 0 give Attack.
static eDamageTextType ChooseStyle(const ReactionEffectEvent& reaction, int32_t shownDamage) {
    if (reaction.IsMiss) return eDamageTextType::Miss;
    if (reaction.IsAbsorb) return eDamageTextType::Absorb;
    if (reaction.IsCritical) return eDamageTextType::Crit;
    if (reaction.IsBlocked()) return eDamageTextType::Block;
    return shownDamage < 0 ? eDamageTextType::Heal : eDamageTextType::Attack;
}

void Controller::OnCreated() {
    numbers.Fill(*HUDTemplate, GetSceneObject(), MAX_NUM_COMBATANTS);
    totals.Fill(*UIHUDTemplate, *UIHUDPanel, MAX_NUM_TEAMS);
}

void Controller::OnEnabled() {
    EventManager::AddListener(this, &Controller::OnHitDamage);
    EventManager::AddListener(this, &Controller::OnDamage);
    EventManager::AddListener(this, &Controller::OnHeal);
    EventManager::AddListener(this, &Controller::OnHitEnd);
    EventManager::AddListener(this, &Controller::OnRemoveCombatant);
    EventManager::AddListener(this, &Controller::OnCombatExit);
}

void Controller::OnDisabled() {
    EventManager::RemoveListener(this, &Controller::OnHitDamage);
    EventManager::RemoveListener(this, &Controller::OnDamage);
    EventManager::RemoveListener(this, &Controller::OnHeal);
    EventManager::RemoveListener(this, &Controller::OnHitEnd);
    EventManager::RemoveListener(this, &Controller::OnRemoveCombatant);
    EventManager::RemoveListener(this, &Controller::OnCombatExit);
    // Takes back the widgets still on loan, without waiting for their callbacks.
    numbers.PutAll();
    totals.PutAll();
}

void Controller::ShowDamages(SceneObject& spawn_point, const Vec3& offset, int32_t damage, eDamageTextType text_type) {
    CombatDamagesHUD& number = numbers.Get();
    number.ShowDamage(damage, spawn_point, offset, text_type, {this, [this, &number] { numbers.Put(number); }});
}

void Controller::ShowMiss(SceneObject& spawn_point, const Vec3& offset) {
    ShowDamages(spawn_point, offset, 0, eDamageTextType::Miss);
}

void Controller::ShowUIDamages(SceneObject& spawn_point, int32_t damage) {
    CombatDamagesUIHUD& total = totals.Get();
    total.ShowDamage(damage, spawn_point, {this, [this, &total] { totals.Put(total); }});
}

void Controller::ShowOnFighter(const Ref<SceneObject>& body, int32_t amount, eDamageTextType type) {
    const auto* fighter = body ? body->Get<Combatant>() : nullptr;
    if (!fighter) return;
    SceneObject& point =
        fighter->DamageTextTarget ? *fighter->DamageTextTarget : fighter->GetFXHelper().ChestNubTransform();
    ShowDamages(point, type == eDamageTextType::Heal ? fighter->healingTextOffset : fighter->damageTextOffset, amount,
                type);
}

void Controller::OnHitDamage(const CombatHitDamageEvent& event) {
    const auto* reaction = event.TargetCombatant ? FindReaction(*event.TargetCombatant) : nullptr;
    if (!reaction) return ShowOnFighter(event.TargetCombatant, event.ShowDamage, eDamageTextType::Attack);
    // With a shield the amount is Damage, yet the style still follows ShowDamage. Shield 50,
    // Damage 80 and ShowDamage 30 give 80 in the Attack style if no trait applies. A miss passes 0
    // whatever the event carries.
    const int32_t amount = event.Shield > 0 ? event.Damage : event.ShowDamage;
    ShowOnFighter(event.TargetCombatant, reaction->IsMiss ? 0 : amount, ChooseStyle(*reaction, event.ShowDamage));
}

void Controller::OnDamage(const CombatDamageEvent& event) {
    // Damage of other kinds than the three below keeps the Attack look.
    eDamageTextType type = eDamageTextType::Attack;
    if (event.DamageType == eDamageEffectType::Poisoning) type = eDamageTextType::Poisoning;
    if (event.DamageType == eDamageEffectType::Bleeding) type = eDamageTextType::Bleeding;
    if (event.DamageType == eDamageEffectType::Fire) type = eDamageTextType::Fire;
    ShowOnFighter(event.Target, event.ShowDamage, type);
}

void Controller::OnHeal(const CombatHealEvent& event) {
    ShowOnFighter(event.Target, event.ShowHeal, eDamageTextType::Heal);
}

void Controller::OnHitEnd(const CombatHitEndEvent& event) {
    if (!event.SkillEvent || !event.SkillEvent->Target) return;
    // Added up in 64 bits and clamped only when shown, so that a sum of 3,000,000,000 becomes
    // 2,147,483,647 instead of wrapping round to a negative number.
    int64_t total = 0;
    for (const auto& effect : event.SkillEvent->Children) {
        if (const auto* reaction = dynamic_cast<const ReactionEffectEvent*>(effect.get()))
            total += reaction->TotalDamage;
    }
    const auto* panel =
        TeamInfoController::OfSide(CombatLogic::Instance().GetSide(event.SkillEvent->Target->TeamIndex));
    if (total > 0 && panel && panel->damageTextTarget) ShowUIDamages(*panel->damageTextTarget, ClampToInt32(total));
}

void Controller::OnRemoveCombatant(const CombatRemoveCombatantEvent& event) {
    const SceneObject& body = event.Combatant->GetSceneObject();
    // A number's target may be the body itself or a point below it, such as the chest, so both are
    // compared. Numbers on other fighters run on.
    for (const Ref<CombatDamagesHUD>& number : numbers.GetLent()) {
        if (number->target && (number->target == &body || number->target->IsBelow(body))) number->OnShowComplete();
    }
}

}  // namespace game
