#pragma once

#include "features/tasks/RewardStageData.h"

#include <optional>

namespace game::OnlineGift {

/// The gifts for time spent in the game, which are claimed in order. The player's data is read at each call, so that a
/// new day or another account starts at the right stage.

inline constexpr int32_t ActivityId = 6006;

struct Countdown {
    /// In the format "HH:mm:ss".
    std::string text;
    int32_t time = 0;
    bool over = false;
};

/// The index of the next stage that the player can claim.
int32_t GetCurrentStageIndex();
/// Empty if all stages are claimed.
std::optional<RewardStageData> GetCurrentStage();
inline bool GetHaved() {
    return GetCurrentStage().has_value();
}
/// The time from which the current stage can be claimed, in server seconds.
int32_t GetNextTs();
Countdown GetCountdown();
/// The duration of the current stage, in seconds.
int32_t GetCurrentTotalTime();

}  // namespace game::OnlineGift
