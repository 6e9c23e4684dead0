#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/Component.h"

namespace game {

/// Lets an icon drift gently around its place, such as a reward that can be collected.
class FloatingItemController : public Component {
    DESCRIBE(FloatingItemController, Component)
public:
    /// Local units a frame.
    float floatingSpeed = 0.17f;
    /// The largest offset on each axis.
    float floatingRadius = 7;
    /// The share of each new direction that isn't random.
    float minRandomDirectionMagnitude = 0.2f;

    /// An object that has drifted before, and may have been stopped, is left as it is.
    static void StartFloating(SceneObject* itemObj);
    /// With resetLocalPos the drifting object goes to its parent's origin.
    static void StopFloating(SceneObject* itemObj, bool resetLocalPos);

    void OnStarted() override;
    void OnFrame() override;

private:
    Vec2 RandomDirection() const;

    Vec3 localPos{0};
    Vec2 offset{0};
    Vec2 floatingDir{0};
};

}  // namespace game
