#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <map>

namespace game {

ENUM(eProcType, AttackHit = 0, DealDamage, Crit, Deflect, TakeDamage = 5, SpendResource, Combo1, Combo2, Combo3)

/// An event that happens to a character in a fight, and to which effects can react.
class ProcEvent {
public:
    using eType = eProcType;
    using ProcEventHandler = Delegate<void(SceneObject* source, SceneObject* target, float amount)>;

    ProcEventHandler onFire;

    void Fire(SceneObject* source, SceneObject* target, float amount);
    /// Seconds since it last reached a handler, or since the start of the game.
    float TimeSinceLastProc() const;

private:
    double lastFireTimestamp = 0;
};

/// The proc events of one character.
class ProcManager {
public:
    void Subscribe(eProcType type, const ProcEvent::ProcEventHandler& handler) { events[type].onFire.Add(handler); }
    void Unsubscribe(eProcType type, const ProcEvent::ProcEventHandler& handler) {
        events[type].onFire.Remove(handler);
    }
    void FireEvent(eProcType type, SceneObject* source, SceneObject* target, float amount) {
        events[type].Fire(source, target, amount);
    }
    float GetTimeSinceLastProc(eProcType type) { return events[type].TimeSinceLastProc(); }

private:
    std::map<eProcType, ProcEvent> events;
};

}  // namespace game
