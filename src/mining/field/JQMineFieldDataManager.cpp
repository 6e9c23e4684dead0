/*
 * Gives the rest of the game the mine's figures and passes on its requests. The static getters
 * read the player's data on each call and store nothing, so they show what the last merged reply
 * left there. The four totals are different: they are summed here from the miners on the roads and
 * keep their values until the next RefurbishMineData or Disconnect. Replies are merged before the
 * caller is called back, so the getters are up to date by then.
 */
#include "mining/field/JQMineFieldDataManager.h"

#include "engine/base/Describe.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"

namespace game {

using MineUtil::Read;

DESCRIBE_MEMBERS(JQMineFieldDataManager)

int32_t JQMineFieldDataManager::GetmineLevel() {
    return Read<int32_t>("player.level");
}

int32_t JQMineFieldDataManager::GetresDiamond() {
    return Read<int32_t>("player.resLimit.diamond");
}

int32_t JQMineFieldDataManager::GetresCash() {
    return Read<int32_t>("player.resLimit.cash");
}

int32_t JQMineFieldDataManager::GetresGold() {
    return Read<int32_t>("player.resLimit.gold");
}

float JQMineFieldDataManager::GetServeSuanli() {
    return Read<float>("player.globalComputePower");
}

double JQMineFieldDataManager::GetTotalDiamond() {
    return Read<double>("minestat.total.totalHistoryDiamond");
}

double JQMineFieldDataManager::GetTotalGold() {
    return Read<double>("minestat.total.totalHistoryGold");
}

int32_t JQMineFieldDataManager::PlayerShiedTime() {
    return Read<int32_t>("player.shield");
}

// Starts from zero, so repeated calls don't add up. It uses the road lists that
// JQMineRoadDataManager holds, which must be updated first.
void JQMineFieldDataManager::RefurbishMineData() {
    totals = {};
    for (const MineRoad& road : JQMineRoadDataManager::Instance().GetAllRoadData()) {
        for (const int32_t id : road) {
            const auto miner = JQMinerDataManager::GetMinerDataById(id);
            // An id without miner data adds nothing to any total.
            if (!miner) continue;
            totals.suanli += miner->TotalSuanli();
            totals.goldDigg += miner->MinerPower.Gold;
            totals.equipFees += miner->TotalFees();
            totals.minerValue += static_cast<float>(miner->BuyPrice);
        }
    }
}

void JQMineFieldDataManager::GetBasicData(const Done& done) {
    Api.RequestMineData(MiningAPI::MergeReply(done));
}

void JQMineFieldDataManager::GetDailyStatData(int32_t from, int32_t to, const Done& done) {
    Api.RequestDailyStatData(from, to, MiningAPI::MergeReply(done));
}

void JQMineFieldDataManager::MineUplevel(const Done& done) {
    Api.RequestPlayerLevelUp(MiningAPI::MergeReply(done));
}

void JQMineFieldDataManager::GetLoginIncome(const Done& done) {
    Api.RequestLoginIncome(MiningAPI::MergeReply(done));
}

// If the cash check fails, no request is sent and done isn't called from here.
void JQMineFieldDataManager::GetShieldTime(const Done& done) {
    if (MineUtil::CheckCash(MineUtil::GetConfig("shieldPrice"))) Api.RequestShield(MiningAPI::MergeReply(done));
}

void JQMineFieldDataManager::Disconnect(bool) {
    State = QZ::Lumox::SubSystemState::Disconnected;
    totals = {};
}

}  // namespace game
