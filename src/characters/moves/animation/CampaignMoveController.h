#pragma once

#include "characters/moves/CombatantMoveState.h"
#include "characters/moves/animation/AnimatorFacade.h"

namespace game {

/// Animates a character of the campaign or the main land, through the MoveController of the model that it is bound to.
class CampaignMoveController : public AnimatorFacade {
    DESCRIBE(CampaignMoveController, AnimatorFacade)
public:
    /// Also tells the character's mount. Without an animator it does nothing.
    void SetDesiredState(CombatantMoveState state);
    bool IsDesiredState(CombatantMoveState state) const;
};

}  // namespace game
