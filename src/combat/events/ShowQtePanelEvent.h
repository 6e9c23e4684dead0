#pragma once

#include "shell/events/GameEvent.h"

namespace game {

/// The panel of a quick-time event was shown or hidden.
struct ShowQtePanelEvent : GameEvent {
    bool IsQtePanelShown = false;
    int32_t SkillIndex = 0;
};

}  // namespace game
