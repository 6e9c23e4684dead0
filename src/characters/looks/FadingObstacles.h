#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// On a level whose camera follows the player: gives every obstacle below it a DynamicVisibilityComponent.
class FadingObstacles : public Component {
    DESCRIBE(FadingObstacles, Component)
public:
    void OnStarted() override;
};

}  // namespace game
