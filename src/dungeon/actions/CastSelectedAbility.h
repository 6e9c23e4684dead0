#pragma once

#include "dungeon/actions/BehaviourActions.h"

namespace game {

/// Casts the ability that CORVANE_CheckAbility has selected on the target, as soon as the enemy stands or attacks. It
/// finishes when the cast begins, or if the ability isn't ready any more.
class CastSelectedAbility : public CORVANE_AIAction {
    DESCRIBE(CastSelectedAbility, CORVANE_AIAction)
public:
    void OnEnter() override;
    void OnUpdate() override;
};

}  // namespace game
