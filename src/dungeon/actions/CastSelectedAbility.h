#pragma once

#include "dungeon/actions/BehaviourActions.h"

namespace game {

/// Casts the ability that CORVANE_CheckAbility has selected on the target, if the enemy still can. It finishes at once,
/// while the cast goes on.
class CastSelectedAbility : public CORVANE_AIAction {
    DESCRIBE(CastSelectedAbility, CORVANE_AIAction)
public:
    void OnEnter() override;
};

}  // namespace game
