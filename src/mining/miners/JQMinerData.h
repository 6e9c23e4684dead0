#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <array>
#include <optional>
#include <string>

namespace game {

/// The ids of the parts of a miner's model.
struct minerPart {
    int32_t Face = 0;
    int32_t Hat = 0;
    int32_t Body = 0;
    int32_t Weapon = 0;
    int32_t Pendant_1 = 0;
    int32_t Pendant_2 = 0;

    static minerPart Parse(const Value& part);
};

struct minerPower {
    /// Gold per second.
    float Gold = 0;
    /// Computing power, which produces coins.
    float Diamond = 0;
};

/// One of a miner's three gear slots.
struct BaseEquip {
    /// The id in the equipment table.
    int32_t id = 0;
    int32_t unlockLevel = 0;
    int32_t quality = 1;
    minerPower power;
    /// From 0 to 1.
    float charge = 0;
    float chargDepleting = 0;
    bool unLock = false;

    bool AddsPower() const { return unLock && charge > 0; }
    /// True if there is nothing worth charging.
    bool IsFull() const { return charge >= 0.995f; }
};

/// The hammer, the clothes and the shoes.
struct minerEquips {
    /// The server's names for the slots, in this order.
    static constexpr std::array kNames{"chuizi", "yifu", "xiezi"};

    BaseEquip chuizi;
    BaseEquip yifu;
    BaseEquip xiezi;

    std::array<BaseEquip, 3> Slots() const { return {chuizi, yifu, xiezi}; }
};

/// A miner as last sent by the server. "Suanli" is computing power.
struct JQMinerData {
    /// 0 if the entry is invalid.
    int32_t MinerId = 0;
    std::string MinerName;
    int32_t Level = 0;
    int64_t Owner = 0;
    minerPart MinerPart;
    minerPower MinerPower;
    int32_t RecordTime = 0;
    minerEquips Equips;
    int32_t Originate = 0;
    /// The miner's value in cash.
    int32_t BuyPrice = 0;
    int32_t Title = 0;
    /// Only miners that have never worked can be sold.
    bool HasWorked = false;

    /// Includes gear that is unlocked and charged.
    float TotalSuanli() const;
    float BaseSuanli() const { return TotalSuanli(); }
    /// The bonus for coins that the player hasn't exported.
    float LockPositionSuanli() const;
    /// The cost of the gear per day.
    float TotalFees() const;
    /// An estimate from today's coin price and the total power of all players; 0 if that isn't known yet. Without a
    /// price, it is the miner's share of all coins.
    float CoinsPerDay() const;
    /// The number of days until the miner has earned its value; empty if it never will.
    std::optional<int32_t> PaybackDays() const;
};

}  // namespace game
