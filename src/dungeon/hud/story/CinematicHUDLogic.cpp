/*
 * Fades two bars in when a cinematic starts and out on its other events. The faders are made when
 * the component is enabled and advance each frame.
 */
#include "dungeon/hud/story/CinematicHUDLogic.h"

#include "engine/base/Describe.h"
#include "shell/events/StoryEvents.h"

namespace game {

DESCRIBE_MEMBERS(CinematicHUDLogic, upperBar, lowerBar)

void CinematicHUDLogic::OnEnabled() {
    _upperBarSprite = SpriteFader(upperBar.Get());
    _lowerBarSprite = SpriteFader(lowerBar.Get());
}

void CinematicHUDLogic::OnFrame() {
    _upperBarSprite.Update();
    _lowerBarSprite.Update();
}

void CinematicHUDLogic::OnCinematicEvent(const CinematicEvent& event) {
    constexpr float kFadeSeconds = 1;
    // An event without this switch leaves the bars as they are.
    if (!event.switches.displayLetterBoxBars) return;
    for (SpriteFader* bar : {&_upperBarSprite, &_lowerBarSprite}) {
        if (event.type == CinematicEvent::eType::starting) bar->FadeToOpaque(kFadeSeconds);
        else bar->FadeToTransparent(kFadeSeconds);
    }
}

}  // namespace game
