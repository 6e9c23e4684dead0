#pragma once

#include "engine/scene/Component.h"
#include "gamedata/templates/constants/GameColorValue.h"

#include <vector>

namespace engine {
class Toggle;
}

namespace game {

/// Tints the labels, or the sprites, of toggles by whether they are on.
class ToggleGroupState : public Component {
    DESCRIBE(ToggleGroupState, Component)
public:
    Colour m_PressColor = GameColorValue::Yellow_Light_Color;
    Colour m_UnPressColor = GameColorValue::Gray_Color;
    bool m_ChangeSpriteColor = false;
    std::vector<Ref<Toggle>> m_Toggles;

    void OnTogglePress();
    /// Takes all toggles below this object.
    void AddToggles();

    void OnCreated() override { Watch(); }

private:
    void Watch();
};

}  // namespace game
