/*
 * Lends health bar widgets from a pool and passes the fighters' hit points on to their bars.
 * HealthBarHUDController fills the pool when it is created and gives each loaned widget a callback
 * that brings it back. HealthBarMainController listens to combat events and updates a fighter's 3D
 * bar, its borrowed bar, or both, depending on which exist.
 */
#include "combat/hud/bars/HealthBarHUDController.h"

#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "combat/hud/bars/HealthBar3D.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(HealthBarHUDController, HUDTemplate)
DESCRIBE_MEMBERS(HealthBarMainController)

static Global<Ref<HealthBarHUDController>> instance;

HealthBarHUDController* HealthBarHUDController::Instance() {
    return instance->Get();
}

void HealthBarHUDController::OnCreated() {
    *instance = this;
    pool.Fill(*HUDTemplate, GetSceneObject(), MAX_NUM_COMBATANTS);
}

HealthBarHUD& HealthBarHUDController::GetHUDFromPool() {
    if (pool.IsEmpty())
        QZ::Debug::Log(
            "HUD pool length too small. GetHUDFromPool() called but pool is empty. New HUD instance created");
    HealthBarHUD& widget = pool.Get();
    // Set anew for each loan, since Recycle empties the callback before calling it.
    widget.recycleCallback = {this, [this, &widget] { pool.Put(widget); }};
    return widget;
}

// Takes the fighter's present hit points, not the amount in the event, so the bars can't drift
// from the fighter. The event must therefore be sent after the hit points have changed. A missing
// body, or one without a Combatant, is ignored.
static void ShowHp(const Ref<SceneObject>& body) {
    const auto* fighter = body ? body->Get<Combatant>() : nullptr;
    if (!fighter) return;
    if (auto* bar = body->Get<HealthBar3D>()) bar->SetCurrentHp(fighter->GetHP());
    if (fighter->HealthBar) fighter->HealthBar->SetHp(fighter->GetHP());
}

static void ShowAttributes(const CombatAttributesEvent& event) {
    const Combatant& fighter = *event.Combatant;
    if (auto* bar = fighter.GetSceneObject().Get<HealthBar3D>()) {
        bar->SetMaxHp(fighter.Attributes.getMaxHP());
        bar->SetCurrentHp(fighter.Attributes.getHp());
    }
    if (!fighter.HealthBar) return;
    fighter.HealthBar->SetMaxHp(fighter.Attributes.getMaxHP());
    fighter.HealthBar->SetHp(fighter.Attributes.getHp());
}

// Damage and healing leave the maximum alone, so ShowHp is enough for them; a change of attributes
// can move both values.
void HealthBarMainController::OnCreated() {
    EventManager::AddListener<CombatHitDamageEvent>({this, [](auto& event) { ShowHp(event.TargetCombatant); }});
    EventManager::AddListener<CombatDamageEvent>({this, [](auto& event) { ShowHp(event.Target); }});
    EventManager::AddListener<CombatHealEvent>({this, [](auto& event) { ShowHp(event.Target); }});
    EventManager::AddListener<CombatAttributesEvent>({this, [](auto& event) { ShowAttributes(event); }});
}

}  // namespace game
