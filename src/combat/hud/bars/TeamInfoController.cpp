/*
 * Sums the health of one side's fighters from combat events and shows it with the leader's
 * portrait, level and name. The handlers turn their events into signed changes, and Change adds
 * these to targetHp and maxHp and restarts the animation. UpdateStatus then sets the bar to the
 * target at once, while the transition sprite and the label follow shownHp.
 */
#include "combat/hud/bars/TeamInfoController.h"

#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/Easing.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Clamp.h"
#include "engine/base/text/Format.h"
#include "engine/frame/Clock.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(TeamInfoController, teamSide, portraitSprite, levelLabel, nameLabel, healthBar, transitionSprite,
                 healthLabel, damageTextTarget)

static Global<std::map<FormationSide, Ref<TeamInfoController>>> panels;

static const Combatant* FighterOf(const Ref<SceneObject>& body) {
    return body ? body->Get<Combatant>() : nullptr;
}

/// A side with any health left never shows an empty bar.
static float GetFill(int32_t hp, int32_t maxHp) {
    // No maximum yet counts as full, like the bar in OnEnabled. Otherwise health above zero is
    // squeezed into 0.01 to 1: 500 of 1000 gives 0.505, and 1 of 1000 about 0.011.
    if (maxHp < 1) return 1;
    return hp > 0 ? float(hp) / float(maxHp) * 0.99f + 0.01f : 0;
}

TeamInfoController* TeamInfoController::OfSide(FormationSide side) {
    // A disabled panel stays in the map, hence the check below.
    const Ref panel = (*panels)[side];
    return panel && panel->IsActiveAndEnabled() ? panel.Get() : nullptr;
}

template <class Event>
void TeamInfoController::Listen(void (TeamInfoController::*handler)(const Event&)) {
    // The listener is added once and tests the panel at each event, so disabling and enabling it
    // needs no new subscription.
    const auto whileEnabled = [this, handler](const Event& event) {
        if (IsActiveAndEnabled()) (this->*handler)(event);
    };
    EventManager::AddListener<Event>({this, whileEnabled});
}

void TeamInfoController::OnCreated() {
    // Subscribed without Listen, so that a disabled panel also drops its sums when combat ends.
    EventManager::AddListener<CombatExitEvent>({this, [this](auto&) { OnCombatExit(); }});
    Listen(&TeamInfoController::OnBatchNumber);
    Listen(&TeamInfoController::OnHitDamage);
    Listen(&TeamInfoController::OnDamage);
    Listen(&TeamInfoController::OnHeal);
    Listen(&TeamInfoController::OnAddCombatant);
    Listen(&TeamInfoController::OnRemoveCombatant);
    Listen(&TeamInfoController::OnAttributes);
}

void TeamInfoController::OnEnabled() {
    (*panels)[teamSide] = this;
    if (healthBar) healthBar->SetValue(1);
    for (const Ref<Label>& label : {healthLabel, levelLabel, nameLabel}) {
        if (label) label->SetText("");
    }
}

void TeamInfoController::OnBatchNumber(const CombatBatchNumberEvent& event) {
    const CombatLogic& combat = CombatLogic::Instance();
    const auto wave = combat.TeamDatas.find(event.Index);
    const CombatantData* leader = wave == combat.TeamDatas.end() ? nullptr : wave->second.LeaderData();
    if (!leader || combat.GetSide(event.Index.Team) != teamSide) return;
    if (portraitSprite) portraitSprite->SetSpriteName(leader->Portrait + "_Main");
    if (levelLabel) levelLabel->SetText(leader->Level);
    if (nameLabel) nameLabel->SetText(leader->Name);
}

void TeamInfoController::OnHitDamage(const CombatHitDamageEvent& event) {
    // Widened before the sign is turned, as the lowest int32 has no positive counterpart.
    Change(FighterOf(event.TargetCombatant), -int64_t{event.Damage});
}

void TeamInfoController::OnDamage(const CombatDamageEvent& event) {
    Change(FighterOf(event.Target), -int64_t{event.Damage});
}

void TeamInfoController::OnHeal(const CombatHealEvent& event) {
    // Healing counts up to the side's missing health: at 950 of 1000, a heal of 80 adds 50.
    Change(FighterOf(event.Target), std::min<int64_t>(event.Heal, int64_t{maxHp} - targetHp));
}

void TeamInfoController::OnAddCombatant(const CombatAddCombatantEvent& event) {
    Change(event.Combatant.Get(), event.Combatant->GetHP(), event.Combatant->Attributes.getMaxHP());
}

// Takes out what the fighter still contributes. Removing one with 300 of 1000 turns 1300 of 3000
// into 1000 of 2000; a dead one lowers just the maximum. The event must come while its attributes
// can still be read.
void TeamInfoController::OnRemoveCombatant(const CombatRemoveCombatantEvent& event) {
    Change(event.Combatant.Get(), -int64_t{event.Combatant->GetHP()}, -int64_t{event.Combatant->Attributes.getMaxHP()});
}

void TeamInfoController::OnAttributes(const CombatAttributesEvent& event) {
    Change(event.Combatant.Get(), event.Delta.getHp(), event.Delta.getMaxHP());
}

void TeamInfoController::OnCombatExit() {
    // Stopped first, or its next step would overwrite the cleared shownHp with a value eased from
    // the old one.
    animation.Stop();
    targetHp = shownHp = maxHp = 0;
    UpdateStatus();
}

// The sums are made in 64 bits and then clamped, so large changes can't wrap, and health stops at
// 0. The new animation starts from shownHp, wherever the stopped one had got to.
void TeamInfoController::Change(const Combatant* fighter, int64_t hpChange, int64_t maxChange) {
    if (!fighter || CombatLogic::Instance().GetSide(fighter->Index().TeamIndex) != teamSide) return;
    targetHp = std::max(0, ClampToInt32(targetHp + hpChange));
    maxHp = ClampToInt32(maxHp + maxChange);
    animation.Stop();
    animation = StartTask(StartHealthBarAnimation());
}

Task TeamInfoController::StartHealthBarAnimation() {
    const int32_t from = shownHp;
    // Time runs at twice the clock's pace here. The status is drawn before the end is tested, so
    // the final value appears, and so does a change of the maximum alone.
    for (float t = 0;; t += 2 * GetClock().delta) {
        shownHp = EaseIn(from, targetHp, t);
        UpdateStatus();
        if (shownHp == targetHp) co_return;
        co_await NextFrame();
    }
}

void TeamInfoController::UpdateStatus() {
    if (healthBar) healthBar->SetValue(GetFill(targetHp, maxHp));
    if (transitionSprite) transitionSprite->SetFillAmount(GetFill(shownHp, maxHp));
    if (healthLabel) healthLabel->SetText(maxHp < 1 ? "" : Format("{0}/{1}", shownHp, maxHp));
}

}  // namespace game
