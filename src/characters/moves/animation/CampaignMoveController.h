#pragma once

#include "characters/moves/CombatantMoveState.h"
#include "characters/moves/animation/AnimatorFacade.h"

namespace game {

/// Animates a character of the campaign or the main land, through the MoveController of the model that it is bound to.
class CampaignMoveController : public AnimatorFacade {
    DESCRIBE(CampaignMoveController, AnimatorFacade)
public:
    /// Also applies the state to the character's mount. Does nothing without an animator.
    void SetDesiredState(CombatantMoveState state);
    bool IsDesiredState(CombatantMoveState state) const;
};

}  // namespace game
