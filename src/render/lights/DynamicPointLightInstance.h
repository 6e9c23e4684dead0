#pragma once

#include "engine/base/maths/Curve.h"
#include "engine/base/maths/Gradient.h"
#include "shell/pools/GenericPool.h"

#include <optional>

namespace game {

/// A coloured flash at its object's place, which lights the characters and the stage around it.
class DynamicPointLightInstance : public GenericPoolType {
    DESCRIBE(DynamicPointLightInstance, GenericPoolType)
public:
    /// Intensity and colour over one cycle, 0 to 1.
    Curve Intensity{{0, 0}, {1, 1}};
    engine::Gradient Gradient;
    float IntensityMultiplier = 1;
    /// The radius of its reach.
    float IntensityFallOffDistance = 1;
    float CycleTime = 1;
    /// Plays whenever it is shown.
    bool AutoPlay = true;
    /// Stops after one cycle.
    bool OneShot = true;
    /// Seconds played so far.
    float Lifetime = 0;

    /// Stops and hides it: a light that waits in its pool must not take one of the few slots.
    void Init() override;
    void Play() override;
    void Stop() override;
    bool IsPlaying() const override { return isPlaying; }
    void Detach() override;
    void Reset();

    /// One step of its clock; the first one only starts that.
    void Sim(double tick);
    /// From now on a preview calls Sim. Also restarts or stops the light.
    void EnableSimMode(bool enable);
    /// How far the present cycle has come, 0 to 1.
    float GetPhase() const;

    void OnEnabled() override;
    void OnFrame() override;
    void OnDestroyed() override { Stop(); }

private:
    bool isPlaying = false;
    bool SimMode = false;
    std::optional<double> _PrevTick;
};

}  // namespace game
