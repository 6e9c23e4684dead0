#pragma once

#include "characters/input/TouchWrapper.h"
#include "engine/scene/Component.h"

namespace game {

/// Lists the touches of the frame for the game's input code. There is one, and it outlives levels.
class TouchController : public Component {
    DESCRIBE(TouchController, Component)
public:
    /// Null while there is none.
    static TouchController* Instance();
    /// Always those of the current frame, whichever component steps first.
    const std::vector<TouchWrapper>& ActiveTouches();

    void OnCreated() override;

private:
    std::vector<TouchWrapper> activeTouches;
    int listedFrame = -1;
};

}  // namespace game
