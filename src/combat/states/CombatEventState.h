#pragma once

#include "characters/moves/events/EventInfo.h"
#include "combat/events/CombatEvent.h"

namespace game {

class Combatant;

/// Base of the states that play a combat event on a fighter, by leading it through action states. Take one with
/// Combatant::GetEventState. When the state ends, in any way, it releases the fighter and returns to the pool.
class CombatEventState : public std::enable_shared_from_this<CombatEventState> {
public:
    using MoveMessage = MoveEditor::MoveMessage;

    virtual ~CombatEventState() = default;

    virtual void Init(Combatant& combatant, std::shared_ptr<CombatEvent> combat_event);
    /// Also stops the fighter's tasks.
    virtual void CleanUp();

    // Each of these has an effect only once.
    void Start();
    /// The event has played to its end.
    void End();
    /// Aborts the event and the fighter's action state.
    void Stop();
    /// Like Stop, because another skill replaces this event.
    void Interrupt();

    void Update();
    /// Another event has arrived. A running state decides whether it gives way; null stops it.
    void TransitionTo(const std::shared_ptr<CombatEventState>& next_action);

    // Events of the fighter's move.
    virtual void OnPlayTargetHitReactionEvent(const MoveMessage&) {}
    virtual void OnReactionComboEvent(const MoveMessage&) {}
    virtual void OnInflictHit(const MoveMessage&) {}
    virtual void OnTriggerCombo(const MoveMessage&) {}

    Combatant& Fighter() const;
    const std::shared_ptr<CombatEvent>& Event() const { return m_event; }
    /// Not started yet, or left.
    bool Disabled() const { return m_disabled; }
    /// Seconds of game time since the state was bound.
    float StateTime() const;

protected:
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnEnd() {}
    virtual void OnStop() {}
    virtual void OnInterrupt() {}
    /// By default, the next state is dropped.
    virtual void OnTransitionTo(const std::shared_ptr<CombatEventState>&) {}

    static void StartOn(Combatant& fighter, std::shared_ptr<CombatEventState> state);

private:
    void Leave(const char* operation, bool stopsAction, void (CombatEventState::*hook)());

    Ref<Combatant> m_combatant;
    std::shared_ptr<CombatEvent> m_event;
    bool m_disabled = true;
    double m_startTime = 0;
};

}  // namespace game
