/*
 * Works out what a miner earns and costs. TotalSuanli adds up the power, CoinsPerDay turns it into
 * coins, and PaybackDays sets their value, less TotalFees, against the price. The market figures
 * are read from JQMinerDataManager on each call, so results can change while the miner doesn't.
 */
#include "mining/miners/JQMinerData.h"

#include "core/json/Dot.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/MineUtil.h"
#include "mining/miners/JQMinerDataManager.h"

#include <algorithm>

namespace game {

namespace {

float GetDailyFee(const BaseEquip& gear) {
    const auto row = MinersTitleupManager::Instance().GetEquipmentInfo(gear.id);
    // Gear without a row in the table costs nothing.
    return row ? row->chargeDay : 0;
}

}  // namespace

minerPart minerPart::Parse(const Value& part) {
    return {
        .Face = QZ::Dot::Integer("Face", part, 0),
        .Hat = QZ::Dot::Integer("Hat", part, 0),
        .Body = QZ::Dot::Integer("Body", part, 0),
        .Weapon = QZ::Dot::Integer("Weapon", part, 0),
        .Pendant_1 = QZ::Dot::Integer("Pendant_1", part, 0),
        .Pendant_2 = QZ::Dot::Integer("Pendant_2", part, 0),
    };
}

float JQMinerData::TotalSuanli() const {
    float total = MinerPower.Diamond;
    for (const BaseEquip& gear : Equips.Slots()) {
        if (gear.AddsPower()) total += gear.power.Diamond;
    }
    return total;
}

float JQMinerData::LockPositionSuanli() const {
    return TotalSuanli() * (JQMinerDataManager::LockPosRatio() * 0.25f);
}

float JQMinerData::TotalFees() const {
    // The hammer is paid for even while its slot is locked.
    float total = GetDailyFee(Equips.chuizi);
    if (Equips.yifu.unLock) total += GetDailyFee(Equips.yifu);
    if (Equips.xiezi.unLock) total += GetDailyFee(Equips.xiezi);
    return total;
}

float JQMinerData::CoinsPerDay() const {
    using Market = JQMinerDataManager;
    // Also avoids a division by zero below.
    if (Market::GlobalPower() <= 0) return 0;
    const float power = TotalSuanli();
    const float share = Market::DorinMineOutput() * power / Market::GlobalPower();
    if (Market::DiamondPrice() <= 0) return share;
    // The lower of two amounts counts. With power 50 of 10000 and an output of 1000, the share is
    // 5. With a ratio of 0.2 and a price of 4, the limit is 2.5, and so is the result.
    return std::min(power * Market::minerRecordRatio / Market::DiamondPrice(), share);
}

std::optional<int32_t> JQMinerData::PaybackDays() const {
    const float net = CoinsPerDay() * JQMinerDataManager::DiamondPrice() - TotalFees();
    // Written as a negation so that NaN also gives no result.
    if (!(net > 0)) return std::nullopt;
    const float days = static_cast<float>(BuyPrice) / net;
    // Rounded to the nearest day, but at least 1: a price of 1000 and a net of 400 give 2.5, and
    // so 3 days.
    return days < 1 ? 1 : MineUtil::Truncate(days + 0.5f);
}

}  // namespace game
