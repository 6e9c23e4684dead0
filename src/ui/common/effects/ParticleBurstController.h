#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class ParticleSystem;
}

namespace game {

struct BurstParticleInfo {
    DESCRIBE_RECORD(BurstParticleInfo)
    Ref<ParticleSystem> burstParticleSys;
    float burstEmissionRate = 0;
};

/// Raises the emission of some particle systems for a moment.
class ParticleBurstController : public Component {
    DESCRIBE(ParticleBurstController, Component)
public:
    using OnComplete = Delegate<void(SceneObject&)>;

    std::vector<BurstParticleInfo> burstParticleInfos;
    /// For bursts without a duration. Each frame counts as one fixed step.
    float defaultDuration = 0;

    /// Nothing happens on an object without this component.
    static void Burst(SceneObject& object, float duration) { Burst(object, {}, duration, false); }
    /// Afterwards the particle system on the object itself stops.
    static void BurstAndStop(SceneObject& object, float duration) { Burst(object, {}, duration, true); }
    static void Burst(SceneObject& object, const OnComplete& onComplete, float duration, bool stopWhenFinished);

    /// Remembers the present rates as the normal ones.
    void Init();
    void StartBurst();

    void OnFrame() override;

private:
    std::vector<float> normalBurstEmissionRates;
    bool isBursting = false;
    bool isBurstAndStop = false;
    /// Seconds left.
    float duration = 0;
    OnComplete onCompleteCallback;
};

}  // namespace game
