#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Moves a panel to a target position like a spring: fast at first, then slower. It is enabled only while it moves.
class SpringPanel : public Component {
    DESCRIBE(SpringPanel, Component)
public:
    /// The target position in the parent's space.
    Vec3 target{0};
    /// How hard it pulls: with 10, half of the way takes 0.07 seconds.
    float strength = 10;
    /// Called when the panel arrives, and then forgotten.
    Delegate<void()> onFinished;

    /// Starts on a panel's object, with the spring that it has or a new one.
    static SpringPanel& Begin(SceneObject& panel, const Vec3& target, float strength = 10);

    void OnFrame() override;
};

}  // namespace engine
