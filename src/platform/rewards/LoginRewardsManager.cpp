#include "platform/rewards/LoginRewardsManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "service/login/LoginManager.h"

#include <algorithm>

namespace QZ::Lumox {

DESCRIBE_MEMBERS(LoginRewardsManager)

void LoginRewardsManager::Initialize(const Config&) {
    api = std::make_unique<LoginRewardsAPI>();
}

void LoginRewardsManager::Connect() {
    LoginManager& login = LoginManager::Instance();
    // The board may be another player's.
    if (player != login.LocalUserId()) status = {};
    player = login.LocalUserId();
    const Value& data = login.LoginData()["loginrewards"];
    if (data.As<Table>()) status = LoginRewardsStatus(data);
    State = SubSystemState::Connected;
}

void LoginRewardsManager::ExecuteLoginRewardStep(const ServiceAPI::Callback& onComplete) {
    const auto onReply = [this, onComplete](const std::string& error, const Value& result) {
        if (!error.empty()) Debug::LogError("ExecuteLoginRewardStep Error: {0}", error);
        if (result.As<Table>()) status = LoginRewardsStatus(result);
        onComplete(error, result);
    };
    api->ExecuteLoginRewardStep({this, onReply});
}

std::vector<LoginRewardsTile> LoginRewardsManager::GetTilesForRow(int32_t row) const {
    std::vector<LoginRewardsTile> tiles;
    std::ranges::copy_if(Tiles(), std::back_inserter(tiles), [&](auto& tile) { return tile.X == row; });
    return tiles;
}

bool LoginRewardsManager::IsTileClaimed(int32_t x, int32_t y, bool& isNewlyClaimed) const {
    const auto isMeant = [&](const LoginRewardsTileClaim& claim) { return claim.X == x && claim.Y == y; };
    const bool isClaimed = std::ranges::any_of(status.Claimed, isMeant);
    isNewlyClaimed = isClaimed && std::ranges::any_of(status.NewlyClaimed, isMeant);
    return isClaimed;
}

}  // namespace QZ::Lumox
