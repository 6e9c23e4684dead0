/*
 * Builds the requests for miners: each has a path under "/miner", a table of arguments and, except
 * for the power and price request, a filter that pairs refusals from the server with text ids.
 * Requests that spend, charge or otherwise change something use PostOnce, while those for prices,
 * fees and miner data use Post. Replies go to the caller's handler untouched.
 */
#include "mining/miners/JQminerAPI.h"

namespace game {

void JQminerAPI::RequestGlobalPowerAndDiamondPrice(const DataHandler& done) {
    Post("/miner/getGlobalPowerAndDiamondPrice", {}, done);
}

void JQminerAPI::RequestLevelUp(int32_t mid, const DataHandler& done) {
    // The first text of each pair comes from the server and has to stay as it is. The second is
    // the id of a text.
    const auto filter = Refuse({
        {"minerLevelUp:gold not enough", "ID_System_ServerError"},
        {"minerLevelUp:already upgrade level limit", "ID_System_oPerationFre"},
    });
    PostOnce("/miner/minerLevelUp", {{"mid", mid}}, done, filter);
}

void JQminerAPI::RequestGradeUp(int32_t mid, const DataHandler& done) {
    const auto filter = Refuse({{"minerUpgrade:cash not enough", "ID_System_NotUpGrade"}});
    PostOnce("/miner/minerUpgrade", {{"mid", mid}}, done, filter);
}

void JQminerAPI::RequireOnceCharge(const DataHandler& done) {
    PostOnce("/miner/equipmentChargeOneKey", {}, done, ChargeFilter());
}

void JQminerAPI::RequestEquipmentCharge(int32_t mid, const std::string& name, const DataHandler& done) {
    PostOnce("/miner/equipmentCharge", {{"mid", mid}, {"name", name}}, done, ChargeFilter());
}

void JQminerAPI::RequestBuyMiner(const DataHandler& done) {
    const auto filter = Refuse({{"CreateMiner:player cash not enough", "ID_System_CashNotEnough"}});
    PostOnce("/miner/buyMinerFromShop", {}, done, filter);
}

void JQminerAPI::RequestChargeFee(const DataHandler& done, int32_t mid, const std::string& name) {
    // ChargeFilter wouldn't fit here, since it gives "EquipmentCharge:no miner info" another text.
    const auto filter = Refuse({
        {"EquipmentCharge:no miner info", "ID_Miner_NoMinerInLine"},
        {"UpdateMinerWork:miner is not in mining", "ID_System_NotMining"},
    });
    // Without a miner the table stays empty, so a name passed along with a mid of 0 is ignored.
    Post("/miner/calcChargeFee", mid == 0 ? Table() : Table{{"mid", mid}, {"name", name}}, done, filter);
}

void JQminerAPI::RequestGuideBuyMiner(const DataHandler& done) {
    PostOnce("/miner/getMiner", {}, done, ChargeFilter());
}

void JQminerAPI::RequestAMinerInfor(int32_t mid, const DataHandler& done) {
    Post("/miner/getMyMinerInfoById", {{"mid", mid}}, done, ChargeFilter());
}

void JQminerAPI::RequestAllMinersInfo(const DataHandler& done) {
    Post("/miner/GetPlayerMinerDataByUpdateWork", {}, done, EmptyTextFilter());
}

void JQminerAPI::RequestAddMinerLife(int32_t mid, const DataHandler& done) {
    PostOnce("/miner/addMinerLife", {{"mid", mid}}, done, EmptyTextFilter());
}

// Shared by both charge requests, the guide's free miner and the request for a single miner, so a
// change to these texts affects all four.
JQminerAPI::ErrorFilter JQminerAPI::ChargeFilter() {
    return Refuse({
        {"EquipmentCharge:cash not enough", "ID_System_FailOKEquip"},
        {"EquipmentCharge:no miner info", "ID_System_NoMiner"},
    });
}

}  // namespace game
