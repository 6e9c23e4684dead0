#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// The button with which the player ends the active cinematic.
class CinematicSkipButton : public Component {
    DESCRIBE(CinematicSkipButton, Component)
public:
    void OnSkipClick();
};

}  // namespace game
