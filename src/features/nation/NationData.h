#pragma once

#include "features/alliance/data/Nodes.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/heroes/CharacterTemplates.h"

#include <map>

namespace game {

ENUM(eTerritoryType, Main, Small, Neutral)
/// The possible actions of the player's nation at a territory.
enum class eTerritoryAttackOrDefendType { None, Attack, Defend };
ENUM(eTerritoryState, Close, Open, Invincible, Occupied)
ENUM(eTeamState, Available, InTheWar, Death, Arrive)

struct TerritoryConfig {
    /// "main", "small" or "neutral".
    std::string Type;
    int32_t MaxHp = 5000;
};

struct NationConfig : UniformNode {
    /// In diamonds: the player's reward for letting the server select the nation, and the price of reviving a team.
    int32_t RandomRewardHC = 100;
    int32_t TeamReviveCost = 100;
    std::vector<TerritoryConfig> TerritoryConfigs{{"main"},  {"small"}, {"small"}, {"small"}, {"neutral"},
                                                  {"small"}, {"main"},  {"small"}, {"small"}, {"main"}};

    void OnUpdate(const Value& obj) override;
    void CleanUp() override {}
};

struct NationData {
    std::string Name;
    int32_t PeopleNum = 0;
    /// The nation's share of all territories, from 0 to 1.
    float Occupancy = 0;
};

struct Nations : INodeData {
    SharedRows<NationData> Members;

    std::shared_ptr<NationData> Find(std::string_view name) const { return FindRow(Members, &NationData::Name, name); }
    /// The nation with the fewest people; null if the list is empty.
    std::shared_ptr<NationData> GetMin() const;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Members.clear(); }
};

/// The player's nation.
struct NationDetail : UniformNode {
    struct KingData {
        int64_t Uid = 0;
        std::string Name;
        int32_t Level = 0;
        eRoleAttr Attr{};
        std::string Portrait;
        std::string Model;
    };

    std::string NationName;
    std::string Notice;
    /// The end of the king's term in server seconds; 0 if unknown.
    int32_t ChangeTermEndTs = 0;
    std::optional<KingData> King;

    int64_t KingUid() const { return King ? King->Uid : 0; }

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

struct NationBattleTeam {
    std::string Name;
    eTeamState State = eTeamState::Available;
    /// The time when the team is revived without payment, in server seconds.
    int32_t ReviveTs = 0;

    eTeamState RealState() const;
};

/// The player's status in the nation.
struct NationAccount : INodeData {
    /// Empty until the player has joined.
    std::string NationName;
    std::string Rank;
    std::vector<ShowItemData> RankRewards;
    bool HaveReceiveRankReward = false;
    /// Set by each update, and reset by the nation's main screen when it has redrawn.
    bool Updated = false;
    SharedRows<NationBattleTeam> TeamList;

    std::shared_ptr<NationBattleTeam> FindTeam(std::string_view teamName) const {
        return FindRow(TeamList, &NationBattleTeam::Name, teamName);
    }

    void OnUpdate(const Value& obj) override { Read(obj, false); }
    void OnMerge(const Value& obj) override { Read(obj, true); }
    void CleanUp() override { *this = {}; }

private:
    void Read(const Value& obj, bool merge);
};

struct NationMember {
    int64_t Uid = 0;
    std::string Name;
    int32_t Level = 0;
    std::string Portrait;
    std::string Rank;
    int32_t WeekDonate = 0;
    int64_t JoinTime = 0;
    /// 0 while online.
    double OfflineTime = 0;
    /// True for an entry that only shows that nobody has this rank.
    bool IsPlaceholder = false;
};

/// The member lists that were received, by rank.
struct NationMembers : INodeData {
    struct MemberRequestRecord {
        /// The time when the list was received, in server seconds.
        int32_t Ts = 0;
        std::vector<NationMember> DataList;
    };

    std::map<std::string, MemberRequestRecord> MemberDictionary;
    bool Updated = false;
    /// The rank of the next reply's members, since the reply doesn't include the rank.
    std::string ReqRankName;

    /// Returns a single placeholder if the list is empty or unknown.
    std::vector<NationMember> GetMemberByRank(const std::string& rank) const;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Updated = false; }
};

struct TerritoryData {
    std::string Owner;
    /// The occupied positions of defending leaders.
    std::vector<int32_t> LeaderPositionArr;
    int32_t HP = 0;
    eTerritoryState State = eTerritoryState::Close;

    // Set by SetTerritoryStateData.
    int32_t Index = 0;
    int32_t MaxHP = 0;
    eTerritoryType Type = eTerritoryType::Main;
    eTerritoryAttackOrDefendType ADType = eTerritoryAttackOrDefendType::None;
};

struct NationTerritoryList : UniformNode {
    std::vector<TerritoryData> TerritoryList;

    int32_t CountOwnedBy(std::string_view nation) const;
    /// Adds the data from the configuration, and the possible actions of the player's nation.
    void SetTerritoryStateData(const NationConfig& config, std::string_view ownNation);

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { TerritoryList.clear(); }

private:
    eTerritoryAttackOrDefendType GetADType(const TerritoryData& territory, std::string_view ownNation) const;
};

}  // namespace game
