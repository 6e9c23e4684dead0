#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Raises the named buttons and axes of the keyboard as game events. The template "Player" has one.
class ControllerInput : public Component {
    DESCRIBE(ControllerInput, Component)
public:
    void OnFrame() override;
};

}  // namespace game
