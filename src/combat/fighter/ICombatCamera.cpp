/*
 * Looks the interface up afresh on each call, so a changed main camera is noticed.
 */
#include "combat/fighter/ICombatCamera.h"

#include "engine/stage/cameras/Camera.h"

namespace game {

ICombatCamera* ICombatCamera::Find() {
    const Camera* camera = Camera::GetMain();
    return camera ? camera->GetSceneObject().Get<ICombatCamera>() : nullptr;
}

}  // namespace game
