#include "platform/rewards/LevelRewardsStatus.h"

#include "core/json/Dot.h"

#include <algorithm>

namespace QZ::Lumox {

LevelRewardsStatus::LevelRewardsStatus(const Table& data) : IsEnabled(true) {
    for (const auto& [name, entry] : data) {
        const Table type = Dot::Object("", entry);
        Types.push_back({.Name = name,
                         .Level = Dot::Integer("last_awarded_level", type, 0),
                         .NextResourceThreshold = Dot::Integer("nextLevelXp", type, 0),
                         .PreviousResourceThreshold = Dot::Integer("prevLevelXp", type, 0)});
    }
    Level = GetLevel(DefaultCategory);
}

int32_t LevelRewardsStatus::GetLevel(std::string_view typeName) const {
    const auto found = std::ranges::find(Types, typeName, &LevelRewardsType::Name);
    return found == Types.end() ? 0 : found->Level;
}

LevelMilestone::LevelMilestone(const Value& data)
    : tag(Dot::String("tag", data, "")),
      category(Dot::String("category", data, "")),
      level(Dot::Integer("level_num", data, 0)) {
    if (const Value& reward = Dot::Find("redeemer", data); reward.As<Table>()) redeemer.emplace(reward);
}

LevelUpNode::LevelUpNode(const Value& data)
    : NewLevel(Dot::Integer("newLevel", data, 0)),
      Category(Dot::String("category", data, "")),
      Rewards(Dot::List<RedeemerItem>("prizes", data)) {}

}  // namespace QZ::Lumox
