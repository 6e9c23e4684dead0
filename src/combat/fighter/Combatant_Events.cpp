// How skills and effects reach the fighter.

#include "characters/moves/effects/FXHelper.h"
#include "combat/CombatDriver.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "combat/states/HitActionState.h"
#include "combat/states/ReactionEventState.h"
#include "combat/states/SkillEventState.h"
#include "core/runtime/Debug.h"
#include "engine/base/maths/Clamp.h"
#include "shell/events/EventManager.h"

namespace game {

namespace Debug = QZ::Debug;

namespace {

// Reports an effect as over to the current driver, and does nothing when there is none. Effects
// whose work is done within StartEffect end here, as do the stored revive and exile events once
// they are let go.
void EndEvent(CombatEvent& event) {
    if (auto* driver = CombatDriver::Current()) driver->OnCombatEventEnd(event);
}

// Both are tasks of the driver, since the fighter may leave before they end.

Task StartAddCombatant(Ref<CombatDriver> driver, std::shared_ptr<AddCombatantEffectEvent> effect_event) {
    // The end is reported only after the adding has finished. The task holds its own shared
    // pointer, so the event lives until then even if the sender has dropped it.
    co_await driver->AddCombatantAsync(effect_event->Data, effect_event->Attributes);
    driver->OnCombatEventEnd(*effect_event);
}

// Waits until the fighter has no exile event left, then takes it out over two frames. The fighter
// is tested again after each waited frame, before ExileEvent is asked for.
Task StartRemoveCombatant(Ref<CombatDriver> driver, std::shared_ptr<RemoveCombatantEffectEvent> effect_event) {
    const Ref fighter = driver->GetCombatant(effect_event->RemoveIndex);
    while (fighter && fighter->ExileEvent()) co_await NextFrame();
    if (fighter) {
        // States and effects stop while the fighter is still in place. One frame passes before the
        // removal and one after it, so whoever waits for this event goes on only once the fighter
        // is gone.
        fighter->StopStates();
        fighter->GetFXHelper().StopAll(true);
        co_await NextFrame();
        driver->RemoveCombatant(effect_event->RemoveIndex);
        co_await NextFrame();
    } else {
        Debug::LogWarning("There is no fighter to remove at {0}", effect_event->RemoveIndex.ToString());
    }
    // Reached with or without a fighter: an index with nobody on it gives a warning, but its event
    // still ends.
    driver->OnCombatEventEnd(*effect_event);
}

// Yields null when the object is of another class, so EffectType has to agree with the class of
// the event before StartEffect uses the result.
template <class Kind>
std::shared_ptr<Kind> As(const std::shared_ptr<CombatEffectEvent>& effect) {
    return std::dynamic_pointer_cast<Kind>(effect);
}

// Keeps the order of the fighters and gives one object for each. The pointers must not be null.
std::vector<SceneObject*> ObjectsOf(const std::vector<Combatant*>& fighters) {
    std::vector<SceneObject*> objects;
    for (const Combatant* fighter : fighters) objects.push_back(&fighter->GetSceneObject());
    return objects;
}

}  // namespace

// Clears away whatever the fighter is doing, then starts the skill as the new event state. A
// running skill is interrupted, while a state of another kind is stopped.
void Combatant::StartSkill(std::shared_ptr<CombatSkillEvent> skill, CombatEventTree::Nodes combo) {
    if (const auto hit = std::dynamic_pointer_cast<HitActionState>(ActionState)) {
        Debug::LogWarning("StartSkill:ActionState is HitActionState SpecialBuffState:{0}", ToText(SpecialBuffState));
        hit->Stop();
    }
    // This copy of the pointer keeps the old state alive through its own ending, even if
    // EventState changes meanwhile.
    if (const auto running = EventState) {
        Debug::LogWarning("Combatant.StartSkill: {0} stop event state {1}", myName(), running->Event()->GetLogId());
        if (GetSkillState()) {
            Debug::LogWarning("EventState is SkillEventState");
            running->Interrupt();
        } else {
            running->Stop();
        }
    }
    // In auto mode the selection stays open, and its disc would lie on the ground where the fighter stood.
    RemoveSelectionFX(false);
    const auto state = GetEventState<SkillEventState>(std::move(skill));
    state->SetComboList(std::move(combo));
    // The combo list and EventState are both set before Start, so code that runs during the start
    // already finds this skill through GetSkillState and the target queries.
    EventState = state;
    state->Start();
}

// Hands an effect to its handler by type. Cases that return leave the end of the event to someone
// else, while cases that break have finished their work and share the EndEvent below.
void Combatant::StartEffect(const std::shared_ptr<CombatEffectEvent>& effect) {
    using enum eCombatEffectType;
    CombatDriver* driver = CombatDriver::Current();
    switch (effect->EffectType) {
        // These are ended later, or by the driver itself.
        case REACTION: return StartReaction(As<ReactionEffectEvent>(effect));
        case DAMAGE: return StartDamage(*As<DamageEffectEvent>(effect));
        case TIPS: return StartTips(As<TipsEffectEvent>(effect));
        case EXILE: return StartWaitExile(As<ExileEffectEvent>(effect));
        case REVIVE: return StartWaitRevive(As<ReviveEffectEvent>(effect));
        case Add_COMBATANT:
            if (driver) driver->StartTask(StartAddCombatant(driver, As<AddCombatantEffectEvent>(effect)));
            return;
        case REMOVE_COMBATANT:
            if (driver) driver->StartTask(StartRemoveCombatant(driver, As<RemoveCombatantEffectEvent>(effect)));
            return;

        // A heal of 0 changes nothing in StartHeal but is still ended here, so the driver doesn't
        // wait for it.
        case HEAL: StartHeal(*As<HealEffectEvent>(effect)); break;
        case SHIELD: StartShield(*As<ShieldEffectEvent>(effect)); break;
        case ATTRIBUTES: StartAttributes(*As<AttributesEffectEvent>(effect)); break;
        case IMPACT_FADEOUT: FadeoutImpact(As<ImpactFadeoutEffectEvent>(effect)->ImpactData); break;
        case BREAK_MANUAL_SKILL: StopLaunch(); break;
        default: return;
    }
    EndEvent(*effect);
}

// With a state already running, EventState isn't replaced here: the running state gets the
// reaction through TransitionTo and decides what becomes of it. Only an idle fighter starts the
// reaction directly.
void Combatant::StartReaction(const std::shared_ptr<ReactionEffectEvent>& reaction) {
    const auto state = GetEventState<ReactionEventState>(reaction);
    if (const auto running = EventState) {
        Debug::Log("Combatant.StartReaction: transition to reaction, {0} {1}", myName(), ToText(reaction->Reaction));
        return running->TransitionTo(state);
    }
    Debug::Log("Combatant.StartReaction: start reaction event state, {0} {1}", myName(), ToText(reaction->Reaction));
    EventState = state;
    state->Start();
}

void Combatant::StartDamage(const DamageEffectEvent& damage) {
    // The difference is taken in 64 bits, so that it can't overflow before it is clamped.
    SetHP(ClampToInt32(int64_t(GetHP()) - damage.Damage));
    // Listeners hear of the damage after the new HP is set and TryDeath has run.
    TryDeath();
    EventManager::Raise(CombatDamageEvent{.Target = &GetSceneObject(),
                                          .Damage = damage.Damage,
                                          .ShowDamage = damage.Show,
                                          .DamageType = damage.DamageType});
}

// Amounts of 0 or less neither change HP nor raise an event. The sum is taken in 64 bits:
// 2000000000 HP and a heal of 2000000000 give 4000000000, which is clamped instead of wrapping to
// a negative number.
void Combatant::StartHeal(const HealEffectEvent& heal) {
    if (heal.Heal <= 0) return;
    SetHP(ClampToInt32(int64_t(GetHP()) + heal.Heal));
    EventManager::Raise(CombatHealEvent{
        .Target = &GetSceneObject(), .Heal = heal.Heal, .ShowHeal = heal.Show, .HealType = heal.HealType});
}

void Combatant::StartShield(const ShieldEffectEvent& shield) {
    // Shields add up, and the bar gets the stored total instead of the amount added: 20 on top of
    // 30 is handed over as 50.
    SetShield(ClampToInt32(int64_t(GetShield()) + shield.Shield));
    if (HealthBar) HealthBar->SetShield(GetShield());
}

void Combatant::StartAttributes(const AttributesEffectEvent& attributes) {
    // Merge changes the fighter's attributes and returns the delta, so listeners get both what was
    // sent and what came of it.
    const CombatantAttributes delta = Attributes.Merge(attributes.Attributes);
    EventManager::Raise(CombatAttributesEvent{.Combatant = this, .Changed = attributes.Attributes, .Delta = delta});
}

void Combatant::StartTips(const std::shared_ptr<TipsEffectEvent>& tips) {
    // The shared pointer travels with the notice because StartEffect doesn't end this event.
    EventManager::Raise(CombatTipsEvent{.Combatant = this, .EffectEvent = tips});
}

// Keeps the event until EndExile. As long as it is held, StartRemoveCombatant goes on waiting.
void Combatant::StartWaitExile(std::shared_ptr<ExileEffectEvent> exile) {
    if (m_exileEvent) return Debug::LogError("Combatant.StartWaitExile: repeat exile event");
    m_exileEvent = std::move(exile);
}

// Holds the revive until EndRevive. If one is already held, the newcomer is ended at once and the
// first one stays.
void Combatant::StartWaitRevive(std::shared_ptr<ReviveEffectEvent> revive) {
    if (m_reviveEvent) {
        Debug::LogError("Combatant.StartWaitRevive: repeat revive event");
        return EndEvent(*revive);
    }
    m_reviveEvent = std::move(revive);
    // A fighter that isn't going to fall needs no revival.
    const auto* reacting = dynamic_cast<const ReactionEventState*>(EventState.get());
    // During a reaction WillBeCombo decides, not the HP: a living fighter in a reaction without a
    // combo to come keeps the revive waiting. Outside a reaction, being alive is enough to end it.
    const bool staysUp = reacting ? reacting->ReactionEvent()->WillBeCombo : IsAlive();
    if (staysUp) EndRevive();
}

// The member is emptied before the end is reported, so a second call does nothing and the report
// can't end the same event twice. EndExile works the same way.
void Combatant::EndRevive() {
    if (const auto revive = std::exchange(m_reviveEvent, nullptr)) EndEvent(*revive);
}

void Combatant::EndExile() {
    if (const auto exile = std::exchange(m_exileEvent, nullptr)) EndEvent(*exile);
}

// Null both when no event state runs and when it is of another kind, such as a reaction. The
// queries below turn that null into an empty or neutral answer.
SkillEventState* Combatant::GetSkillState() const {
    return dynamic_cast<SkillEventState*>(EventState.get());
}

std::vector<Combatant*> Combatant::GetTargets() const {
    const SkillEventState* skill = GetSkillState();
    return skill ? skill->GetTargets() : std::vector<Combatant*>();
}

std::vector<Combatant*> Combatant::GetCurrentTargets() const {
    const SkillEventState* skill = GetSkillState();
    if (!skill) return {};
    const std::vector<Combatant*> hit = skill->GetHitTargets();
    // Live battles don't list the targets of a hit, since each hit reaches all of them.
    return hit.empty() ? skill->GetTargets() : hit;
}

Combatant* Combatant::GetAttackTarget() const {
    const SkillEventState* skill = GetSkillState();
    return skill ? skill->GetAttackTarget() : nullptr;
}

std::vector<SceneObject*> Combatant::GetTargetGameObjects() const {
    return ObjectsOf(GetTargets());
}

std::vector<SceneObject*> Combatant::GetCurrentTargetObjects() const {
    return ObjectsOf(GetCurrentTargets());
}

std::vector<SceneObject*> Combatant::GetZVTargetObjects() const {
    return ObjectsOf(FindCombatants(ZVTargets));
}

// Without a skill the answer is the zero vector, which can't be told apart from a real target at
// the origin.
Vec3 Combatant::GetTargetPosition() const {
    const SkillEventState* skill = GetSkillState();
    return skill ? skill->CalculateTargetPosition() : Vec3(0);
}

float Combatant::GetTargetRadius() const {
    const SkillEventState* skill = GetSkillState();
    return skill ? skill->GetTargetRadius() : 0;
}

bool Combatant::IsCurrentAttackCritical() const {
    const SkillEventState* skill = GetSkillState();
    return skill && skill->IsCriticalAttack();
}

bool Combatant::IsAttackingRightSide() const {
    const SkillEventState* skill = GetSkillState();
    return skill && skill->IsAttackRightSide();
}

}  // namespace game
