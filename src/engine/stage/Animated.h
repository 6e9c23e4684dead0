#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Base of the components that go on by themselves while they are enabled, in the animation phase of a frame.
class Animated : public Component {
    DESCRIBE(Animated, Component)
public:
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    Animated() = default;
    /// By so much game time.
    virtual void Advance(float seconds) = 0;

private:
    friend struct AnimationSteps;
};

}  // namespace engine
