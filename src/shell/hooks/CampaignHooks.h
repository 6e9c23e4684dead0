#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <cstdint>
#include <string>

namespace game {

/// Callbacks from the scenes and the tooltips to the campaigns, set by CampaignLinks. A callback that isn't set does
/// nothing, and returns false or an empty value.
struct CampaignHooks {
    /// True if the player can enter the chapter that contains this campaign.
    Delegate<bool(const std::string& campaignId)> isOpen;
    /// Selects a campaign for when the map of its chapter opens.
    Delegate<void(int32_t campaignId)> select;

    Delegate<void()> fightFastCampaign;
    Delegate<std::string()> getFastCampaignName;
    Delegate<void()> startInfiniteChallenge;
    Delegate<void(int32_t level)> setChallengeLevel;
};
CampaignHooks& GetCampaignHooks();

}  // namespace game
