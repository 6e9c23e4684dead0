/*
 * Turns one received blow into what the fighter shows and loses: it picks an action for the
 * reaction, reports the outcome to the effects and takes off the hit points. The action state then
 * plays on its own, while this state only waits for the fighter to stop being attacked. A further
 * blow ends this state first and then starts its own on the fighter it is bound to.
 */
#include "combat/states/ReactionEventState.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/fighter/Combatant.h"
#include "combat/states/AirStates.h"
#include "combat/states/GroundStates.h"
#include "combat/states/HitActionState.h"
#include "combat/states/KnockBackStates.h"
#include "core/runtime/Debug.h"
#include "engine/base/maths/Clamp.h"

namespace game {

using MoveEditor::AttackResult;

static AttackResult OutcomeOf(const ReactionEffectEvent& reaction) {
    // A miss wins over a block if the reaction carries both.
    if (reaction.IsMiss) return AttackResult::Missed;
    return reaction.IsBlocked() ? AttackResult::Blocked : AttackResult::Hit;
}

void ReactionEventState::OnStart() {
    const ReactionEffectEvent* reaction = ReactionEvent();
    if (!reaction) return End();
    Combatant& fighter = Fighter();
    StartActionState(*reaction);
    fighter.GetFXHelper().ReportAttackResult(OutcomeOf(*reaction));
    // The subtraction runs in 64 bits so that extreme values can't overflow before the clamp. With
    // 30 HP and 50 damage, -20 becomes 0.
    fighter.SetHP(std::max(ClampToInt32(int64_t(fighter.GetHP()) - reaction->Damage), 0));
    QZ::Debug::Log("ReactionEventState.OnStart: {0} start action {1}", fighter.myName(),
                   fighter.ActionState->GetClassName());
}

void ReactionEventState::OnUpdate() {
    if (!Fighter().IsBeingAttacked()) End();
}

void ReactionEventState::OnTransitionTo(const std::shared_ptr<CombatEventState>& next_action) {
    End();
    StartOn(next_action->Fighter(), next_action);
}

void ReactionEventState::StartActionState(const ReactionEffectEvent& reaction) {
    // The transitions below are called on the present action state, so a fighter without one gets
    // the ready pose first.
    if (!Fighter().ActionState) Fighter().EnterReadyPose(false);
    const auto current = Fighter().ActionState;
    if (!ActionExists(reaction.Reaction)) {
        QZ::Debug::LogWarning("reaction not found, use hit reaction default");
        return current->TransitionToHit(reaction);
    }
    switch (reaction.Reaction) {
        case eReactionType::Hit: return current->TransitionToHit(reaction);
        case eReactionType::Back: return current->TransitionToBack(reaction);
        case eReactionType::Down: return current->TransitionToDown(reaction);
        case eReactionType::LittleFlow: return current->TransitionToLittleFlow(reaction);
        case eReactionType::LargeFlow: return current->TransitionToLargeFlow(reaction);
        case eReactionType::Block: return current->TransitionToBlock(reaction);
    }
}

bool ReactionEventState::ActionExists(eReactionType reaction) const {
    const MoveController& moves = Fighter().GetMoveController();
    switch (reaction) {
        case eReactionType::Back: return moves.GetMoveIfExists(BackActionState::backMoveName);
        case eReactionType::Down: return moves.GetMoveIfExists(DownActionState::downMoveName);
        // Both flows share one move, so they are present or missing together.
        case eReactionType::LittleFlow:
        case eReactionType::LargeFlow: return moves.GetMoveIfExists(FlowActionState::flowMoveName);
        case eReactionType::Block: return moves.GetMoveIfExists(BlockActionState::blockMoveName);
        // Hit is the fallback for a missing move, so it counts as present without a lookup.
        default: return true;
    }
}

}  // namespace game
