#pragma once

#include "combat/events/ReactionEvents.h"
#include "combat/states/CombatEventState.h"

namespace game {

/// A fighter takes a blow: it loses the hit points, and reacts until it stands again or the next blow arrives.
class ReactionEventState : public CombatEventState {
public:
    /// Null if the state is bound to another kind of event, which ends it at once.
    const ReactionEffectEvent* ReactionEvent() const { return dynamic_cast<const ReactionEffectEvent*>(Event().get()); }
    /// True if the fighter has the move that shows the reaction.
    bool ActionExists(eReactionType reaction) const;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnTransitionTo(const std::shared_ptr<CombatEventState>& next_action) override;

private:
    void StartActionState(const ReactionEffectEvent& reaction);
};

}  // namespace game
