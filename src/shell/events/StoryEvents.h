#pragma once

#include "engine/base/Class.h"
#include "shell/events/GameEvent.h"

namespace game {

/// What stays active while a cinematic plays.
struct CinematicSwitches {
    DESCRIBE_RECORD(CinematicSwitches)
    bool AllowPlayerNavigation = false;
    /// Characters keep walking and thinking.
    bool AllowNormalNPCBehaviour = false;
    bool HideUI = true;
    bool displayLetterBoxBars = true;
    bool ShowSkipButton = false;
    /// At the end the camera stays where it is, until something else moves it.
    bool transitionToStillCamera = false;

    bool IsPlayerNavigationAllowedDuringCinematic() const { return AllowPlayerNavigation; }
    bool IsNormalNPCBehaviourAllowed() const { return AllowNormalNPCBehaviour; }
    bool ShouldHideUIDuringCinematic() const { return HideUI; }
    bool AreLetterBoxBarsRequired() const { return displayLetterBoxBars; }
    bool ShouldShowSkipButton() const { return ShowSkipButton; }
    bool IsTransitionToStillCameraRequired() const { return transitionToStillCamera; }
    void SetTransitionToStillCameraRequired(bool required) { transitionToStillCamera = required; }
};

struct CinematicEvent : GameEvent {
    enum class eType { starting, ending };
    eType type = eType::starting;
    CinematicSwitches switches;
};

struct DialogueEvent : GameEvent {
    enum class eType { start, stop };
    eType type = eType::start;
};

/// A dialogue has started, or ended if false.
struct OnDialogueEvent : GameEvent {
    bool state = false;
};

/// The opening sequence is over, and the HUD is there.
struct IntroCompleteEvent : GameEvent {};

}  // namespace game
