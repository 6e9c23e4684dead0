/*
 * Polls the particle system each frame and acts once it is no longer alive; an object without one
 * is left alone.
 */
#include "characters/props/SelfDestruct.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

DESCRIBE_MEMBERS(SelfDestruct, destroy)

void SelfDestruct::OnFrame() {
    SceneObject& object = GetSceneObject();
    const auto* particles = object.Get<ParticleSystem>();
    if (!particles || particles->IsAlive()) return;
    if (destroy) Destroy(&object);
    else object.SetActive(false);
}

}  // namespace game
