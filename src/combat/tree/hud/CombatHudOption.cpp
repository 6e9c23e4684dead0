/*
 * Derives from the HUD's mode which controls are shown and which react; None leaves everything off
 * except HideSkillOnAuto.
 */
#include "combat/tree/hud/CombatHudOption.h"

namespace game {

CombatHudOption CombatHudOption::Of(eCombatHudMode mode) {
    using enum eCombatHudMode;
    CombatHudOption option{.HideSkillOnAuto = true};
    if (mode == None) return option;
    option.ExitEnabled = option.ExitVisible = mode != OnlyInteract;
    option.SpeedUpEnabled = mode != Observe;
    option.SpeedUpVisibule = mode == Normal || mode == Playback;
    // In AutoInteract the auto switch and the skill buttons are enabled but not visible, since the
    // second list lacks that mode.
    option.AutoEnabled = mode == Normal || mode == OnlyInteract || mode == AutoInteract;
    option.AutoVisible = mode == Normal || mode == OnlyInteract;
    option.InteractEnabled = option.AutoEnabled;
    option.InteractVisible = option.AutoVisible;
    option.ChatEnabled = option.ChatVisible = mode == Normal || mode == OnlyInteract || mode == Observe;
    return option;
}

}  // namespace game
