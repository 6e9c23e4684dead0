/*
 * Replays the mesh and animation parts of a particle effect along with it. Enabling the component
 * activates those parts and starts their animators and clip players from the beginning; disabling
 * it hides them. Both do nothing on an object without a particle system of its own.
 */
#include "render/particles/ParticleAnimationPal.h"

#include "engine/base/Describe.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/animation/ClipPlayer.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

DESCRIBE_MEMBERS(ParticleAnimationPal)

void ParticleAnimationPal::Bind(SceneObject& object) {
    // Binding the same object again adds no second component.
    if (object.GetBelow<Animator>() || object.GetBelow<ClipPlayer>()) object.GetOrAdd<ParticleAnimationPal>();
}

void ParticleAnimationPal::OnEnabled() {
    const SceneObject& effect = GetSceneObject();
    if (!effect.Get<ParticleSystem>()) return;
    SetPartsActive(true);
    for (auto* animator : effect.GetAllBelow<Animator>(Search::All)) animator->Rebind();
    for (auto* player : effect.GetAllBelow<ClipPlayer>(Search::All)) {
        player->Rewind();
        player->Play();
    }
}

void ParticleAnimationPal::OnDisabled() {
    // When the whole effect is hidden, its parts are already.
    if (GetSceneObject().Get<ParticleSystem>() && GetSceneObject().IsActiveInTree()) SetPartsActive(false);
}

void ParticleAnimationPal::SetPartsActive(bool active) {
    // The search includes inactive objects; otherwise parts hidden by OnDisabled would not be
    // found and shown again.
    for (auto* component : GetSceneObject().GetAllBelow<Component>(Search::All)) {
        SceneObject& part = component->GetSceneObject();
        // The effect's own object is left out, since switching it off would hide the particles and
        // this component too.
        if (&part == &GetSceneObject()) continue;
        const bool hasMesh = part.Get<MeshRenderer>() || part.Get<SkinnedMeshRenderer>();
        if (hasMesh || part.Get<Animator>() || part.Get<ClipPlayer>()) part.SetActive(active);
    }
}

}  // namespace game
