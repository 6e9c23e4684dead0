#pragma once

#include "platform/rewards/RedeemerItem.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace QZ::Lumox {

/// The player's level in one category, and the amounts at which this level and the next one begin.
struct LevelRewardsType {
    std::string Name;
    int32_t Level = 0;
    int64_t NextResourceThreshold = 0;
    int64_t PreviousResourceThreshold = 0;
};

/// The player's levels by category.
struct LevelRewardsStatus {
    /// The category of the player's own level.
    static constexpr auto DefaultCategory = "xp";

    LevelRewardsStatus() = default;
    explicit LevelRewardsStatus(const Table& data);

    /// In the default category.
    int32_t Level = 0;
    /// True once the server has sent a status.
    bool IsEnabled = false;
    std::vector<LevelRewardsType> Types;

    /// 0 in an unknown category.
    int32_t GetLevel(std::string_view typeName) const;
};

/// A level that brings a reward.
struct LevelMilestone {
    explicit LevelMilestone(const Value& data);

    std::string tag;
    std::string category;
    int32_t level = 0;
    std::optional<RedeemerItem> redeemer;
};

/// A level-up that the player hasn't been shown yet.
struct LevelUpNode {
    explicit LevelUpNode(const Value& data);

    int32_t NewLevel = 0;
    std::string Category;
    std::vector<RedeemerItem> Rewards;
};

}  // namespace QZ::Lumox
