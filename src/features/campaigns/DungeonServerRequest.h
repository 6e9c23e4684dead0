#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <optional>
#include <string>

namespace game {

/// The requests of the main-line and challenge campaigns. The reply is first merged into the player's data; then the
/// callback runs, and an event from CampaignEvents.h is raised. If a request fails, only onFailed runs.
class DungeonServerRequest {
public:
    using Callback = Delegate<void()>;

    static DungeonServerRequest& Instance();

    void RequestMoveToMainCampaign(const std::string& nodeId, const Callback& callback = {});
    /// If the node has a battle, the server replies by starting it.
    void RequestCompleteMainCampaign(const std::string& nodeId, const std::optional<std::string>& rewardId = {},
                                     const Callback& callback = {});
    void RequestBlitzMainCampaign(const std::string& nodeId, int32_t times, const Callback& callback = {});
    void RequestGetStarReward(int32_t star, const std::string& mapId);

    void RequestRefreshChallengeInfo();
    void RequestEnterChallengeChapter(int32_t level, const Callback& callback, const Callback& onFailed = {});
    void RequestMoveToChallengeCampaign(int32_t curNodeId, int32_t targetId, const Callback& callback = {},
                                        const Callback& onFailed = {});
    void RequestCompleteChallengeCampaign(int32_t id, const Callback& callback = {});
    void RequestMoveToNextLevel(const Callback& callback = {}, const Callback& onFailed = {});
    void RequestLeaveChallengeChapter(bool reward, const Callback& callback = {});
};

}  // namespace game
