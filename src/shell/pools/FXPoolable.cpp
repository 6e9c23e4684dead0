/*
 * Ties an effect's particles, animations and sounds to its time outside the pool. Enabling the
 * component switches off their own automatic start, activation restarts them all, and deactivation
 * clears the particles. Creation sets the layer, and destruction frees materials that belong to
 * this effect alone.
 */
#include "shell/pools/FXPoolable.h"

#include "engine/audio/AudioSource.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"
#include "engine/stage/animation/ClipPlayer.h"
#include "engine/stage/cameras/Projector.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

DESCRIBE_MEMBERS(GenericPoolLogic)
DESCRIBE_MEMBERS(FXPoolable, isTransparent)

void FXPoolable::OnCreated() {
    SceneObject& object = GetSceneObject();
    // The projectile test looks for another component on the same object, so that component must
    // already be there when this runs.
    if (!isTransparent || object.Get<IProjectile>()) return;
    const int layer = FindLayer("TransparentFX");
    object.SetLayer(layer);
    for (SceneObject* child : object.GetChildren()) child->SetLayer(layer);
}

/// From now on only the pool starts them.
void FXPoolable::OnEnabled() {
    for (auto* animation : GetSceneObject().GetAllBelow<ClipPlayer>()) {
        animation->Rewind();
        animation->playsWhenShown = false;
    }
    for (auto* sound : GetSceneObject().GetAllBelow<AudioSource>()) {
        sound->playsWhenShown = false;
        sound->Stop();
    }
}

void FXPoolable::OnPoolActivate() {
    for (auto* particles : GetSceneObject().GetAllBelow<ParticleSystem>()) {
        // Clearing comes first, so that no particles from an earlier use show up in the new one.
        particles->Clear();
        particles->Simulate(0.005f);
        particles->Play();
    }
    for (auto* animation : GetSceneObject().GetAllBelow<ClipPlayer>()) animation->Play();
    for (auto* sound : GetSceneObject().GetAllBelow<AudioSource>()) sound->Play();
}

void FXPoolable::OnPoolDeactivate() {
    for (auto* particles : GetSceneObject().GetAllBelow<ParticleSystem>()) particles->Clear();
}

/// Materials that were copied for this effect alone are named so.
void FXPoolable::OnDestroyed() {
    for (auto* projector : GetSceneObject().GetAllBelow<Projector>(Search::All)) {
        Material* material = projector->material.Get();
        // Materials without this suffix may be shared with other objects, so they must survive the
        // effect.
        if (material && material->GetName().ends_with("-Instance")) Destroy(material);
    }
}

}  // namespace game
