#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

/// The panel after a defeat. Its buttons are only shown in quick campaign battles.
class BattleDefeatController : public Component {
    DESCRIBE(BattleDefeatController, Component)
public:
    Ref<SceneObject> m_Buttons;
    // The buttons are optional.
    Ref<Button> m_ReviveBtn;
    Ref<Button> m_EnchantBtn;
    Ref<Button> m_PromoteBtn;
    Ref<Label> m_ReviveCostLabel;
    Ref<SceneObject> DefeatFX;

    void OnEnabled() override;
};

}  // namespace game
