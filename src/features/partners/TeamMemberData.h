#pragma once

#include "gamedata/templates/heroes/CharacterTemplates.h"
#include "playerdata/typed/INodeData.h"

#include <map>
#include <string>
#include <vector>

namespace game {

struct TeamMemberData {
    int32_t HeroID = 0;
    /// The id of the hero info template.
    int32_t InfoID = 0;
    /// The position in the formation, from 0.
    int32_t Pos = 0;
    std::string ModelName;

    bool operator==(const TeamMemberData&) const = default;
};

/// The members of a "formation_info" list. Heroes that the player's data or the tables lack are logged and skipped.
std::vector<TeamMemberData> ReadTeamMembers(const List& formation);

/// The first team of a "userTeam" table, as a node of the typed data tree.
struct ZVTeamData : INodeData {
    std::map<std::string, std::vector<TeamMemberData>> TeamDic;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value&) override {}
    void CleanUp() override { TeamDic.clear(); }
};

/// A partner in another player's team, for display.
struct OtherPlayerPartnerData {
    std::string Name;
    /// 0 for a computer-controlled member.
    int32_t HeroID = 0;
    eRoleAttr Attr = eRoleAttr::None;
    std::string Icon;
    /// The role grade.
    int32_t QualityLevel = 0;
    int32_t Level = 0;
    int32_t Star = 0;
    /// Set by the screen.
    int32_t Pos = 0;
};

}  // namespace game
