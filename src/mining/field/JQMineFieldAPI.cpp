/*
 * Sends the server requests that concern the mine as a whole and hands the replies to the caller's
 * handler. The level-up and the shield purchase go through PostOnce and have their own messages
 * for certain refusals.
 */
#include "mining/field/JQMineFieldAPI.h"

#include "mining/MineUtil.h"

namespace game {

void JQMineFieldAPI::RequestMineData(const DataHandler& done) {
    Post("/miner/getTotalStatistics", {}, done);
}

void JQMineFieldAPI::RequestDailyStatData(int32_t from, int32_t to, const DataHandler& done) {
    Post("/miner/getDailyStatistics", {{"start", from}, {"end", to}}, done);
}

void JQMineFieldAPI::RequestPlayerLevelUp(const DataHandler& done) {
    PostOnce("/miner/playerLevelUp", {}, done, Refuse({{"playerLevelUp:wrong condition", "ID_System_ReOpenView"}}));
}

void JQMineFieldAPI::RequestLoginIncome(const DataHandler& done) {
    Post("/miner/getLoginGoldAndTime", {}, done);
}

void JQMineFieldAPI::RequestShield(const DataHandler& done) {
    const auto refuse = Refuse({{"buyShield:already max days", "ID_System_LastTimeLimit"}});
    // The table is captured by copy, since it is a local and the handler runs after this method
    // has returned.
    PostOnce("/miner/buyShield", {}, done, [refuse](const std::string& error) {
        if (error != "buyShield:player cash not enough") return refuse(error);
        MineUtil::OfferRecharge();
        return true;
    });
}

}  // namespace game
