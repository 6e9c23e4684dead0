/*
 * Sends the requests for coins and gold. Each passes its handler on twice, for the reply and for
 * the error case, so that the caller can reset its waiting state after a failure too.
 */
#include "mining/coins/JQDorinApi.h"

#include "core/json/JSON.h"

namespace game {

static bool IsReplyLost(const std::string& error) {
    return error == "ID_LUMOX_NETWORK_ERROR" || error == "ID_LUMOX_ERROR_NOT_CONNECTED";
}

void JQDorinApi::GetCoin(const DataHandler& done) {
    PostQuietly("/miner/cyclicalOutputDiamond", {}, done, AndAnswer(&IsReplyLost, done));
}

void JQDorinApi::PickupCoin(const std::vector<int32_t>& coinIds, const DataHandler& done, const QZ::Action<>& onGone) {
    const auto refuse = Refuse({
        {"collectDiamond:no produce info", "ID_System_NoProduInfo", onGone},
        {"collectDiamond:diamond has been resLimit", "ID_System_limitCurrency"},
    });
    // A lost connection is sorted out first, so refuse only sees the other errors.
    const auto filter = [refuse](const std::string& error) { return IsReplyLost(error) || refuse(error); };
    PostQuietly("/miner/collectDiamond", {{"didArray", QZ::JSON::ToTree(coinIds)}}, done, AndAnswer(filter, done));
}

void JQDorinApi::GetGold(const DataHandler& done) {
    PostQuietly("/miner/collectGold", {}, done, AndAnswer(&IsReplyLost, done));
}

}  // namespace game
