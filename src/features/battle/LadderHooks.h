#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Delegate.h"

#include <cstdint>

namespace game {

/// The time before a ladder match, in which both players choose their teams.
struct LadderPreparation {
    bool isPlayerReady = false;
    bool isOpponentReady = false;
    /// Seconds left to choose a team.
    int32_t deployTime = 0;
    /// Seconds until the battle when both are ready.
    int32_t enterTime = 0;
};

/// Callbacks to the ladder, which is in a higher folder. They are set when the hub starts.
struct LadderHooks {
    Delegate<LadderPreparation()> getPreparation;
    /// Confirms the player's team. Calls back with false if the player has to confirm again.
    Delegate<void(const QZ::Action<bool>&)> prepare;
};
LadderHooks& GetLadderHooks();

}  // namespace game
