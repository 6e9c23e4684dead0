#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// What tasks need of the features that they lead to; those fill it in when the hub starts. A link that is unset does
/// nothing and answers false.
struct TaskLinks {
    /// Leads the player to an NPC: on foot during an escort, else by a direct transfer.
    Delegate<void(const std::string& scene, const std::string& npc)> travelToNpc;
    /// True while the escorted cart is on its way.
    Delegate<bool()> isEscortUnderWay;
    /// True while the chapter of that main-line campaign isn't open to the player.
    Delegate<bool(const std::string& campaignId)> isChapterLocked;
    /// Tells the chapter screen at which campaign to open.
    Delegate<void(int32_t campaignId)> setOpenCampaign;
    /// Lets the friend screen lead back to the mine's tasks.
    Delegate<void()> markFriendsOpenedByTask;
    Delegate<void(const Value& param)> openAllianceHud;
    Delegate<void()> enterCityView;
};

TaskLinks& GetTaskLinks();

}  // namespace game
