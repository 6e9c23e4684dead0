#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// What a gacha machine can give.
struct GachaPossiblePrize {
    explicit GachaPossiblePrize(const Value& data);

    std::string Type;
    /// Names the list of loot.
    std::string Data;

    bool IsValid() const { return !Type.empty(); }
};

/// What a draw costs in one currency.
struct GachaBoxSpendInfo {
    explicit GachaBoxSpendInfo(const Value& data);

    int32_t Cost = 0;
    int32_t Xp = 0;

    std::string ToString() const;
};

/// One of the boxes that a set can be drawn from.
struct GachaBox {
    GachaBox(int32_t index, const Value& data);

    std::string Name;
    int32_t Index = 0;
    /// The token that it takes.
    std::string Token;
    std::string Image;
    int32_t Multiplier = 0;
    GachaBoxSpendInfo SoftCurrency;
    GachaBoxSpendInfo HardCurrency;
    GachaBoxSpendInfo Tokens;
    std::vector<GachaPossiblePrize> PossiblePrizes;

    bool IsValid() const { return !Name.empty(); }
    std::string ToString() const;
};

/// The present content of a machine.
struct GachaSet {
    explicit GachaSet(const Value& data);

    std::string Version;
    std::string Name;
    std::vector<std::string> AttractImages;
    std::vector<GachaPossiblePrize> PossiblePrizes;
    std::vector<GachaBox> Boxes;

    bool IsValid() const { return !Name.empty() && !Version.empty(); }
    std::string ToString() const;
};

struct GachaPickItem {
    explicit GachaPickItem(const Value& data);

    std::string RewardType;
    std::string RewardData;
    int32_t RewardCount = 0;

    std::string ToString() const;
};

/// The result of a draw.
struct GachaPickResult {
    GachaPickResult() = default;
    explicit GachaPickResult(const Value& data);

    int32_t SoftCurrentToPay = 0;
    int32_t XpToGive = 0;
    std::vector<GachaPickItem> Items;

    std::string ToString() const;
};

}  // namespace QZ::Lumox
