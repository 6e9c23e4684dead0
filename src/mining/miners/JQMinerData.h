#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <array>
#include <optional>
#include <string>

namespace game {

/// The ids of what a miner's model is made of.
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
    /// Gold a second.
    float Gold = 0;
    /// Computing power, which earns coins.
    float Diamond = 0;
};

/// One of a miner's three gear slots.
struct BaseEquip {
    /// Of a row of the equipment table.
    int32_t id = 0;
    int32_t unlockLevel = 0;
    int32_t quality = 1;
    minerPower power;
    /// From 0 to 1.
    float charge = 0;
    float chargDepleting = 0;
    bool unLock = false;

    bool AddsPower() const { return unLock && charge > 0; }
};

/// The hammer, the clothes and the shoes.
struct minerEquips {
    /// How the server calls the slots, in their order.
    static constexpr std::array kNames{"chuizi", "yifu", "xiezi"};

    BaseEquip chuizi;
    BaseEquip yifu;
    BaseEquip xiezi;

    std::array<BaseEquip, 3> Slots() const { return {chuizi, yifu, xiezi}; }
};

/// A miner, as the server last described it. "Suanli" is computing power.
struct JQMinerData {
    /// 0 marks an unusable entry.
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

    /// With the gear that is unlocked and charged.
    float TotalSuanli() const;
    float BaseSuanli() const { return TotalSuanli(); }
    /// The bonus for coins that the player has kept in the game.
    float LockPositionSuanli() const;
    /// What the gear costs a day.
    float TotalFees() const;
    /// An estimate by today's price and the power of all players; 0 while these aren't known.
    float CoinsPerDay() const;
    /// The days until the miner has earned its value; nothing if it never does.
    std::optional<int32_t> PaybackDays() const;
};

}  // namespace game
