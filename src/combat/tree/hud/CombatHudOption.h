#pragma once

#include "combat/CombatLogic.h"

namespace game {

/// Which controls of the event-tree HUD are shown, and which of them react.
struct CombatHudOption {
    bool ExitEnabled = false;
    bool ExitVisible = false;
    bool SpeedUpEnabled = false;
    bool SpeedUpVisibule = false;
    bool AutoEnabled = false;
    bool AutoVisible = false;
    /// The skill buttons and the skip button.
    bool InteractEnabled = false;
    bool InteractVisible = false;
    bool HideSkillOnAuto = false;
    bool ChatEnabled = false;
    bool ChatVisible = false;
    bool OberverTipVisible = false;
    /// The opponent is still choosing.
    bool ThinkingTipVisible = false;

    static CombatHudOption Of(eCombatHudMode mode);
};

}  // namespace game
