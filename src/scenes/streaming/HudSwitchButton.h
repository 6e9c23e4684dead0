#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

/// A button in one HUD that shows another one in its place. The view's configuration must load both.
class HudSwitchButton : public Component {
    DESCRIBE(HudSwitchButton, Component)
public:
    std::string hud;

    void OnClick() override;
};

}  // namespace game
