#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Base of components that advance in the animation phase of each frame while they are enabled.
class Animated : public Component {
    DESCRIBE(Animated, Component)
public:
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    Animated() = default;
    /// Advances by some seconds of game time.
    virtual void Advance(float seconds) = 0;

private:
    friend struct AnimationSteps;
};

}  // namespace engine
