/*
 * Keeps the invitation counts from the last reply and derives the invite level from them. The
 * bonus and the invite id are instead read from the cached player data at each call, so they need
 * no request here.
 */
#include "mining/invitations/JQspreadDataManage.h"

#include "account/UIAccountController.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "mining/MineUtil.h"

#include <algorithm>
#include <array>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQspreadDataManage)

float JQspreadDataManage::InvAddPower() {
    return MineUtil::Read<float>("myinvitedata.leftbonus");
}

int32_t JQspreadDataManage::GetInviteId() {
    return MineUtil::Read<int32_t>("MyInviteId");
}

std::string JQspreadDataManage::GetInviteLink() {
    // New players enter a password on that page, so it needs HTTPS.
    const std::string server = Replace(UIAccountController::GetServerAddress(), "http://", "https://");
    return server + "/mreg.html?inviter=" + ToText(GetInviteId());
}

int JQspreadDataManage::GetInviteLevel() const {
    constexpr std::array kThresholds{50, 500, 2500};
    // Counts the thresholds that are reached, as upper_bound passes equal values: 49 gives 0, 50
    // gives 1 and 2500 gives 3.
    return static_cast<int>(std::ranges::upper_bound(kThresholds, RechargeNum) - kThresholds.begin());
}

void JQspreadDataManage::GetInviteData(const Action<bool>& done) {
    Api.RequireInviteData([this, done](const Value& result) {
        // The counts are stored before the handler from MergeReply gets the result, so that done
        // can already read them.
        MyInviteNum = Dot::Integer("myinvitedata.subinvitecount", result, 0);
        RechargeNum = Dot::Integer("myinvitedata.payedsubcount", result, 0);
        MiningAPI::MergeReply(done)(result);
    });
}

void JQspreadDataManage::GetInviteBonus(const Action<bool>& done) {
    Api.RequireGetBonus([done](const Value& result) { done(bool(result)); });
}

void JQspreadDataManage::Disconnect(bool) {
    State = Lumox::SubSystemState::Disconnected;
    // Clears the counts so that they don't outlast the connection.
    MyInviteNum = 0;
    RechargeNum = 0;
}

}  // namespace game
