/*
 * Runs a combat event on a fighter from binding to release. Init leaves the state disabled, Start
 * enables it, and End, Stop and Interrupt meet in Leave, which disables it again. That one flag
 * makes repeated calls harmless and holds back updates outside the run.
 */
#include "combat/states/CombatEventState.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/fighter/Combatant.h"
#include "combat/states/CombatActionState.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"

namespace game {

Combatant& CombatEventState::Fighter() const {
    return *m_combatant;
}

float CombatEventState::StateTime() const {
    return float(GetClock().time - m_startTime);
}

void CombatEventState::Init(Combatant& combatant, std::shared_ptr<CombatEvent> combat_event) {
    m_combatant = &combatant;
    m_event = std::move(combat_event);
    m_disabled = true;
    m_startTime = GetClock().time;
}

void CombatEventState::CleanUp() {
    // Has to come before the pointer is cleared; the check allows a state that is bound to no
    // fighter.
    if (m_combatant) m_combatant->StopRoutines();
    m_combatant = nullptr;
    m_event = nullptr;
}

void CombatEventState::StartOn(Combatant& fighter, std::shared_ptr<CombatEventState> state) {
    // Registered before Start, because OnStart may already end the state, and Leave expects to
    // find it on the fighter.
    fighter.EventState = state;
    state->Start();
}

void CombatEventState::Start() {
    if (!std::exchange(m_disabled, false)) return;
    Fighter().GetFXHelper().InterruptFX();
    OnStart();
}

void CombatEventState::Update() {
    if (!m_disabled) OnUpdate();
}

void CombatEventState::End() {
    Leave("Stop", false, &CombatEventState::OnEnd);
}

void CombatEventState::Stop() {
    Leave("Stop", true, &CombatEventState::OnStop);
}

void CombatEventState::Interrupt() {
    Leave("Interrupt", true, &CombatEventState::OnInterrupt);
}

void CombatEventState::Leave(const char* operation, bool stopsAction, void (CombatEventState::*hook)()) {
    // The flag is set before anything else, so that a Stop or End called from the action state or
    // the hook returns here.
    if (std::exchange(m_disabled, true)) return;
    const auto self = shared_from_this();
    // A copy, since CleanUp during the hook would clear m_combatant.
    const Ref fighter = m_combatant;
    if (const auto action = fighter->ActionState; action && stopsAction) action->Stop();

    // A different state that has taken the place meanwhile is left there.
    if (fighter->EventState == self) {
        fighter->EventState = nullptr;
    } else {
        const std::string other = fighter->EventState ? fighter->EventState->Event()->GetLogId() : "none";
        QZ::Debug::LogWarning("CombatEventState.{0}: EventState changed, {1} => {2}", operation, m_event->GetLogId(),
                              other);
    }

    (this->*hook)();
    // The hook calls the driver, which may have cleaned the fighter up.
    if (!fighter || !fighter->ActionState) return;
    fighter->GetFXHelper().ReportAttackResult(MoveEditor::AttackResult::None);
    // Back to the pool last, when nothing here needs the state's fields any more.
    fighter->StashEventState(self);
}

void CombatEventState::TransitionTo(const std::shared_ptr<CombatEventState>& next_action) {
    if (!next_action) Stop();
    else if (m_disabled) StartOn(Fighter(), next_action);
    else OnTransitionTo(next_action);
}

}  // namespace game
