#pragma once

#include "shell/events/GameEvent.h"

#include <cstdint>

namespace game {

/// The player has selected a partner in the list, or with the previous and next buttons.
struct OnPartnerSelect : GameEvent {
    int32_t statId = 0;
};

// The server has accepted a request of the cultivation panel.
struct OnPartnerLevelUpSucc : GameEvent {};
struct OnPartnerUpGradeSucc : GameEvent {};
struct OnPartnerStarUpSucc : GameEvent {};

/// The player has gained a new partner.
struct PartnerGainedEvent : GameEvent {};

}  // namespace game
