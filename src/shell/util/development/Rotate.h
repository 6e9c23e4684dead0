#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Turns its object to the right, once around in 3.6 seconds.
class Rotate : public Component {
    DESCRIBE(Rotate, Component)
public:
    void OnStarted() override { angle = GetSceneObject().GetAngles(); }
    void OnFrame() override;

private:
    Vec3 angle{0};
};

}  // namespace game
