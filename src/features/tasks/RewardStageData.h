#pragma once

#include "engine/base/Enum.h"
#include "gamedata/ShowItemData.h"

#include <vector>

namespace game {

/// The reward can be claimed, isn't reached yet, or was already claimed.
ENUM(eReceiveState, can = 0, cannot, have)

/// A reward for reaching a threshold.
struct RewardStageData {
    int32_t Id = 0;
    int32_t Stage = 0;
    std::vector<ShowItemData> Awards;
    eReceiveState ReceiveState = eReceiveState::cannot;
};

}  // namespace game
