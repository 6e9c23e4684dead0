/*
 * Collects an effect's renderers, from the object alone or by way of its particle systems; places
 * without one are skipped, so the list may be empty but holds no null.
 */
#include "ui/framework/view3d/EffectRenderers.h"

#include "engine/stage/looks/ParticleSystem.h"

namespace game {

std::vector<Renderer*> FindEffectRenderers(const SceneObject& object, bool isParticle) {
    std::vector<Renderer*> renderers;
    const auto add = [&](const SceneObject& place) {
        if (auto* renderer = place.Get<Renderer>()) renderers.push_back(renderer);
    };
    if (!isParticle) add(object);
    else
        for (auto* system : object.GetAllBelow<ParticleSystem>()) add(system->GetSceneObject());
    return renderers;
}

}  // namespace game
