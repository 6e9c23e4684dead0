#pragma once

#include "engine/base/maths/Maths.h"
#include "engine/frame/Task.h"
#include "ui/framework/view3d/PanelEffect.h"

namespace game {

/// Plays a copy of an effect, at a place and in a size that suit the screen, and destroys it when it has ended.
class ParticleSystemUIComponent : public PanelEffect {
    DESCRIBE(ParticleSystemUIComponent, PanelEffect)
public:
    Ref<ParticleSystem> fx;
    bool playOnStart = false;
    bool playOnEnable = false;
    /// Instead of a rest.
    bool stopOnDisable = false;

    /// Relative to the component's object; the angles are in degrees.
    Vec3 position{0};
    Vec3 rotation{0};
    Vec3 scale{1};
    /// Larger on wide screens and smaller on narrow ones; as it was made at 16:9.
    bool scaleByAspect = false;
    /// Stays where the component's object is now, whatever happens to that.
    bool isPlaceOutside = false;

    bool IsPlaying() const;
    /// Plays it until the last particle has gone.
    TaskHandle Wait();
    /// Plays it for its duration and so many seconds more.
    TaskHandle WaitDuration(float inc);

    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

protected:
    ParticleSystem* Take() override;
    void GiveBack(ParticleSystem& effect) override;

private:
    /// Playing, and with particles now or later.
    bool IsGoingOn() const;
};

}  // namespace game
