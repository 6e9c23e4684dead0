#pragma once

#include "characters/input/TouchWrapper.h"
#include "engine/scene/Component.h"

namespace game {

/// Lists the frame's touches for the game's input code. There is only one, which is kept across levels.
class TouchController : public Component {
    DESCRIBE(TouchController, Component)
public:
    /// Null while there is none.
    static TouchController* Instance();
    /// Always the touches of the current frame, regardless of the order of updates.
    const std::vector<TouchWrapper>& ActiveTouches();

    void OnCreated() override;

private:
    std::vector<TouchWrapper> activeTouches;
    int listedFrame = -1;
};

}  // namespace game
