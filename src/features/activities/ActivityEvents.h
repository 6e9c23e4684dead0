#pragma once

#include "core/Names.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameEvent.h"

namespace game {

/// Raised by a page to close the activity screen, or to update one of its red points.
struct OnActivityPageEvent : GameEvent {
    enum class eActivityPageState { Close, UpdateLimitActivityRedPoint, UpdateGlowPlanRedPoint, UpdateNormalRedPoint };

    eActivityPageState state = eActivityPageState::Close;

    static void Raise(eActivityPageState state) { EventManager::Raise(OnActivityPageEvent{.state = state}); }
};

/// Tells the time-limited page to fetch its activities again.
struct RefreshTimeLimitActivityEvent : GameEvent {};

struct TimeLimitActivityScrollItemSelectEvent : GameEvent {
    int32_t id = 0;
};

}  // namespace game
