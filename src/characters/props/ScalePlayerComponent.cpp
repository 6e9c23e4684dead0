/*
 * Overwrites the local scale once at the start, unless the factor is exactly 1.
 */
#include "characters/props/ScalePlayerComponent.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(ScalePlayerComponent, scale)

void ScalePlayerComponent::OnStarted() {
    if (scale != 1) GetSceneObject().SetLocalScale(Vec3(scale));
}

}  // namespace game
