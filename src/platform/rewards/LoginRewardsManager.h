#pragma once

#include "platform/ServiceAPI.h"
#include "platform/rewards/LoginRewardsStatus.h"
#include "service/Id.h"
#include "service/Manager.h"

#include <memory>
#include <vector>

namespace QZ::Lumox {

class LoginRewardsAPI : public ServiceAPI {
public:
    void ExecuteLoginRewardStep(const Callback& callback) { Post("/loginrewards/step", {{"api", 1}}, callback); }
};

/// The board of rewards for those who come back every day. No screen shows it yet.
class LoginRewardsManager : public SubSystem {
    MANAGER(LoginRewardsManager, SubSystem)
public:
    const LoginRewardsStatus& Status() const { return status; }
    const std::vector<LoginRewardsTile>& Tiles() const { return status.Board.Tiles; }
    /// Sorted by column.
    std::vector<LoginRewardsTile> GetTilesForRow(int32_t row) const;
    /// A tile is newly claimed until ClaimPrizes() is called.
    bool IsTileClaimed(int32_t x, int32_t y, bool& isNewlyClaimed) const;

    /// Advances the player by one step on the board. Calls back with an error, or with the new status.
    void ExecuteLoginRewardStep(const ServiceAPI::Callback& onComplete);
    /// The player was shown the newly claimed tiles.
    void ClaimPrizes() { status.NewlyClaimed.clear(); }

    void Initialize(const Config& config) override;
    void Connect() override;

private:
    std::unique_ptr<LoginRewardsAPI> api;
    /// Whose board it is.
    Id player;
    LoginRewardsStatus status;
};

}  // namespace QZ::Lumox
