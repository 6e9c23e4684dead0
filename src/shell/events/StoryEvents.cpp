/*
 * Registers the six switches of a cinematic with the engine's description macro, under their
 * member names.
 */
#include "shell/events/StoryEvents.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CinematicSwitches, AllowPlayerNavigation, AllowNormalNPCBehaviour, HideUI, displayLetterBoxBars,
                 ShowSkipButton, transitionToStillCamera)

}  // namespace game
