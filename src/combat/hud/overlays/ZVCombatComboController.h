#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/GameEvent.h"

namespace game {

struct ZVCombatComboEvent : GameEvent {
    int32_t ComboNum = 0;
};

/// Celebrates each combo skill of the player's side with its count and a flash over the screen.
class ZVCombatComboController : public Component {
    DESCRIBE(ZVCombatComboController, Component)
public:
    /// In seconds.
    float PlayTime = 2;
    Ref<SceneObject> FXPos, ScreenFXPos;
    /// For the counts from 2 on; the last one serves all higher counts.
    std::vector<Ref<SceneObject>> comboTemplates;
    Ref<SceneObject> screenTemplate;

    /// Replaces the effects that still show.
    void PlayComboFX(int32_t num);
    void DestroyFX();

    void OnDisabled() override { DestroyFX(); }

private:
    Task DestroyLater();

    Ref<SceneObject> comboFxIns, screenFxIns;
};

}  // namespace game
