#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <optional>
#include <string>

namespace game {

/// The requests of the main-line and challenge campaigns. A reply is merged into the player's data before the callback
/// runs and the event of CampaignEvents.h is raised. After a failure only onFailed runs.
class DungeonServerRequest {
public:
    using Callback = Delegate<void()>;

    static DungeonServerRequest& Instance();

    void RequestMoveToMainCampaign(const std::string& nodeId, const Callback& callback = {});
    /// For a battle node, the server answers by starting the battle.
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
