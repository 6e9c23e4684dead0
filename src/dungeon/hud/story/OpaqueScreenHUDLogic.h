#pragma once

#include "dungeon/hud/fight/SpriteFader.h"

namespace game {

/// The black panel over the whole screen, for cuts between scenes.
class OpaqueScreenHUDLogic : public Component {
    DESCRIBE(OpaqueScreenHUDLogic, Component)
public:
    using SpriteFader = game::SpriteFader;

    Ref<SceneObject> screenBlocker;

    /// The component that started last, or null.
    static OpaqueScreenHUDLogic* Instance();

    /// In seconds. If turnOffHUD is set, the HUD is faded in the same time.
    void FadeToOpaque(float time, bool turnOffHUD);
    void FadeToTransparent(float time, bool turnOnHUD);

    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override { _fader.Update(); }

private:
    SpriteFader _fader;
};

}  // namespace game
