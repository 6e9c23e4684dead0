/*
 * Applies one change to a whole tree of particle systems, the given one and those below it. Each
 * function collects the tree afresh through WithChildren, so systems added or removed between
 * calls are taken into account.
 */
#include "render/particles/PSExtensionMethods.h"

#include "engine/stage/looks/ParticleSystem.h"
#include "render/particles/ParticlePal.h"

#include <algorithm>

namespace game::PSExtensionMethods {

static std::vector<ParticleSystem*> WithChildren(const ParticleSystem& system) {
    return system.GetSceneObject().GetAllBelow<ParticleSystem>(Search::All);
}

void EnableEmission(ParticleSystem& system, bool enable) {
    for (auto* each : WithChildren(system))
        each->emits = enable && !ParticlePal::DisabledByParticlePal(each->GetSceneObject());
}

bool IsEmissionEnabled(const ParticleSystem& system) {
    // One system that ParticlePal keeps off is enough to make this false, even after emission was
    // enabled for the whole tree.
    return std::ranges::all_of(WithChildren(system), &ParticleSystem::emits);
}

void StopAll(ParticleSystem& system, bool clear) {
    // Children first: a system counts as playing while one below it is alive.
    std::vector<ParticleSystem*> systems = WithChildren(system);
    std::ranges::reverse(systems);
    for (auto* each : systems) {
        each->Stop(false);
        if (clear) each->Clear(false);
    }
}

void FadeOut(ParticleSystem& system, float timeLimit) {
    StopAll(system);
    for (auto* each : WithChildren(system)) {
        // With a limit of 0.5, a particle with 2 seconds left is cut to 0.5, and one with 0.2 left
        // keeps its 0.2.
        for (Particle& particle : each->EditParticles())
            particle.remainingLifetime = std::min(particle.remainingLifetime, timeLimit);
    }
}

void TintColor(ParticleSystem& system, const Colour& colour) {
    for (auto* each : WithChildren(system)) each->startColour = colour;
}

}  // namespace game::PSExtensionMethods
