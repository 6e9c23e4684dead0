#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// What tasks need of the features that they lead to; those fill it in when the hub starts. A link that is unset does
/// nothing and answers false.
struct TaskLinks {
    /// True while the chapter of that main-line campaign isn't open to the player.
    Delegate<bool(const std::string& campaignId)> isChapterLocked;
    /// Tells the chapter screen at which campaign to open.
    Delegate<void(int32_t campaignId)> setOpenCampaign;
    Delegate<void()> enterCityView;
};

TaskLinks& GetTaskLinks();

}  // namespace game
