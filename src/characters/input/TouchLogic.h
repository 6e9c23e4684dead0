#pragma once

#include "characters/input/TouchWrapper.h"
#include "engine/scene/Component.h"

namespace game {

/// Raises touch and tap events that only have screen positions, for scenes without a player character.
class TouchLogic : public Component {
    DESCRIBE(TouchLogic, Component)
public:
    void OnFrame() override;

private:
    void Analyse(const TouchWrapper& thisTouch);

    /// The samples of the current touch.
    std::vector<TouchWrapper> oneTouches;
    bool wasOverUILastFrame = false;
};

}  // namespace game
