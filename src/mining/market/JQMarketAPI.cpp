/*
 * Builds the market's requests and maps the server's refusal codes to messages for the player.
 * Requests that change something go through PostAndAnswer with a list of refusals, while the two
 * plain queries use Post without one.
 */
#include "mining/market/JQMarketAPI.h"

#include <vector>

namespace game {

using namespace QZ;

// Adds the refusals shared by the requests that send a password. They carry no onGone, so a wrong
// password doesn't make the caller drop the offer.
static std::vector<Refusal> WithPasswordRefusals(std::vector<Refusal> refusals) {
    refusals.push_back({"notSet", "ID_Message_NoTradePw"});
    refusals.push_back({"passErr", "ID_Account_ErrorPw"});
    refusals.push_back({"passLocked", "ID_Message_PwLock"});
    return refusals;
}

void JQMarketAPI::GetInfo(const DataHandler& done) {
    Post("/miner/getTalentMarketData", {}, done);
}

void JQMarketAPI::Buy(int32_t minerId, const std::string& password, const DataHandler& done, const Action<>& onGone) {
    // Each of these three refusals means that the miner can't be bought now, so each also runs
    // onGone.
    const auto refusals = WithPasswordRefusals({
        {"ID_MINER_NOT_EXIST", "ID_Message_MinerError", onGone},
        {"MINER_IS_IN_TRADING", "ID_Message_MinerTrading", onGone},
        {"MINER_TRADE_FAILED", "ID_Message_TradeFl", onGone},
    });
    const Table fields{{"mid", minerId}, {"password", password}, {"apiversion", "v2"}};
    PostAndAnswer("/miner/buyMinerFromTalentMarket", fields, done, Refuse(refusals));
}

void JQMarketAPI::Sell(int32_t minerId, int32_t price, const std::string& password, const DataHandler& done) {
    // The miner isn't on the shelf yet, so there is no offer to drop and no onGone.
    const auto refusals = WithPasswordRefusals({{"ID_MINER_PRICE_WRONG", "ID_Message_MinerPriceEr"}});
    const Table fields{{"mid", minerId}, {"salePrice", price}, {"password", password}, {"apiversion", "v2"}};
    PostAndAnswer("/miner/launchMinerToTalentMarket", fields, done, Refuse(refusals));
}

void JQMarketAPI::SoldOut(int32_t minerId, const DataHandler& done, const Action<>& onGone) {
    // Taking a miner back needs no password, so the shared refusals are left out.
    const std::vector<Refusal> refusals{
        {"ID_MINER_HAS_BE_BUY", "ID_Message_MinerError1", onGone},
        {"MINER_IS_IN_TRADING", "ID_Message_MinerTrading", onGone},
    };
    PostAndAnswer("/miner/offTheShelfFromTalentMarket", {{"mid", minerId}}, done, Refuse(refusals));
}

void JQMarketAPI::GetMinerInfoById(int64_t minerId, const DataHandler& done) {
    Post("/miner/getMinerInfoById", {{"mid", minerId}}, done);
}

}  // namespace game
