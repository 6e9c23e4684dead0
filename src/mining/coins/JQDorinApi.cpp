#include "mining/coins/JQDorinApi.h"

#include "core/json/JSON.h"

namespace game {

void JQDorinApi::PickupCoin(const std::vector<int32_t>& coinIds, const DataHandler& done, const QZ::Action<>& onGone) {
    const auto filter = Refuse({
        {"collectDiamond:no produce info", "ID_System_NoProduInfo", onGone},
        {"collectDiamond:diamond has been resLimit", "ID_System_limitCurrency"},
    });
    PostQuietly("/miner/collectDiamond", {{"didArray", QZ::JSON::ToTree(coinIds)}}, done, AndAnswer(filter, done));
}

}  // namespace game
