#include "mining/coins/JQUGoldModel.h"

#include "engine/base/Global.h"
#include "features/tasks/TaskSystem.h"
#include "mining/MineUtil.h"
#include "mining/coins/JQDorinEvent.h"
#include "mining/invitations/JQspreadDataManage.h"
#include "mining/miners/JQMinerDataManager.h"

#include <algorithm>

namespace game {

JQUGoldModel& JQUGoldModel::GetInstance() {
    static Global<JQUGoldModel> model(Lifetime::Account);
    return *model;
}

JQMinerGoldCell* JQUGoldModel::GetGoldCell(int32_t minerId) {
    const auto found = std::ranges::find(listGoldCell, minerId, &JQMinerGoldCell::minerID);
    return found == listGoldCell.end() ? nullptr : &*found;
}

void JQUGoldModel::SetMakeGoldByDay(double value) {
    _makeGoldByDay = value;
    JQDorinEvent::Get().RefreshMakeGoldByDay(value);
}

void JQUGoldModel::SetTotalSuanli(double value) {
    _totalSuanli = value;
    JQDorinEvent::Get().RefreshTotalSuanli(value);
}

float JQUGoldModel::GetBoost() {
    return TaskSystem::GetIsActiveGainBuff() ? MineUtil::GetConfig("computeBuff") : 0;
}

double JQUGoldModel::GetEffectiveSuanli() const {
    return (1 + GetBoost()) * _totalSuanli + JQspreadDataManage::InvAddPower();
}

double JQUGoldModel::EstimateCoinsPerDay() const {
    using Market = JQMinerDataManager;
    if (Market::GlobalPower() <= 0) return 0;
    const double power = GetEffectiveSuanli();
    const double share = power * Market::DorinMineOutput() / Market::GlobalPower();
    if (Market::DiamondPrice() <= 0) return share;
    return std::min(power * Market::minerRecordRatio / Market::DiamondPrice(), share);
}

}  // namespace game
