#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// For levels whose camera follows the player: adds a DynamicVisibilityComponent to every obstacle below its object.
class FadingObstacles : public Component {
    DESCRIBE(FadingObstacles, Component)
public:
    void OnStarted() override;
};

}  // namespace game
