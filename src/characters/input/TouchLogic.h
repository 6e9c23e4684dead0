#pragma once

#include "characters/input/TouchWrapper.h"
#include "engine/scene/Component.h"

namespace game {

/// Raises the touch and tap events with screen positions only, for scenes without a character to steer.
class TouchLogic : public Component {
    DESCRIBE(TouchLogic, Component)
public:
    void OnFrame() override;

private:
    void Analyse(const TouchWrapper& thisTouch);

    /// The samples of the current touch.
    std::vector<TouchWrapper> oneTouches;
};

}  // namespace game
