/*
 * Stops the active cinematic when the button is clicked, and does nothing when none is active.
 */
#include "characters/cinematics/CinematicSkipButton.h"

#include "characters/cinematics/Cinematic.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CinematicSkipButton, OnSkipClick)

void CinematicSkipButton::OnSkipClick() {
    if (Cinematic* cinematic = Cinematic::GetActiveCinematic()) cinematic->Stop();
}

}  // namespace game
