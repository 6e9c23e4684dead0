#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Scales a character evenly when it starts. With 1 it keeps the scale that it has.
class ScalePlayerComponent : public Component {
    DESCRIBE(ScalePlayerComponent, Component)
public:
    float scale = 1;

    void OnStarted() override;
};

}  // namespace game
