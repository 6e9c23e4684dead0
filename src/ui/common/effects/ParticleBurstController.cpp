/*
 * Sets higher emission rates, counts down in OnFrame, then puts the saved rates back and reports
 * the end. Burst stores the settings before StartBurst applies them. A burst started during
 * another replaces its time, stop flag and callback, but keeps the saved rates.
 */
#include "ui/common/effects/ParticleBurstController.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

DESCRIBE_MEMBERS(BurstParticleInfo, burstParticleSys, burstEmissionRate)
DESCRIBE_MEMBERS(ParticleBurstController, burstParticleInfos, defaultDuration)

void ParticleBurstController::Burst(SceneObject& object, const OnComplete& onComplete, float duration,
                                    bool stopWhenFinished) {
    auto* controller = object.Get<ParticleBurstController>();
    if (!controller) return;
    controller->duration = duration > 0 ? duration : controller->defaultDuration;
    controller->isBurstAndStop = stopWhenFinished;
    controller->onCompleteCallback = onComplete;
    controller->StartBurst();
}

void ParticleBurstController::Init() {
    // Saved rates match the infos by index, so the list must not change during a burst. Each entry
    // needs a particle system.
    normalBurstEmissionRates.clear();
    for (const auto& info : burstParticleInfos) normalBurstEmissionRates.push_back(info.burstParticleSys->emissionRate);
}

void ParticleBurstController::StartBurst() {
    // During a burst the present rates are the raised ones, so they must not be saved as normal.
    if (!isBursting) Init();
    isBursting = true;
    for (const auto& [system, rate] : burstParticleInfos) {
        system->emissionRate = rate;
        // The limit is only raised, and stays raised after the burst.
        system->maxParticles = std::max(system->maxParticles, int(rate));
    }
}

void ParticleBurstController::OnFrame() {
    if (!isBursting) return;
    duration -= GetClock().fixedStep;
    if (duration > 0) return;

    isBursting = false;
    for (size_t i = 0; i < burstParticleInfos.size(); ++i) {
        burstParticleInfos[i].burstParticleSys->emissionRate = normalBurstEmissionRates.at(i);
    }
    auto* own = GetSceneObject().Get<ParticleSystem>();
    if (isBurstAndStop && own) own->Stop();
    // The callback is taken out before it is called, so it can start another burst without its new
    // callback being lost.
    std::exchange(onCompleteCallback, {})(GetSceneObject());
}

}  // namespace game
