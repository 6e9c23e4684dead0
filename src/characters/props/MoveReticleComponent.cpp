/*
 * Multiplies the creature's size by the animated scale each frame to size the projector's picture.
 */
#include "characters/props/MoveReticleComponent.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(MoveReticleComponent, reticleScaleAnimation, projector)

void MoveReticleComponent::OnFrame() {
    if (projector) projector->orthographicSize = CreatureScale * reticleScaleAnimation;
}

}  // namespace game
