#pragma once

#include "dungeon/hud/fight/SpriteFader.h"

namespace game {

struct CinematicEvent;

/// The bars above and below the picture of a cinematic. The code that creates it must connect OnCinematicEvent.
class CinematicHUDLogic : public Component {
    DESCRIBE(CinematicHUDLogic, Component)
public:
    Ref<SceneObject> upperBar;
    Ref<SceneObject> lowerBar;

    void OnCinematicEvent(const CinematicEvent& event);

    void OnEnabled() override;
    void OnFrame() override;

private:
    SpriteFader _upperBarSprite;
    SpriteFader _lowerBarSprite;
};

}  // namespace game
