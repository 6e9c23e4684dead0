/*
 * Passes a desired move state on to the MoveController and the mount of the animator's model, and
 * tells whether a state is set by reading the animator's own "State" parameter.
 */
#include "characters/moves/animation/CampaignMoveController.h"

#include "characters/looks/MountComponent.h"
#include "characters/moves/MoveController.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CampaignMoveController)

void CampaignMoveController::SetDesiredState(CombatantMoveState state) {
    if (!_animator) return;
    const SceneObject& model = _animator->GetSceneObject();
    if (auto* moves = model.Get<MoveController>()) moves->TransitionTo(state);
    // A model may have either component, both or neither.
    if (auto* mount = model.Get<MountComponent>()) mount->SetDesiredState(static_cast<int>(state));
}

bool CampaignMoveController::IsDesiredState(CombatantMoveState state) const {
    return _animator && _animator->GetInteger("State") == static_cast<int>(state);
}

}  // namespace game
