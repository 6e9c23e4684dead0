#pragma once

#include "engine/base/Enum.h"
#include "features/alliance/data/AllianceDetail.h"
#include "gamedata/ShowItemData.h"

#include <array>

namespace game {

ENUM(eBattleResult, unknown, win, fail, draw)

/// A position on one of the race battle's fields.
struct BattlePosition {
    std::string battleField;
    int32_t pos = 0;
    /// The member at this position, or -1.
    int64_t uid = -1;
};

/// The status of the player's alliance in the race battle.
struct AllianceBattleInfo : UniformNode {
    /// True if the alliance's rank allows an application.
    bool IsAtRankList = false;
    bool IsHaveApply = false;
    bool IsPass = false;
    bool IsHaveGift = false;
    std::string OtherAllianceName;
    eBattleResult BattleResult = eBattleResult::unknown;
    bool IsEnterSuccess = false;

    // Only set by the client, and not changed by updates.
    bool IsFieldFull = false;
    /// True if the player has declined the prompt to apply.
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

/// The six fields of a battle. The keys are those in GameStringValue::FieldOrderNameList.
struct AllianceBattleMembers : UniformNode {
    struct AllianceField {
        /// True if the field has changed since it was last drawn.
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

    /// Set by every update; reset by the battle field screen.
    bool IsHaveUpdateData = false;
    /// True if at least one field has a result.
    bool IsBattleOver = false;
    /// True if the last update contained no fields.
    bool IsResultEmpty = false;
    std::map<std::string, AllianceField> FieldDic;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

struct AllianceForwardSelectionMember : AllianceItem {
    int32_t Score = 0;
};

/// The ranking of the qualifiers.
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
    /// The server sends this text id instead of a name if an opponent is missing.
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

/// The award boxes of a season. The owner can give one to each member.
struct AllianceBattleAwards : UniformNode {
    /// Members without a box, sorted by number of battles, then by role.
    SharedRows<AllianceBattleAwardMember> AwardMembers;
    std::vector<int64_t> GotAwardUids;
    /// By box name, in the server's order. The item's count is the number of boxes left.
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
