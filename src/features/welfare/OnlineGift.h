#pragma once

#include "features/tasks/RewardStageData.h"

#include <optional>

namespace game::OnlineGift {

/// The gifts for time spent in the game, which are claimed one after the other. All is read from the player's data each
/// time, so that a new day or another account begins at its own stage.

inline constexpr int32_t ActivityId = 6006;

struct Countdown {
    /// "HH:mm:ss"
    std::string text;
    int32_t time = 0;
    bool over = false;
};

/// The position of the stage to claim next.
int32_t GetCurrentStageIndex();
/// None when all are claimed.
std::optional<RewardStageData> GetCurrentStage();
inline bool GetHaved() {
    return GetCurrentStage().has_value();
}
/// When the current stage can be claimed, in server seconds.
int32_t GetNextTs();
Countdown GetCountdown();
/// The seconds that the current stage takes.
int32_t GetCurrentTotalTime();

}  // namespace game::OnlineGift
