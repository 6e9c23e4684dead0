#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "ui/framework/widgets/ParallaxGyroMonitor.h"

namespace game {

/// Turns its object a little when the phone is tilted, as if one looked past it. No screen has it yet: it waits for
/// art.
class ParallaxRotation : public Component {
    DESCRIBE(ParallaxRotation, Component)
public:
    // In place of the phone's own tilt, when they aren't 0.
    float fakeXParallax = 0;
    float fakeYParallax = 0;
    /// Degrees for a full tilt, about x and about y.
    Vec2 parallaxScale{2, 4};

    void OnCreated() override;
    void OnFrame() override;

private:
    ParallaxGyroMonitor tilt;
    Quat startRotation{1, 0, 0, 0};
};

}  // namespace game
