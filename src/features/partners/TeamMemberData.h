#pragma once

#include "gamedata/templates/CharacterTemplates.h"
#include "playerdata/typed/INodeData.h"

#include <map>
#include <string>
#include <vector>

namespace game {

struct TeamMemberData {
    int32_t HeroID = 0;
    /// The hero info template.
    int32_t InfoID = 0;
    /// The place in the formation, from 0.
    int32_t Pos = 0;
    std::string ModelName;

    bool operator==(const TeamMemberData&) const = default;
};

/// The members of a "formation_info" list. Heroes that the player's data or the tables lack are logged and left out.
std::vector<TeamMemberData> ReadTeamMembers(const List& formation);

/// The first team of a "userTeam" table, for the typed data tree.
struct ZVTeamData : INodeData {
    std::map<std::string, std::vector<TeamMemberData>> TeamDic;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value&) override {}
    void CleanUp() override { TeamDic.clear(); }
};

/// What is shown of a partner in another player's team.
struct OtherPlayerPartnerData {
    std::string Name;
    /// 0 for a member that the game itself plays.
    int32_t HeroID = 0;
    eRoleAttr Attr = eRoleAttr::None;
    std::string Icon;
    /// The role grade.
    int32_t QualityLevel = 0;
    int32_t Level = 0;
    int32_t Star = 0;
    /// Set by the screen that shows it.
    int32_t Pos = 0;
};

}  // namespace game
