#pragma once

#include "engine/base/Enum.h"
#include "features/alliance/data/AllianceDetail.h"
#include "gamedata/ShowItemData.h"

#include <array>

namespace game {

ENUM(eBattleResult, unknown, win, fail, draw)

/// Where the player's alliance stands in the race battle.
struct AllianceBattleInfo : UniformNode {
    /// The alliance is on the ranking list that entitles it to apply.
    bool IsAtRankList = false;
    bool IsHaveApply = false;
    bool IsPass = false;
    bool IsHaveGift = false;
    std::string OtherAllianceName;
    eBattleResult BattleResult = eBattleResult::unknown;
    bool IsEnterSuccess = false;

    // The client's own marks, which survive updates.
    bool IsFieldFull = false;
    /// The player has declined the hall's prompt to apply.
    bool IsHaveCancelApply = false;
    bool IsNeedApplyCondition = true;
    bool IsHaveEnterField = false;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

struct AllianceBattleMember {
    int64_t Uid = 0;
    std::string Name;
    int32_t Race = 0;
    int32_t Level = 0;
    int32_t BattleRating = 0;
    std::string Portrait;
    bool Failed = false;
};

/// The six fields of a battle, by the keys of GameStringValue::FieldOrderNameList.
struct AllianceBattleMembers : UniformNode {
    struct AllianceField {
        /// Changed and not drawn yet.
        bool IsUpdate = false;
        std::string Key;
        std::string Name;
        bool IsBattleOver = false;
        eBattleResult Result = eBattleResult::unknown;
        int32_t Point = 0;
        /// Null for an empty position.
        std::array<std::shared_ptr<AllianceBattleMember>, 5> Members;

        void Clear() { Members = {}; }
    };

    /// An update has arrived since the battle field screen cleared this.
    bool IsHaveUpdateData = false;
    /// Some field has a result.
    bool IsBattleOver = false;
    /// The last update carried no field.
    bool IsResultEmpty = false;
    std::map<std::string, AllianceField> FieldDic;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

struct AllianceForwardSelectionMember : AllianceItem {
    int32_t Score = 0;
};

/// The ranking of the qualifying stage.
struct AllianceForwardSelectionMembers : INodeData {
    SharedRows<AllianceForwardSelectionMember> Members;

    std::shared_ptr<AllianceForwardSelectionMember> Find(int32_t aid) const {
        return FindRow(Members, &AllianceItem::Id, aid);
    }
    void Remove(int32_t aid) { RemoveRows(Members, &AllianceItem::Id, aid); }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Members.clear(); }
};

struct FinalsMember {
    /// The name that stands for a bye; also the id of its text.
    static constexpr char kBye[] = "ID_ALLIANCE_BATTLE_BYE";

    std::string Name;
    eBattleResult State = eBattleResult::unknown;
};

/// The bracket of the finals.
struct AllianceFinalsMembers : UniformNode {
    std::vector<FinalsMember> QuarterMembers;
    std::vector<FinalsMember> HalfMembers;
    std::vector<FinalsMember> FinalsMembers;
    std::vector<FinalsMember> ChampionMembers;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

struct AllianceBattleAwardMember {
    int64_t Uid = 0;
    std::string Name;
    eAllianceMemberRole Role{};
    int32_t BattleTimes = 0;
    int32_t KillTimes = 0;
};

/// The boxes of a season, which the owner hands out one for each member.
struct AllianceBattleAwards : UniformNode {
    /// Who may still get a box: most battles first, then the higher role.
    SharedRows<AllianceBattleAwardMember> AwardMembers;
    std::vector<int64_t> GotAwardUids;
    /// By box name, in the server's order. The count is what is left.
    std::vector<std::pair<std::string, ShowItemData>> BoxsDic;

    std::shared_ptr<AllianceBattleAwardMember> Find(int64_t uid) const {
        return FindRow(AwardMembers, &AllianceBattleAwardMember::Uid, uid);
    }
    void Remove(int64_t uid) { RemoveRows(AwardMembers, &AllianceBattleAwardMember::Uid, uid); }
    int32_t GetResidueAwardMemberCount() const { return static_cast<int32_t>(AwardMembers.size()); }
    ShowItemData* FindBox(const std::string& name);

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }

private:
    void ReadMembers(const Value& stats);
};

}  // namespace game
