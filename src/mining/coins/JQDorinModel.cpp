/*
 * Turns the server's pool of produced coins into a NotifyCurrentCoins event, and offers the shared
 * model in which the result is kept.
 */
#include "mining/coins/JQDorinModel.h"

#include "core/json/Dot.h"
#include "engine/base/Global.h"

#include <algorithm>

namespace game {

namespace Dot = QZ::Dot;

JQDorinModel& JQDorinModel::GetInstance() {
    static Global<JQDorinModel> model(Lifetime::Account);
    return *model;
}

bool JQDorinModel::HasCoin(int32_t id) const {
    return std::ranges::count(listCoinData, id, &DorinCoinData::id) > 0;
}

void JQDorinCoinData::OnUpdate(const Value& pool) {
    // The old list serves as the default, so an update without "produceData" doesn't empty the
    // mine.
    coinData = Dot::Array("produceData", pool, coinData);
    std::vector<DorinCoinData> coins;
    for (const Value& coin : coinData) coins.push_back({Dot::Integer("id", coin, 0), Dot::Double("count", coin, 0)});
    JQDorinEvent::Get().NotifyCurrentCoins(coins);
}

}  // namespace game
